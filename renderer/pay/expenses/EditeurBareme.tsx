import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Input } from '../../controls/Input'
import {
  type BaremeFrais,
  type CategorieFrais,
  categoriesFrais,
  type RegistreFrais,
  type ZoneFrais,
  zonesFrais,
} from '../../store/expenses/modele'
import { type EditeurProps, FormulaireFrais } from './FormulaireFrais'
import { centimesVersEuros, ecrireEchec, eurosVersCentimes } from './fraisPresentation'
import { MES_TARIFS } from './fraisSimples'

interface EditeurBaremeProps extends EditeurProps {
  vue: RegistreFrais
  onEnregistrer: (bareme: BaremeFrais) => void
}

type Saisie = Record<CategorieFrais, Record<ZoneFrais, string>>

/** The driver's own rates, which begin as those that hold without them. */
export function EditeurBareme({ vue, onErreur, onEnregistrer, ...formulaire }: EditeurBaremeProps) {
  const { t } = useTranslation()
  const [saisie, setSaisie] = useState(() => commencer(vue))

  function submitBareme() {
    try {
      const tarifs = lireTarifs(saisie)
      if (Object.keys(tarifs).length === 0) throw new Error(t('desktop.expenses.oneCategory'))
      onEnregistrer({ ...MES_TARIFS, tarifs })
    } catch (erreur) {
      onErreur(ecrireEchec(erreur))
    }
  }

  return (
    <FormulaireFrais
      {...formulaire}
      nom={t('desktop.expenses.editRates')}
      titre={t('desktop.expenses.settings')}
      enregistrer={t(formulaire.occupe ? 'desktop.expenses.saving' : 'desktop.expenses.saveRates')}
      onEnregistrer={submitBareme}
    >
      <p className="text-muted-foreground">{t('desktop.expenses.ratesHelp')}</p>
      <div className="grid grid-cols-[1fr_8rem_8rem] items-center gap-x-4 gap-y-2">
        <span />
        {zonesFrais.map((zone) => (
          <span key={zone} aria-hidden="true" className="font-medium">
            {t(`desktop.expenses.${zone}Rate`)}
          </span>
        ))}
        {categoriesFrais.map((categorie) => {
          const nom = t(`desktop.expenses.categories.${categorie}`)
          return (
            <div key={categorie} className="contents">
              <span>{nom}</span>
              {zonesFrais.map((zone) => (
                <Input
                  key={zone}
                  aria-label={`${nom}, ${t(`desktop.expenses.${zone}Rate`)}`}
                  inputMode="decimal"
                  autoComplete="off"
                  className="text-right tabular-nums"
                  value={saisie[categorie][zone]}
                  onChange={({ target }) =>
                    setSaisie({ ...saisie, [categorie]: { ...saisie[categorie], [zone]: target.value } })
                  }
                />
              ))}
            </div>
          )
        })}
      </div>
      <p className="text-muted-foreground text-xs">{t('desktop.expenses.unused')}</p>
    </FormulaireFrais>
  )
}

function commencer(vue: RegistreFrais): Saisie {
  const tarifs = vue.baremes.tarifs?.affichage?.valeur?.tarifs ?? {}
  const lire = (centimes: number | undefined) => (centimes === undefined ? '' : centimesVersEuros(centimes))
  return Object.fromEntries(
    categoriesFrais.map((categorie) => [
      categorie,
      { national: lire(tarifs[categorie]?.national), international: lire(tarifs[categorie]?.international) },
    ]),
  ) as Saisie
}

/** A category of which only one field is filled in is a mistake. */
function lireTarifs(saisie: Saisie): BaremeFrais['tarifs'] {
  const tarifs: BaremeFrais['tarifs'] = {}
  for (const categorie of categoriesFrais) {
    const { national, international } = saisie[categorie]
    if (!national.trim() && !international.trim()) continue
    tarifs[categorie] = { national: eurosVersCentimes(national), international: eurosVersCentimes(international) }
  }
  return tarifs
}

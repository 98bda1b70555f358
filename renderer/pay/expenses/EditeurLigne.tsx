import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Champ } from '../../controls/Champ'
import { Input } from '../../controls/Input'
import { Select, SelectItem } from '../../controls/Select'
import { Textarea } from '../../controls/Textarea'
import { categoriesFrais, type LigneFrais, type RegistreFrais, zonesFrais } from '../../store/expenses/modele'
import { type TarifTrouve, trouverTarifFrais } from '../../store/expenses/registre'
import { type EditeurProps, FormulaireFrais } from './FormulaireFrais'
import { centimesVersEuros, ecrireEchec, eurosVersCentimes } from './fraisPresentation'
import { libelleDetecte } from './libelleFrais'

interface EditeurLigneProps extends EditeurProps {
  id: string
  parents: readonly string[]
  /** Null for a new line, on `jour`. */
  ligne: LigneFrais | null
  jour: string
  vue: RegistreFrais
  onEnregistrer: (ligne: LigneFrais) => void
}

/** One expense: a new one, a stored one, or one that was detected and becomes a stored one. */
export function EditeurLigne(props: EditeurLigneProps) {
  const { id, parents, jour, vue, onErreur, onEnregistrer, ...formulaire } = props
  const { t } = useTranslation()
  const [{ ligne, tarif }, setSaisie] = useState(() => commencer(props))
  const changer = (changement: Partial<LigneFrais>) =>
    setSaisie((saisie) => ({ ...saisie, ligne: { ...saisie.ligne, ...changement } }))

  /** Takes the driver's rate for a line; without one `sansTarif` says what to do. */
  function appliquerTarif(suivante: LigneFrais, sansTarif: () => void) {
    try {
      const trouve = chercherTarif(vue, suivante)
      if (!trouve) return sansTarif()
      setSaisie({ ligne: { ...suivante, baremeId: trouve.baremeId }, tarif: centimesVersEuros(trouve.centimes) })
      onErreur('')
    } catch (erreur) {
      onErreur(ecrireEchec(erreur))
    }
  }

  /** The rate depends on day, category and zone. */
  function changerContexte(changement: Partial<LigneFrais>) {
    const suivante = { ...ligne, ...changement, baremeId: null }
    setSaisie({ ligne: suivante, tarif: '' })
    appliquerTarif(suivante, () => onErreur(t('desktop.expenses.rateNeeded')))
  }

  function enregistrer() {
    try {
      onEnregistrer({ ...ligne, tarifUnitaireCentimes: eurosVersCentimes(tarif) })
    } catch (erreur) {
      onErreur(ecrireEchec(erreur))
    }
  }

  return (
    <FormulaireFrais
      {...formulaire}
      nom={t('desktop.expenses.edit')}
      titre={t(parents.length > 0 ? 'desktop.expenses.editTitle' : 'desktop.expenses.new')}
      enregistrer={t(formulaire.occupe ? 'desktop.expenses.saving' : 'desktop.expenses.save')}
      onEnregistrer={enregistrer}
    >
      <div className="grid items-end gap-4 sm:grid-cols-3">
        <Champ titre={t('desktop.expenses.date')}>
          {(champ) => (
            <Input
              id={champ}
              type="date"
              required
              value={ligne.date}
              onChange={({ target }) => changerContexte({ date: target.value })}
            />
          )}
        </Champ>
        <Champ titre={t('desktop.expenses.category')}>
          {(champ) => (
            <Select
              id={champ}
              value={ligne.categorie}
              onChange={({ target }) => changerContexte({ categorie: categoriesFrais[target.selectedIndex] })}
            >
              {categoriesFrais.map((categorie) => (
                <SelectItem key={categorie} value={categorie}>
                  {t(`desktop.expenses.categories.${categorie}`)}
                </SelectItem>
              ))}
            </Select>
          )}
        </Champ>
        <Champ titre={t('desktop.expenses.zone')}>
          {(champ) => (
            <Select
              id={champ}
              value={ligne.zone}
              onChange={({ target }) => changerContexte({ zone: zonesFrais[target.selectedIndex] })}
            >
              {zonesFrais.map((zone) => (
                <SelectItem key={zone} value={zone}>
                  {t(`desktop.expenses.${zone}`)}
                </SelectItem>
              ))}
            </Select>
          )}
        </Champ>
        <Champ titre={t('desktop.expenses.quantity')}>
          {(champ) => (
            <Input
              id={champ}
              type="number"
              min={1}
              step={1}
              required
              value={ligne.quantite || ''}
              onChange={({ target }) => changer({ quantite: Number(target.value) })}
            />
          )}
        </Champ>
        <Champ titre={t('desktop.expenses.rate')}>
          {(champ) => (
            <Input
              id={champ}
              inputMode="decimal"
              autoComplete="off"
              required
              value={tarif}
              onChange={({ target }) => setSaisie({ ligne: { ...ligne, baremeId: null }, tarif: target.value })}
            />
          )}
        </Champ>
        <Button
          variant="outline"
          className="whitespace-normal px-2 leading-tight"
          onClick={() => appliquerTarif(ligne, () => onErreur(ecrireEchec(t('desktop.expenses.noRate'))))}
        >
          {t('desktop.expenses.useRate')}
        </Button>
      </div>
      <Champ titre={t('desktop.expenses.comment')}>
        {(champ) => (
          <Textarea
            id={champ}
            maxLength={2000}
            value={libelleDetecte(id, ligne, t)}
            onChange={({ target }) => changer({ commentaire: target.value })}
          />
        )}
      </Champ>
      <p className="text-muted-foreground text-xs">{t('desktop.expenses.bundle')}</p>
    </FormulaireFrais>
  )
}

const chercherTarif = (vue: RegistreFrais, { date, categorie, zone }: LigneFrais): TarifTrouve | null =>
  trouverTarifFrais(vue, date, categorie, zone)

function commencer({ ligne, jour, vue }: EditeurLigneProps): { ligne: LigneFrais; tarif: string } {
  if (ligne) return { ligne, tarif: centimesVersEuros(ligne.tarifUnitaireCentimes) }
  const nouvelle: LigneFrais = {
    date: jour,
    categorie: 'repas',
    zone: 'national',
    quantite: 1,
    tarifUnitaireCentimes: 0,
    baremeId: null,
    origine: 'manuel',
    commentaire: '',
  }
  const trouve = chercherTarif(vue, nouvelle)
  return trouve
    ? { ligne: { ...nouvelle, baremeId: trouve.baremeId }, tarif: centimesVersEuros(trouve.centimes) }
    : { ligne: nouvelle, tarif: '' }
}

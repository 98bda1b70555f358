import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { zonesFrais } from '../store/expenses/modele'
import type { GrilleSalaire } from '../store/salaire'
import { ecrireHeuresDecimales } from '../texts/ecrireEntier'
import { ecrireMontant } from '../texts/ecrireMontant'
import { CarteTitree } from './CarteTitree'
import type { ResultatSalaire, SourceFrais } from './calculerSalaire'
import type { DonneesPeriode } from './donneesPeriode'
import { Ligne } from './Ligne'

interface CarteResultatsProps {
  grille: GrilleSalaire
  donnees: DonneesPeriode
  resultat: ResultatSalaire
  /** Whether the period is as long as a month, to which the guaranteed hours belong. */
  estUnMois: boolean
  onHeuresSupEnRecup: (enRecup: boolean) => void
}

/** The estimate, from the base pay down to the net. */
export function CarteResultats({ grille, donnees, resultat, estUnMois, onHeuresSupEnRecup }: CarteResultatsProps) {
  const { t, i18n } = useTranslation()
  const montant = (euros: number) => ecrireMontant(euros, i18n.language)
  const heures = (valeur: number) => ecrireHeuresDecimales(valeur, i18n.language)
  const enRecup = grille.heuresSupEnRecup === true
  const heuresCouvertes = donnees.heuresCongesPayes + donnees.heuresFormations
  const { salaireNetApproximatif: net } = resultat
  return (
    <CarteTitree titre={t('pages.salaire.results.title')}>
      {!estUnMois && <p className="text-muted-foreground">{t('pages.salaire.results.whole_month')}</p>}
      <dl className="divide-y">
        <Ligne
          libelle={t('pages.salaire.results.base_salary', {
            hours: (grille.heuresBase || 0).toLocaleString(i18n.language),
          })}
        >
          {montant(resultat.salaireBase)}
        </Ligne>
        <Ligne libelle={t('pages.salaire.results.equiv_salary')}>{montant(resultat.salaireEquivalence)}</Ligne>
        <Ligne
          libelle={
            <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
              {t('pages.salaire.results.overtime_salary_25')}
              <PayeesOuEnRecup enRecup={enRecup} onChange={onHeuresSupEnRecup} />
            </div>
          }
        >
          {enRecup ? heures(resultat.heuresSupplementaires) : montant(resultat.salaireHeuresSupp25)}
        </Ligne>
        {!enRecup && grille.seuilHeuresSupp50 > 0 && (
          <Ligne libelle={t('pages.salaire.results.overtime_salary_50')}>{montant(resultat.salaireHeuresSupp50)}</Ligne>
        )}
        <Ligne libelle={t('pages.salaire.results.night_salary')}>{montant(resultat.totalPrimeNuit)}</Ligne>
        <Ligne libelle={t('pages.salaire.results.sunday_salary')}>{montant(resultat.totalPrimeDimanche)}</Ligne>
        {heuresCouvertes > 0 && (
          <Ligne libelle={t('pages.salaire.results.conges_couverts')} className="text-muted-foreground">
            {heures(heuresCouvertes)}
          </Ligne>
        )}
        <Ligne
          libelle={t('pages.salaire.results.gross_salary')}
          className="font-semibold text-base [&>dd]:font-semibold"
        >
          {montant(resultat.salaireBrut)}
        </Ligne>
        <FraisDeplacement source={resultat.sourceFrais} montant={montant} />
        <Ligne libelle={t('pages.salaire.results.other_primes_bonus')}>{montant(resultat.totalAutresPrimes)}</Ligne>
        <Ligne
          libelle={t('pages.salaire.results.net_salary')}
          note={t('pages.salaire.results.approx')}
          className="font-semibold text-lg [&>dd]:font-semibold [&>dd]:text-primary"
        >
          {Number.isFinite(net) ? montant(net) : t('desktop.salary.check')}
        </Ligne>
      </dl>
    </CarteTitree>
  )
}

interface PayeesOuEnRecupProps {
  enRecup: boolean
  onChange: (enRecup: boolean) => void
}

function PayeesOuEnRecup({ enRecup, onChange }: PayeesOuEnRecupProps) {
  const { t } = useTranslation()
  return (
    <div className="flex rounded-lg border p-0.5">
      {[false, true].map((choix) => (
        <Button
          key={String(choix)}
          variant={choix === enRecup ? 'default' : 'ghost'}
          aria-pressed={choix === enRecup}
          onClick={() => onChange(choix)}
          className="h-6 rounded-md px-2 text-xs"
        >
          {t(choix ? 'desktop.salary.timeOff' : 'desktop.salary.paid')}
        </Button>
      ))}
    </div>
  )
}

function FraisDeplacement({ source, montant }: { source: SourceFrais; montant: (euros: number) => string }) {
  const { t } = useTranslation()
  return (
    <div className="py-2">
      <dt>{t('desktop.salary.travel')}</dt>
      {source.mode === 'bloque' ? (
        <dd className="text-warning">
          <span role="alert">{source.erreur}</span>
        </dd>
      ) : (
        <dd className="text-muted-foreground tabular-nums">
          {zonesFrais.map((zone) => `${t(`desktop.expenses.${zone}`)} · ${montant(source[zone] / 100)}`).join(' · ')}
        </dd>
      )}
    </div>
  )
}

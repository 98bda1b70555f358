import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { ecrireEntier, ecrireHeuresDecimales } from '../texts/ecrireEntier'
import { Alerte } from './Alerte'
import { CarteTitree } from './CarteTitree'
import type { DonneesPeriode } from './donneesPeriode'
import { Ligne } from './Ligne'

interface CarteDonneesProps {
  /** Null when the history cannot be read. */
  donnees: DonneesPeriode | null
  onGererConges: () => void
}

/** What the driver did in the period. */
export function CarteDonnees({ donnees, onGererConges }: CarteDonneesProps) {
  const { t, i18n } = useTranslation()
  const heures = (valeur: number) => ecrireHeuresDecimales(valeur, i18n.language)
  return (
    <CarteTitree titre={t('pages.salaire.period_data.title')}>
      {donnees ? (
        <dl className="divide-y">
          <Ligne libelle={t('pages.salaire.period_data.hours_worked')}>{heures(donnees.heuresTravaillees)}</Ligne>
          <Ligne libelle={t('pages.salaire.period_data.days_worked')}>{donnees.joursTravailleurs}</Ligne>
          <Ligne libelle={t('pages.salaire.period_data.night_hours')}>{heures(donnees.heuresNuit)}</Ligne>
          <Ligne libelle={t('pages.salaire.period_data.sunday_worked')}>{donnees.dimanchesTravailles}</Ligne>
          <Ligne libelle={t('pages.salaire.period_data.distance')} note={t('common.card_distance_help')}>
            {ecrireEntier(donnees.kmParcourus, i18n.language)} km
          </Ligne>
        </dl>
      ) : (
        <Alerte texte={t('desktop.loadingActivitiesError')} />
      )}
      <p className="text-muted-foreground text-xs">{t('desktop.salary.where')}</p>
      <div className="flex items-center justify-between border-t pt-4">
        <h3 className="font-semibold">{t('pages.salaire.conges_formations.title')}</h3>
        <Button variant="outline" size="sm" onClick={onGererConges}>
          {t('pages.salaire.conges_formations.manage')}
        </Button>
      </div>
      {donnees && (
        <dl className="divide-y">
          <Ligne libelle={t('pages.salaire.conges_formations.conges_label')}>{heures(donnees.heuresCongesPayes)}</Ligne>
          <Ligne libelle={t('pages.salaire.conges_formations.formation_label')}>
            {heures(donnees.heuresFormations)}
          </Ligne>
        </dl>
      )}
    </CarteTitree>
  )
}

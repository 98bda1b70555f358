/*
 * Draws a panel with six duration totals for one vehicle, taken as they come from `releve.totaux`.
 * The totals are renamed to translation keys, rounded to whole minutes and then written by
 * `formaterDuree`. A warning line follows when the record is flagged `attributionHistorique`.
 */
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import type { ReleveVehicule } from '../duties/releveVehicule'
import { formaterDuree } from '../statistics/nombres'

/** The driver's hours on the chosen vehicle. */
export function ReleveAffiche({ releve, vehicule }: { releve: ReleveVehicule; vehicule: string }) {
  const { t } = useTranslation()
  const titre = useId()
  const { conduite, travail, disponibilite, repos, travailEffectif, service } = releve.totaux
  // Each key is both the React key and the end of a translation key, so renaming one needs the
  // matching text. The order here is the order on screen.
  const valeurs = {
    driving: conduite,
    work: travail,
    availability: disponibilite,
    rest: repos,
    effective_work: travailEffectif,
    service,
  }
  // Duties count whole minutes only, as their cards and reports do.
  const arrondir = releve.fuseauService ? Math.floor : Math.round
  // With `fuseauService` set, 89.6 minutes are written as 89, otherwise as 90.
  return (
    <section aria-labelledby={titre} className="space-y-3 rounded-xl border border-primary/40 bg-primary/7 px-5 py-4">
      <h2 id={titre} className="font-semibold">
        {t('pages.home.vehicle_filter.summary', { vehicle: vehicule })}
      </h2>
      <dl className="grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-6">
        {Object.entries(valeurs).map(([cle, minutes]) => (
          <div key={cle}>
            <dt className="text-muted-foreground text-xs">{t(`pages.home.vehicle_filter.${cle}`)}</dt>
            <dd className="font-bold text-base tabular-nums">{formaterDuree(arrondir(minutes))}</dd>
          </div>
        ))}
      </dl>
      <p className="text-muted-foreground text-xs">{t('pages.home.vehicle_filter.summary_hint')}</p>
      {releve.attributionHistorique && <p className="text-warning text-xs">{t('pages.home.vehicle_filter.legacy')}</p>}
    </section>
  )
}

import { Activity } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { formaterDuree, type Totaux } from './lignes'
import { Pastille } from './Pastille'

/** The time of each type of activity that the list shows. */
export function ResumePeriode({ totaux }: { totaux: Totaux }) {
  const { t } = useTranslation()
  const titre = useId()
  return (
    <section aria-labelledby={titre} className="space-y-2">
      <h2 id={titre} className="flex items-center gap-2 font-medium text-muted-foreground">
        <Activity aria-hidden="true" className="size-4" />
        {t('pages.activites.summary_subtitle')}
      </h2>
      <dl className="grid grid-cols-2 gap-3 @3xl:grid-cols-4">
        {[...totaux].map(([type, { minutes, couleur }]) => (
          <div key={type} className="flex min-w-0 flex-col justify-between rounded-xl border bg-card px-4 py-3">
            <dt className="flex items-center gap-2 text-muted-foreground text-xs">
              <Pastille couleur={couleur} />
              <span>{type}</span>
            </dt>
            <dd className="mt-1 font-bold text-xl tabular-nums">{formaterDuree(minutes)}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}

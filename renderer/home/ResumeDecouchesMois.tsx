/*
 * Shows how many nights away a list of dates holds, followed by one pill for each date, written in
 * the display language. The order and the count are those of the list received; nothing is sorted
 * or filtered here.
 */
import { Moon } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { localeAffichage } from '../texts'
import { ecrireDate, minuitDuJour } from '../texts/dates'

/** The month's nights away from home; the days are YYYY-MM-DD, earliest first. */
export function ResumeDecouchesMois({ dates }: { dates: readonly string[] }) {
  const { t, i18n } = useTranslation()
  const langue = localeAffichage(i18n.language)
  // The heading is drawn for an empty list too, so its live region stays in place and a new count
  // can be announced.
  return (
    <section className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <h2 aria-live="polite" className="flex items-center gap-2 font-semibold text-base">
        <Moon aria-hidden="true" className="size-4.5 text-primary" />
        {t('pages.home.decouches.count', { count: dates.length })}
      </h2>
      {dates.length > 0 && (
        <ul className="flex flex-wrap gap-2">
          {dates.map((jour) => (
            <li key={jour} className="rounded-full bg-primary/12 px-3 py-1 text-xs">
              <time dateTime={jour}>
                {ecrireDate(minuitDuJour(jour), langue, { weekday: 'short', day: 'numeric', month: 'long' })}
              </time>
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}

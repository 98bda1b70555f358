/*
 * Shows two counters against their limits, driving out of 2 and rest out of 3, each with the
 * period it covers. The figures arrive already counted in `suivi`; here they are only given a
 * limit, a period text and a form that tells complete counts from partial ones.
 */
import { useTranslation } from 'react-i18next'
import type { SuiviHebdomadaire } from '../analysis/engine/suiviHebdomadaire'
import { obtenirFormateur } from '../texts/dates'

/** What the rules still allow: two long days of driving a week, three reduced daily rests between two weekly ones. */
export function SuiviReglementaire({ suivi }: { suivi: SuiviHebdomadaire }) {
  const { t, i18n } = useTranslation()
  const { conduite, repos, observationUtc, fuseauHoraire: timeZone } = suivi
  // `options` come last, so a caller can add a time or a zone to the medium date.
  const ecrire = (date: string, options: Intl.DateTimeFormatOptions) =>
    obtenirFormateur(i18n.language, { dateStyle: 'medium', ...options }).format(new Date(date))
  // Stays empty without a start, so that no missing date reaches the formatter.
  const depuis = repos.depuisUtc && ecrire(repos.depuisUtc, { timeZone })
  // The week's start is written in UTC, the other dates in the zone of `suivi`. For rests, an
  // ongoing weekly rest wins over a known start, and a general text stands in when there is
  // neither.
  const compteurs = [
    {
      cle: 'driving',
      limite: 2,
      ...conduite,
      periode: t('regulatoryTracking.weekFrom', { date: ecrire(conduite.semaineDu, { timeZone: 'UTC' }) }),
    },
    {
      cle: 'rest',
      limite: 3,
      ...repos,
      periode: repos.hebdomadaireEnCours
        ? t('regulatoryTracking.weeklyRestOngoing')
        : depuis
          ? t('regulatoryTracking.restFrom', { date: depuis })
          : t('regulatoryTracking.restCycle'),
    },
  ]
  // A partial count is a lower bound: 1 uses the `minimum` text, while 0 would say nothing and
  // becomes a dash. A complete count of 0 is written as such.
  return (
    <section aria-label={t('regulatoryTracking.title')} className="space-y-2">
      <p className="text-muted-foreground text-xs">
        {t('regulatoryTracking.observedUntil', { date: ecrire(observationUtc, { timeStyle: 'short', timeZone }) })}
      </p>
      <div className="grid gap-3 md:grid-cols-2">
        {compteurs.map(({ cle, nombre, limite, partiel, periode }) => (
          <div key={cle} className="flex items-center justify-between gap-4 rounded-xl border bg-card px-5 py-4">
            <div>
              <h3 className="font-medium">{t(`regulatoryTracking.${cle}`)}</h3>
              <p className="text-muted-foreground text-xs">{periode}</p>
              {partiel && <p className="text-warning text-xs">{t('regulatoryTracking.partial')}</p>}
            </div>
            <strong className="whitespace-nowrap font-bold text-lg tabular-nums">
              {partiel && nombre === 0
                ? '—'
                : t(`regulatoryTracking.${partiel ? 'minimum' : 'total'}`, { nombre, limite })}
            </strong>
          </div>
        ))}
      </div>
    </section>
  )
}

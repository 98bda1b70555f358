import { useTranslation } from 'react-i18next'
import { localeAffichage } from '../../texts'
import { traduireEchec } from '../../texts/traduireEchec'
import { useTextes } from '../textes'
import type { SyncDriverRow } from './inspectSync'

/** For each driver the last day here and in the account. */
export function DetailConducteurs({ details }: { details: SyncDriverRow[] | null }) {
  const t = useTextes()
  return (
    <>
      <p className="text-muted-foreground text-xs">{t('dashboard.datesHelp')}</p>
      {details?.length === 0 && <p>{t('dashboard.noDriver')}</p>}
      {details?.map(({ card, name, localDay, cloudDay, error }) => (
        <div key={card} className="rounded-lg border p-3">
          <p className="font-medium">{name}</p>
          <dl className="mt-2 grid grid-cols-2 gap-4">
            <Jour titre={t('dashboard.local')} jour={localDay} />
            <Jour titre={t('dashboard.cloud')} jour={cloudDay} siAbsent={error ? 'unverified' : undefined} />
          </dl>
          {error && (
            <p className="mt-2 text-error">{CLES.includes(error) ? t(`dashboard.${error}`) : traduireEchec(error)}</p>
          )}
        </div>
      ))}
    </>
  )
}

const CLES = ['localAhead', 'connectionError']

function Jour({ titre, jour, siAbsent = 'noActivity' }: { titre: string; jour: string | null; siAbsent?: string }) {
  const t = useTextes()
  const { i18n } = useTranslation()
  const format = { day: 'numeric', month: 'long', year: 'numeric' } as const
  return (
    <div>
      <dt className="text-muted-foreground text-xs">{titre}</dt>
      <dd>
        {jour
          ? new Date(`${jour}T12:00:00`).toLocaleDateString(localeAffichage(i18n.language), format)
          : t(`dashboard.${siAbsent}`)}
      </dd>
    </div>
  )
}

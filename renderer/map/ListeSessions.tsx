import { Clock } from 'lucide-react'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import type { SessionTravail } from '../store/sessionsTravail'
import { ecrireDate, formaterHeure } from '../texts/dates'
import { ecrireEntier } from '../texts/ecrireEntier'
import { formaterDuree, lireDate } from './sessions'

interface ListeSessionsProps {
  /** Newest first. */
  sessions: readonly SessionTravail[]
  choisie: SessionTravail | undefined
  onChoisir: (session: SessionTravail) => void
}

export function ListeSessions({ sessions, choisie, onChoisir }: ListeSessionsProps) {
  const { t } = useTranslation()
  return (
    <section className="flex w-66 shrink-0 flex-col rounded-xl border bg-card">
      <h2 className="border-b px-4 py-3 font-semibold">
        {t('pages.carte.sessions_count', { count: sessions.length })}
      </h2>
      <ul className="min-h-0 flex-1 overflow-y-auto rounded-b-xl">
        {sessions.map((session, i) => (
          <Entree
            key={`${session.debut.timestamp} ${session.debut.type}`}
            session={session}
            // An older one without an end was only never finished.
            ouverte={i === 0 && !session.fin}
            choisie={session === choisie}
            onChoisir={onChoisir}
          />
        ))}
      </ul>
    </section>
  )
}

interface EntreeProps {
  session: SessionTravail
  /** The card is still in the vehicle. */
  ouverte: boolean
  choisie: boolean
  onChoisir: (session: SessionTravail) => void
}

const Entree = memo(function Entree({ session, ouverte, choisie, onChoisir }: EntreeProps) {
  const { t, i18n } = useTranslation()
  const langue = i18n.language
  const { debut, fin, positions, distance } = session
  const date = lireDate(debut)
  return (
    <li>
      <button
        type="button"
        aria-current={choisie}
        onClick={() => onChoisir(session)}
        className={cn(
          'w-full cursor-pointer border-transparent border-b border-l-3 px-4 py-2.5 text-left text-muted-foreground text-xs outline-none',
          'border-b-border hover:bg-accent focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-inset',
          choisie && 'border-l-primary bg-primary/15 hover:bg-primary/20',
        )}
      >
        <span className="block font-semibold text-foreground text-sm">
          {ecrireDate(date, langue, {
            weekday: 'short',
            day: 'numeric',
            month: 'short',
            year: 'numeric',
          })}
        </span>
        <span className="mt-0.5 flex items-center gap-2 tabular-nums">
          {formaterHeure(date)}
          {fin && (
            <>
              <Clock aria-hidden="true" className="size-3" />
              {formaterDuree(fin.timestamp - debut.timestamp, langue)}
            </>
          )}
          {ouverte && <span className="text-warning">{t('pages.carte.session_open')}</span>}
        </span>
        <span className="mt-0.5 flex gap-2 tabular-nums">
          {distance !== null && <span>{ecrireEntier(distance, langue)} km</span>}
          <span>{t('pages.carte.positions_count', { count: positions.length })}</span>
        </span>
      </button>
    </li>
  )
})

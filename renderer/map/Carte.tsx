import { Gauge, LogIn, LogOut, MapPin, Satellite } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { BoutonRafraichir } from '../controls/BoutonRafraichir'
import { EnTetePage } from '../controls/EnTetePage'
import { LoadingScreen } from '../controls/LoadingScreen'
import { MessagePage } from '../controls/MessagePage'
import { useConducteur } from '../store/ConducteurContext'
import { type SessionTravail, sessionCartographiable } from '../store/sessionsTravail'
import { ecrireEntier } from '../texts/ecrireEntier'
import { CarteSession } from './CarteSession'
import { ListeSessions } from './ListeSessions'
import { ecrireDateHeure } from './sessions'
import { useSessions } from './useSessions'

/** Where the driver's days began and ended, and the positions that his card keeps. Another driver gets a new page. */
export function Carte() {
  const { t } = useTranslation()
  const { sessions, relire } = useSessions(useConducteur().numeroCarteActuel)
  if (!sessions) return <LoadingScreen fullScreen={false} className="h-full" />
  return (
    <div className="flex h-full min-h-150 flex-col gap-4 p-4">
      <EnTetePage icone={MapPin} titre={t('pages.carte.title')}>
        <BoutonRafraichir onClick={relire} />
      </EnTetePage>
      {sessions.length > 0 ? (
        <Sessions sessions={sessions} />
      ) : (
        <MessagePage
          Icone={Satellite}
          titre={t('pages.carte.empty_title')}
          aide={t('pages.carte.empty_desc')}
          className="flex-1"
        />
      )}
    </div>
  )
}

function Sessions({ sessions }: { sessions: readonly SessionTravail[] }) {
  const { t } = useTranslation()
  // By its start: after another reading the session on the screen stands further down in the list.
  const [debut, setDebut] = useState<number>()
  const session = sessions.find((candidate) => candidate.debut.timestamp === debut) ?? sessions[0]
  if (session && session.debut.timestamp !== debut) setDebut(session.debut.timestamp)
  const cartographiable = !!session && sessionCartographiable(session)
  return (
    <>
      {!sessions.some(sessionCartographiable) && (
        <div role="note" className="rounded-xl border border-amber-500/40 bg-amber-500/10 px-4 py-3">
          <p className="font-semibold">{t('pages.carte.gen1_title')}</p>
          <p className="text-muted-foreground text-xs">{t('pages.carte.gen1_desc')}</p>
        </div>
      )}
      <div className="flex min-h-0 flex-1 gap-4">
        <ListeSessions
          sessions={sessions}
          choisie={session}
          onChoisir={(choisie) => setDebut(choisie.debut.timestamp)}
        />
        <div className="flex min-w-0 flex-1 flex-col overflow-hidden rounded-xl border bg-card">
          {session && <BarreSession session={session} />}
          <div className="relative min-h-90 flex-1">
            <div className="absolute inset-0" inert={!cartographiable}>
              <CarteSession session={session} />
            </div>
            {!cartographiable && (
              <MessagePage
                Icone={Satellite}
                titre={t('pages.carte.session_sans_position')}
                aide={t('pages.carte.session_sans_position_desc')}
                className="absolute inset-0 bg-background/60 text-foreground backdrop-blur-sm"
              />
            )}
          </div>
        </div>
      </div>
    </>
  )
}

function BarreSession({ session: { debut, fin, distance } }: { session: SessionTravail }) {
  const { t, i18n } = useTranslation()
  return (
    <div className="flex flex-wrap items-center gap-x-5 gap-y-1 border-b px-4 py-2.5 tabular-nums [&_svg]:size-4">
      <span className="flex items-center gap-2">
        <LogIn aria-label={t('pages.carte.session_start')} className="text-success" />
        {ecrireDateHeure(debut, i18n.language)}
      </span>
      {fin && fin !== debut && (
        <span className="flex items-center gap-2">
          <LogOut aria-label={t('pages.carte.session_end')} className="text-error" />
          {ecrireDateHeure(fin, i18n.language)}
        </span>
      )}
      {distance !== null && (
        <span className="flex items-center gap-2">
          <Gauge aria-hidden="true" className="text-primary" />
          {ecrireEntier(distance, i18n.language)} km
        </span>
      )}
      <p className="ml-auto max-w-md text-[11px] text-muted-foreground leading-3.5">{t('pages.carte.sampling_note')}</p>
    </div>
  )
}

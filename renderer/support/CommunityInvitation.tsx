/*
 * Shows a card in the corner of the window that leads to the drivers' communities, once the page
 * is ready and nothing else forbids it. Each time showing becomes possible, the use is recorded,
 * and the resulting state decides which destinations are offered. The card watches itself through
 * `useVue` and reports when it has really been seen; only then is the showing counted, once for
 * each mounted component. Visits take destinations away one by one, and an answer removes them
 * all.
 */
import { UsersRound, X } from 'lucide-react'
import { type RefObject, useCallback, useEffect, useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { CommunityLinks } from './CommunityLinks'
import {
  type CommunityDestination,
  canShowCommunityInvitation,
  dismissCommunityInvitation,
  getPendingCommunities,
  markCommunityInvitationShown,
  recordCommunityUsage,
} from './communaute'

interface CommunityInvitationProps {
  /** The page has loaded all that it shows. */
  ready: boolean
  /** An invitation may show now. */
  allowed: boolean
}

/** Invites a regular user to the places where drivers meet. */
export function CommunityInvitation({ ready, allowed }: CommunityInvitationProps) {
  // The card exists only while this list holds something, so emptying it is the way to close the
  // card.
  const [aVisiter, setAVisiter] = useState<CommunityDestination[]>([])
  /** Once counted, it stays until the driver answers. */
  const comptee = useRef(false)
  const montrable = ready && allowed

  // Runs again whenever `montrable` turns true. Until the card has been counted, each such turn
  // records a use and chooses afresh; afterwards the list is left alone, so that a card hidden for
  // a while comes back with the same destinations.
  useEffect(() => {
    if (!montrable || comptee.current) return
    const etat = recordCommunityUsage()
    setAVisiter(canShowCommunityInvitation(etat) ? getPendingCommunities(etat) : [])
  }, [montrable])

  // May be called many times, as each focus of the window can lead here. If the showing cannot be
  // marked, the card is withdrawn and stays uncounted. The function must keep its identity, or
  // `useVue` would build a new observer at each render.
  const compter = useCallback(() => {
    if (comptee.current) return
    comptee.current = markCommunityInvitationShown()
    if (!comptee.current) setAVisiter([])
  }, [])

  if (!montrable || aVisiter.length === 0) return null
  return (
    <Carte
      destinations={aVisiter}
      onVue={compter}
      onVisite={(visitee) => setAVisiter(aVisiter.filter((destination) => destination !== visitee))}
      onEcarter={(pourToujours) => {
        // An answer proves that the card was seen, even if the observer has not reported it yet.
        compter()
        dismissCommunityInvitation(pourToujours)
        setAVisiter([])
      }}
    />
  )
}

interface CarteProps {
  destinations: readonly CommunityDestination[]
  /** The driver has it before his eyes. */
  onVue: () => void
  onVisite: (destination: CommunityDestination) => void
  /**
   * True for "never", false for "later" and for the cross.
   */
  onEcarter: (pourToujours: boolean) => void
}

/**
 * A component of its own, so that the effect of `useVue` runs when the section enters the page; in
 * the parent it could find an empty ref and would not run again.
 */
function Carte({ destinations, onVue, onVisite, onEcarter }: CarteProps) {
  const { t } = useTranslation()
  const titre = useId()
  const carte = useRef<HTMLElement>(null)
  useVue(carte, onVue)
  return (
    <section
      ref={carte}
      data-community-invitation
      aria-labelledby={titre}
      className="fixed right-5 bottom-5 z-30 w-96 max-w-[calc(100vw-2.5rem)] animate-rise rounded-xl border bg-popover p-4 shadow-2xl"
    >
      <header className="mb-3 flex items-start gap-3">
        <UsersRound className="mt-0.5 size-5 shrink-0 text-primary" aria-hidden="true" />
        <div className="min-w-0 flex-1">
          <h2 id={titre} className="font-semibold text-base">
            {t('community.invitation_title')}
          </h2>
          <p className="mt-1 text-muted-foreground">{t('community.invitation_description')}</p>
        </div>
        <Button
          variant="ghost"
          size="icon"
          className="-mt-1 -mr-1 size-8"
          aria-label={t('community.dismiss')}
          onClick={() => onEcarter(false)}
        >
          <X />
        </Button>
      </header>
      <CommunityLinks compact destinations={destinations} onVisit={onVisite} />
      <footer className="mt-3 flex flex-wrap justify-end gap-2">
        <Button variant="ghost" size="sm" className="text-muted-foreground" onClick={() => onEcarter(true)}>
          {t('community.never')}
        </Button>
        <Button variant="outline" size="sm" onClick={() => onEcarter(false)}>
          {t('community.later')}
        </Button>
      </footer>
    </section>
  )
}

const PART_VISIBLE = 0.25

/** Tells once a quarter of the element lies in a window that somebody looks at. */
function useVue(element: RefObject<HTMLElement | null>, onVue: () => void): void {
  useEffect(() => {
    if (!element.current) return
    // The last measure is kept, because a return of the focus brings no new one. With 0.3 measured
    // in a window without focus nothing is told; the focus event then checks the same 0.3 and
    // tells it.
    let part = 0
    const verifier = () => {
      if (part >= PART_VISIBLE && document.visibilityState === 'visible' && document.hasFocus()) onVue()
    }
    // The observer also reports when the share falls below the threshold, which keeps `part` from
    // staying too high.
    const observateur = new IntersectionObserver(
      ([mesure]) => {
        part = mesure?.intersectionRatio ?? 0
        verifier()
      },
      { threshold: PART_VISIBLE },
    )
    observateur.observe(element.current)
    window.addEventListener('focus', verifier)
    document.addEventListener('visibilitychange', verifier)
    return () => {
      observateur.disconnect()
      window.removeEventListener('focus', verifier)
      document.removeEventListener('visibilitychange', verifier)
    }
  }, [element, onVue])
}

/*
 * Draws a card with a link for each community, in a full form or a compact one. Texts and
 * addresses are looked up by the destination's name. A click records the visit before the caller
 * hears of it, and the caller may then take the destination out of the list it passes.
 */
import { MessagesSquare, UsersRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { LIENS } from '../../shared/adresses'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { ExternalLink } from '../controls/ExternalLink'
import { COMMUNITY_DESTINATIONS, type CommunityDestination, visitCommunity } from './communaute'

interface CommunityLinksProps {
  /** For the small invitation; the help page says more. */
  compact?: boolean
  /**
   * Left out, it means all the destinations; an empty list draws no card.
   */
  destinations?: readonly CommunityDestination[]
  onVisit?: (destination: CommunityDestination) => void
}

/** Where drivers meet: a card for each place, with the link that leads there. */
export function CommunityLinks({
  compact = false,
  destinations = COMMUNITY_DESTINATIONS,
  onVisit,
}: CommunityLinksProps) {
  const { t } = useTranslation()
  // Two columns serve only the full form with at least two cards; a single card keeps the whole
  // width.
  return (
    <div className={cn('grid gap-3', !compact && destinations.length > 1 && 'md:grid-cols-2')}>
      {destinations.map((destination) => {
        const Icone = destination === 'facebook' ? UsersRound : MessagesSquare
        // For `facebook` and `join` the key is `community.facebook.join`. A new destination needs
        // its own texts under the same keys, and an entry in `LIENS`.
        const texte = (cle: string) => t(`community.${destination}.${cle}`)
        return (
          <article
            key={destination}
            className={cn('flex gap-3 rounded-xl border bg-card', compact ? 'items-center p-3' : 'flex-col p-5')}
          >
            <div className="min-w-0 flex-1">
              <p className="flex items-center gap-2 font-medium text-primary text-xs">
                <Icone className="size-4" aria-hidden="true" />
                {texte('platform')}
              </p>
              {!compact && <h3 className="mt-2 font-semibold text-base">{texte('title')}</h3>}
              <p className={cn('mt-1 text-muted-foreground', compact && 'text-xs')}>
                {texte(compact ? 'short_description' : 'description')}
              </p>
            </div>
            <Button variant={compact ? 'secondary' : 'outline'} size="sm" className="self-start" asChild>
              <ExternalLink
                href={LIENS[destination]}
                onClick={() => {
                  visitCommunity(destination)
                  // The link itself still opens the address; nothing here prevents the default
                  // action.
                  onVisit?.(destination)
                }}
              >
                {texte('join')}
              </ExternalLink>
            </Button>
          </article>
        )
      })}
    </div>
  )
}

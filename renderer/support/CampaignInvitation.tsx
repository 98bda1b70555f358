import type { FicheConducteur } from '../../shared/conducteurs'

interface CampaignInvitationProps {
  driver: FicheConducteur | null
  /** Campaigns may be loaded. */
  ready: boolean
  /** An invitation may show now. */
  allowed: boolean
  /** Told whether no campaign stands in the way of the community's own invitation. */
  onCommunityAllowedChange: (allowed: boolean) => void
}

/** This version knows no campaigns yet: nobody is invited. */
export function CampaignInvitation(_props: CampaignInvitationProps) {
  return null
}

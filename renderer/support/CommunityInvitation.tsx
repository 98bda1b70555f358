interface CommunityInvitationProps {
  /** The page has loaded all that it shows. */
  ready: boolean
  /** An invitation may show now. */
  allowed: boolean
}

/** This version invites nobody to the community yet. */
export function CommunityInvitation(_props: CommunityInvitationProps) {
  return null
}

import type { BanEntry } from '../../renderer/server/bans/SecurityService'

/** What the service knows. */
export interface EtatService {
  cartesBannies: BanEntry[]
  installationsBannies: BanEntry[]
}

/** What is answered to each request; without a value the status is 204. */
export const REPONSES: Record<string, (etat: EtatService, corps: unknown) => unknown> = {
  'POST /api/tracking/installations': () => undefined,
  'POST /api/tracking/events': () => undefined,
  'POST /api/analytics/questionnaire': () => undefined,
  'GET /api/security/banned-cards': ({ cartesBannies }) => cartesBannies,
  'GET /api/security/banned-installations': ({ installationsBannies }) => installationsBannies,
}

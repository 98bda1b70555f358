import type { BanEntry } from '../../renderer/server/bans/SecurityService'
import type { Classement } from '../../renderer/server/usage/trackingService'
import { CARTE } from '../cartes'

/** What the service knows. */
export interface EtatService {
  cartesBannies: BanEntry[]
  installationsBannies: BanEntry[]
  /** The place of the test card's driver among all. */
  classement?: Classement
}

/** What is answered to each request; without a value the status is 204. */
export const REPONSES: Record<string, (etat: EtatService, corps: unknown) => unknown> = {
  'POST /api/tracking/installations': () => undefined,
  'POST /api/tracking/events': () => undefined,
  'POST /api/analytics/questionnaire': () => undefined,
  [`GET /api/usage-stats/ranking/${CARTE}`]: ({ classement }) => classement,
  'GET /api/security/banned-cards': ({ cartesBannies }) => cartesBannies,
  'GET /api/security/banned-installations': ({ installationsBannies }) => installationsBannies,
}

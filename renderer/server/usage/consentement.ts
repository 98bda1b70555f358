import { changerAccord } from './accord'
import { abandonnerPaysEnAttente } from './paysCarte'

/** Stores whether the driver shares usage statistics. A refusal also takes back what was still to be sent. */
export function setUsageStatisticsConsent(accepte: boolean): Promise<void> {
  return changerAccord(async () => {
    if (!accepte) abandonnerPaysEnAttente()
    await hostBridge.setStatisticsConsent(accepte)
  })
}

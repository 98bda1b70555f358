import type { EtapesIntegration } from '../renderer/card/integrerActivites'
import type { Rapport } from '../renderer/card/rapport'

/** Last arguments of what follows a card read, where nobody watches how it goes. */
export const SANS_SPECTATEUR: [Rapport, EtapesIntegration] = [
  { ajouterLog() {}, mettreAJourProgression() {}, prevenir() {}, montrerConducteur() {} },
  { saving_activities: 0, saving_parsed: 0, processing: 0, merging: 0, infractions: 0, cleaning: 0, sync: 0 },
]

import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { RecapVueService } from '../../duties/recapVueService'
import type { Service } from '../../duties/service'
import type { CouleursActivites } from '../../store/parametres'
import type { OptionsExport } from '../options'

/** What the page shows, for a report that shows the same. */
export interface OptionsAffichage {
  /** Duties; anything else draws days. */
  modeAffichage?: 'service' | 'jour'
  /** The duties to draw; without them they are found in the history. */
  servicesSelectionnes?: readonly Service[]
  /** The duties that count, with their totals. */
  recapService?: RecapVueService
  fuseau?: string
  toutesActivites?: readonly ActiviteCarte[]
  vueJour?: boolean
  filtreActivite?: (activite: ActiviteCarte) => boolean
  immatriculation?: string
}

export interface DonneesTimeline {
  activites: readonly ActiviteCarte[]
  conducteurNom: string
  numeroCarte?: string | null
  debutPeriode?: Date
  finPeriode?: Date
  lang: string
  palette: CouleursActivites
  logoBase64: string
  options: Partial<OptionsExport>
  affichage: OptionsAffichage
}

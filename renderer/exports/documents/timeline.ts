import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { RecapVueService } from '../../duties/recapVueService'
import type { Service } from '../../duties/service'
import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites } from '../../store/parametres'
import type { OptionsExport } from '../options'
import { getLogoBase64 } from './document'
import { genererHTMLTimelineSemaine } from './timelineSemaine'
import { genererHTMLTimelineService } from './timelineService'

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

/** The timeline on paper, by days or by duties. */
export async function genererHTMLTimeline(
  activites: readonly ActiviteCarte[],
  conducteurNom: string,
  numeroCarte: string | null | undefined,
  debutPeriode?: Date,
  finPeriode?: Date,
  lang = 'fr',
  couleurs?: Partial<CouleursActivites>,
  options: Partial<OptionsExport> = {},
  optionsAffichage: OptionsAffichage = {},
): Promise<string> {
  const donnees: DonneesTimeline = {
    activites,
    conducteurNom,
    numeroCarte,
    debutPeriode,
    finPeriode,
    lang,
    palette: { ...COULEURS_ACTIVITE_DEFAUT, ...couleurs },
    logoBase64: await getLogoBase64(),
    options,
    affichage: optionsAffichage,
  }
  return optionsAffichage.modeAffichage === 'service'
    ? genererHTMLTimelineService(donnees)
    : genererHTMLTimelineSemaine(donnees)
}

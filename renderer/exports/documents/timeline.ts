import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites } from '../../store/parametres'
import type { OptionsExport } from '../options'
import { getLogoBase64 } from './document'
import type { DonneesTimeline, OptionsAffichage } from './donneesTimeline'
import { genererHTMLTimelineSemaine } from './timelineSemaine'
import { genererHTMLTimelineService } from './timelineService'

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

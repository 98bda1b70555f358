/*
 * Turns report data into PDF files in two steps: a genererHTML function builds the page, then
 * imprimer prints it. The functions keep no state between calls, and a failure in either step
 * rejects the promise given to the caller. Timeline and vehicle reports are landscape; the summary
 * is so only with a duty recap.
 */
import type { FicheConducteur } from '../../shared/conducteurs'
import type { ReleveVehicule } from '../duties/releveVehicule'
import { langueSupportee } from '../texts'
import { genererHTMLActivites } from './documents/activites'
import { getLogoBase64 } from './documents/document'
import { imprimer, verifierImpression } from './documents/imprimer'
import { type AnalyseRapport, genererHTMLRapportInfractions } from './documents/infractions'
import { genererHTMLReleveVehicule } from './documents/releveVehicule'
import { genererHTMLResume } from './documents/resume'
import { genererHTMLTimeline } from './documents/timeline'
import type { OptionsReleveVehicule } from './releveVehicule'

/** The printed reports. Each answers the bytes of its PDF file, on the paper that its own page rule asks for. */

export const exporterActivitesPDF = async (...donnees: Parameters<typeof genererHTMLActivites>) =>
  imprimer(await genererHTMLActivites(...donnees))

export async function exporterResumePDF(...donnees: Parameters<typeof genererHTMLResume>) {
  // Reads the eighth argument by position: a parameter added before it in genererHTMLResume would
  // shift it.
  const [, , , , , , , recapService] = donnees
  // Only undefined gives paysage false; an empty recap still turns the page.
  return imprimer(await genererHTMLResume(...donnees), { paysage: recapService !== undefined })
}

export async function exporterTimelinePDF(...donnees: Parameters<typeof genererHTMLTimeline>) {
  const [activites, nom, carte, debut, fin, lang, ...reste] = donnees
  // The language is narrowed here; the arguments after it pass unchanged.
  const document = await genererHTMLTimeline(activites, nom, carte, debut, fin, langueSupportee(lang), ...reste)
  verifierImpression()
  return imprimer(document, { paysage: true })
}

export async function exporterReleveVehiculePDF(releve: ReleveVehicule, options: OptionsReleveVehicule) {
  // Comes before the page is built, so a throw here spares that work.
  verifierImpression()
  return imprimer(await genererHTMLReleveVehicule(releve, options), { paysage: true })
}

/** `mois` counts from 0. */
export async function exporterRapportInfractionsPDF(
  conducteur: FicheConducteur,
  analyse: AnalyseRapport,
  annee: number,
  mois: number,
  langue?: string,
) {
  // Awaited first because the page builder takes the logo as a ready value.
  const logo = await getLogoBase64()
  return imprimer(genererHTMLRapportInfractions(conducteur, analyse, annee, mois, langue, logo))
}

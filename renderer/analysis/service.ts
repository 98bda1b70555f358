import { creerFilesAttente } from '../../shared/filesAttente'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { enregistrerCache } from '../store/caches'
import { joinPath } from '../store/chemins'
import { ecrireJson, obtenirCheminDossierConducteur } from '../store/fichiers'
import { analyserInfractions } from './engine/analyserInfractions'
import type { BilanCompensations } from './engine/compensations'
import type { EvenementReglementaire } from './engine/evenement'
import type { SuiviHebdomadaire } from './engine/suiviHebdomadaire'
import { type Entrees, lireEntrees } from './entrees'
import { listerLimites } from './limites'

const VERSION_ANALYSE = 'desktop-utc-9'

/** A driver's analysis, as the pages get it and as "regulatory_analysis.json" holds it. */
export interface AnalyseReglementaire
  extends Pick<Entrees, 'profil' | 'appliquerReglesFrancaises' | 'empreinteActivites' | 'empreinteProfil'> {
  /** Card number. */
  conducteur: NumeroCarte
  version: string
  evalueLe: string
  limites: string[]
  evenements: EvenementReglementaire[]
  compensations: BilanCompensations
  suivi: SuiviHebdomadaire | null
  etat: 'complete' | 'incomplete' | 'sans_donnees'
}

const analyses = new Map<string, AnalyseReglementaire>()

/** A page asked for fresh data. */
export const invaliderAnalysesReglementaires = () => analyses.clear()
enregistrerCache(invaliderAnalysesReglementaires)

const ordonner = creerFilesAttente()

/** The events of a driver; none without a driver. */
export async function chargerInfractionsDepuisJson(carte: NumeroCarte | null | undefined) {
  return carte ? (await chargerAnalyseReglementaire(carte)).evenements : []
}

/**
 * The analysis of a driver's newest history with his settings of today. Its result also goes into his folder.
 *
 * An explicit `maintenant` evaluates the open compensations at another moment, and keeps out of the cache.
 */
export async function chargerAnalyseReglementaire(
  carte: NumeroCarte,
  maintenant?: number,
): Promise<AnalyseReglementaire> {
  if (!/^[\w-]+$/.test(carte)) throw new Error('Carte invalide')
  return ordonner(carte, () => analyserDonneesStables(carte, maintenant))
}

const ESSAIS = 4

/** A card read or the settings page may replace the inputs meanwhile: only a result that is still true is kept. */
async function analyserDonneesStables(carte: NumeroCarte, maintenant?: number): Promise<AnalyseReglementaire> {
  for (let essai = 1; essai <= ESSAIS; essai++) {
    const entrees = await lireEntrees(carte)
    const connue = maintenant === undefined && analyses.get(carte)
    if (connue && memesEntrees(connue, entrees)) return { ...structuredClone(connue), profil: entrees.profil }

    const analyse = analyser(carte, entrees, maintenant ?? Date.now())
    if (!memesEntrees(analyse, await lireEntrees(carte))) continue
    await enregistrer(analyse)
    if (!memesEntrees(analyse, await lireEntrees(carte))) continue
    if (maintenant === undefined) analyses.set(carte, structuredClone(analyse))
    return analyse
  }
  throw new Error('Les données changent pendant le calcul ; relancer l’analyse.')
}

type Empreintes = Pick<Entrees, 'empreinteActivites' | 'empreinteProfil'>

const memesEntrees = (a: Empreintes, b: Empreintes) =>
  a.empreinteActivites === b.empreinteActivites && a.empreinteProfil === b.empreinteProfil

function analyser(carte: NumeroCarte, entrees: Entrees, maintenant: number): AnalyseReglementaire {
  const { actes, profil, appliquerReglesFrancaises, empreinteActivites, empreinteProfil } = entrees
  const bilan = analyserInfractions(actes, profil, maintenant, appliquerReglesFrancaises)
  const limites = listerLimites(bilan, profil, appliquerReglesFrancaises)
  return {
    conducteur: carte,
    version: VERSION_ANALYSE,
    evalueLe: new Date(maintenant).toISOString(),
    empreinteActivites,
    empreinteProfil,
    profil,
    appliquerReglesFrancaises,
    limites,
    evenements: bilan.evenements.map((evenement) => ({ ...evenement, NumeroCarteConduite: carte })),
    compensations: bilan.compensations,
    suivi: bilan.suivi,
    etat: actes.length === 0 ? 'sans_donnees' : limites.length > 1 ? 'incomplete' : 'complete',
  }
}

async function enregistrer(analyse: AnalyseReglementaire): Promise<void> {
  const dossier = await obtenirCheminDossierConducteur(analyse.conducteur)
  await ecrireJson(joinPath(dossier, 'regulatory_analysis.json'), analyse, 'Analyse non enregistrée')
  const infractions = joinPath(dossier, 'infractions_calcul.json')
  await ecrireJson(infractions, analyse.evenements, 'Infractions non enregistrées')
}

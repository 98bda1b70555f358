import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { fuseauParDefaut, instant, JOUR, MINUTE } from '../../../shared/fuseaux'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { estObjet, obtenirCheminDossierConducteur } from '../../store/fichiers'
import { lireDernierFichier } from '../../store/historique'
import type { ParametresEnregistres } from '../../store/parametres'

/**
 * What the support needs to check a result: the event, the driver's regulatory settings, and the records around it
 * exactly as they are stored. The order of the members is the order in the file.
 */
export interface DossierSignalement {
  format: 'velmora-signalement-infraction-v1'
  versionApplication: string
  creeLeUtc: string
  carte: string
  source: string
  evenement: EvenementReglementaire
  profil: Partial<ParametresEnregistres>
  contexte: ContexteSignalement
  activites: { indexSourceCarte: number; activite: ActiviteCarte }[]
}

interface ContexteSignalement {
  debutUtc: string
  finUtc: string
  margeJours: number
  motif: string
  sourceActuelle: true
  avertissement: string
  horodatagesInvalidesDansSource: number
  activitesSansHorodatageFiableJointes: number
}

const AVERTISSEMENT =
  'Extrait de l’historique actuel, qui peut différer de celui utilisé lors du calcul initial. Une période sélectionnée ne garantit pas un historique complet. Les corrections manuelles d’affichage ne sont pas appliquées.'

/** Reads the driver's newest history. It raises in French: the support and the driver read the same sentence. */
export async function chargerSignalement(
  evenement: EvenementReglementaire,
  params: ParametresEnregistres,
  carte: NumeroCarte,
  version: string,
): Promise<DossierSignalement> {
  const fichier = await lireDernierFichier(await obtenirCheminDossierConducteur(carte), 'activites_traitees_')
  if (!fichier) throw new Error('Aucun fichier d’activités disponible')
  return creerSignalement(listerActivites(fichier.contenu), evenement, params, carte, fichier.nom, version)
}

function listerActivites(contenu: unknown): ActiviteCarte[] {
  if (!Array.isArray(contenu) && !estObjet(contenu)) throw new Error('Historique illisible')
  const activites: unknown[] = Array.isArray(contenu) ? contenu : Object.values(contenu).flat()
  if (!activites.every(estActivite)) throw new Error('Historique invalide')
  return activites
}

const estActivite = (activite: unknown): activite is ActiviteCarte =>
  estObjet(activite) && typeof activite.Type === 'number'

export function creerSignalement(
  activites: readonly ActiviteCarte[],
  evenement: EvenementReglementaire,
  params: ParametresEnregistres,
  carte: string,
  source: string,
  version: string,
): DossierSignalement {
  if (evenement.NumeroCarteConduite && evenement.NumeroCarteConduite !== carte) {
    throw new Error('Carte différente de celle de l’infraction')
  }
  const fuseau = params.fuseauHoraire || fuseauParDefaut()
  const fenetre = calculerFenetre(evenement, fuseau)
  const extrait = extraire(activites, carte, fenetre, fuseau)
  return {
    format: 'velmora-signalement-infraction-v1',
    versionApplication: version,
    creeLeUtc: new Date().toISOString(),
    carte,
    source,
    evenement,
    profil: {
      fuseauHoraire: fuseau,
      regimeTransport: params.regimeTransport,
      serviceVoyageurs: params.serviceVoyageurs,
      categorieMarchandises: params.categorieMarchandises,
      exemptRSE: params.exemptRSE,
      heureDebutNuit: params.heureDebutNuit,
      heureFinNuit: params.heureFinNuit,
      interpretationPause6h: params.interpretationPause6h,
    },
    contexte: {
      debutUtc: new Date(fenetre.debut).toISOString(),
      finUtc: new Date(fenetre.fin).toISOString(),
      margeJours: fenetre.marge,
      motif: fenetre.motif,
      sourceActuelle: true,
      avertissement: AVERTISSEMENT,
      horodatagesInvalidesDansSource: extrait.sansInstant,
      activitesSansHorodatageFiableJointes: extrait.sansInstantJointes,
    },
    activites: extrait.activites,
  }
}

/** How many days around an event decide whether it is right: by the number of its rule. */
const MARGES = [
  { marge: 3, codes: [1, 2, 3, 4, 7, 15, 16, 99], motif: 'Contrôle journalier et repos voisins' },
  { marge: 15, codes: [6, 17, 18, 25], motif: 'Semaines de conduite et repos aux frontières' },
]
const MARGE_LARGE = { marge: 35, motif: 'Attribution des repos, réductions et compensations' }

interface Fenetre {
  debut: number
  fin: number
  marge: number
  motif: string
}

function calculerFenetre(evenement: EvenementReglementaire, fuseau: string): Fenetre {
  const lireInstant = (texte: string) => instant({ DateTimeUTC: texte }, fuseau)
  const [debut, fin] = [lireInstant(evenement.DateHeureDebutUtc), lireInstant(evenement.DateHeureFinUtc)]
  if (!(debut <= fin)) throw new Error('Dates de l’infraction invalides')
  const { reposDebutUtc = '', echeanceUtc = '' } = evenement.CompensationRepos ?? {}
  const bornes = [debut, fin, lireInstant(reposDebutUtc), lireInstant(echeanceUtc)].filter(Number.isFinite)
  const { marge, motif } = MARGES.find(({ codes }) => codes.includes(evenement.CodeEvenement)) ?? MARGE_LARGE
  return { debut: Math.min(...bornes) - marge * JOUR, fin: Math.max(...bornes) + marge * JOUR, marge, motif }
}

function extraire(activites: readonly ActiviteCarte[], carte: string, { debut, fin }: Fenetre, fuseau: string) {
  const deLaCarte = activites.filter(({ NumeroCarteConduite }) => !NumeroCarteConduite || NumeroCarteConduite === carte)
  const jointes = new Set<number>()
  let [sansInstant, sansInstantJointes] = [0, 0]
  /** The last record that starts before the window, and the first one after it. */
  let avant = { index: -1, depart: -Infinity }
  let apres = { index: -1, depart: Infinity }

  for (const [index, activite] of deLaCarte.entries()) {
    const depart = instant(activite, fuseau)
    if (Number.isNaN(depart)) {
      sansInstant++
      if (!peutEtreDans(activite, debut, fin)) continue
      sansInstantJointes++
      jointes.add(index)
    } else {
      if (depart <= fin && depart + dureeMs(activite) >= debut) jointes.add(index)
      if (depart < debut && depart >= avant.depart) avant = { index, depart }
      if (depart > fin && depart < apres.depart) apres = { index, depart }
    }
  }
  if (jointes.size === 0) throw new Error('Aucune activité disponible pour cette période')
  for (const { index } of [avant, apres]) if (index >= 0) jointes.add(index)
  return {
    sansInstant,
    sansInstantJointes,
    activites: [...jointes]
      .sort((a, b) => a - b)
      .map((indexSourceCarte) => ({ indexSourceCarte, activite: deLaCarte[indexSourceCarte]! })),
  }
}

function dureeMs({ DureeMinutes: minutes }: ActiviteCarte): number {
  return typeof minutes === 'number' && Number.isFinite(minutes) && minutes >= 0 ? minutes * MINUTE : 0
}

/** Of a record without a reliable start only the day is known, if that. */
function peutEtreDans({ DateTimeLocal, Date: jour }: ActiviteCarte, debut: number, fin: number): boolean {
  const minuit = Date.parse(`${String(DateTimeLocal || jour).slice(0, 10)}T00:00:00Z`)
  return Number.isNaN(minuit) || (minuit >= debut - JOUR && minuit <= fin + JOUR)
}

import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { estObjet } from '../../store/fichiers'
import { estJourCivil } from '../../store/jourCivil'
import { chargerActivitesDepuisJson } from '../../store/lectureHistorique'

/** What of a record leaves the computer, in this order: no card number, no vehicle, no place. */
const CHAMPS = [
  'Date',
  'DateUTC',
  'DateTimeLocal',
  'DateTimeUTC',
  'Heure',
  'HeureFin',
  'MinutesDepuisMinuit',
  'Type',
  'Activite',
  'DureeMinutes',
  'DistanceJournee',
  'StatutCarte',
  'IsOverride',
  'Conducteur',
] as const

export type LigneCampagne = Partial<Pick<ActiviteCarte, (typeof CHAMPS)[number]>> & Pick<ActiviteCarte, 'Date' | 'Type'>

const FORMAT = 'velmora-card-activities-v1'
const maxBytes = 2 * 1024 * 1024

/** The driver's records as a campaign gets them. A damaged history raises. */
export async function loadCampaignActivities(carte: NumeroCarte): Promise<LigneCampagne[]> {
  const activites = await chargerActivitesDepuisJson(carte, { strict: true })
  return activites
    .filter(({ NumeroCarteConduite }) => !NumeroCarteConduite || NumeroCarteConduite === carte)
    .map(reduire)
    .filter(estLigne)
}

function reduire(activite: ActiviteCarte): Partial<LigneCampagne> {
  const { DateTimeLocal, DateTimeUTC, IsOverride, Conducteur } = activite
  const retenus: Partial<ActiviteCarte> = {
    ...activite,
    Date: DateTimeLocal?.slice(0, 10) || activite.Date || DateTimeUTC?.slice(0, 10),
    IsOverride: typeof IsOverride === 'boolean' ? IsOverride : undefined,
    Conducteur: ['Conducteur principal', 'Co-conducteur'].includes(Conducteur) ? Conducteur : undefined,
  }
  return Object.fromEntries(CHAMPS.map((champ) => [champ, retenus[champ]]).filter(([, valeur]) => valeur != null))
}

const estLigne = (ligne: unknown): ligne is LigneCampagne =>
  estObjet(ligne) &&
  estJourCivil(ligne.Date) &&
  !ligne.Date.startsWith('0000') &&
  typeof ligne.Type === 'number' &&
  (ligne.Type | 0) === ligne.Type

export interface Periode {
  /** First and last day, YYYY-MM-DD. */
  du: string
  au: string
}

export interface FichierCampagne {
  count: number
  /** Null without activities, or with more than may be sent. */
  content: string | null
}

export function prepareCampaignActivities(lignes: readonly LigneCampagne[], { du, au }: Periode): FichierCampagne {
  const valide = estJourCivil(du) && estJourCivil(au) && du <= au
  const activities = valide ? lignes.filter((ligne) => du <= ligne.Date && ligne.Date <= au) : []
  if (activities.length === 0) return { count: 0, content: null }
  const content = JSON.stringify({ format: FORMAT, activities })
  return { count: activities.length, content: mesurer(content) <= maxBytes ? content : null }
}

/** The last days that fit into a file; all of a short history. */
export function dernieresActivites(lignes: readonly LigneCampagne[]): Periode | null {
  const parJour = new Map<string, LigneCampagne[]>()
  for (const ligne of lignes) {
    const duJour = parJour.get(ligne.Date)
    if (duJour) duJour.push(ligne)
    else parJour.set(ligne.Date, [ligne])
  }
  const jours = [...parJour.keys()].sort()
  const au = jours.at(-1)
  if (!au) return null
  let du = au
  let octets = mesurer(JSON.stringify({ format: FORMAT, activities: [] }))
  for (const jour of jours.reverse()) {
    // Between its brackets a list is as long as its part of the whole; one bracket stands for the comma.
    octets += mesurer(JSON.stringify(parJour.get(jour))) - 1
    if (octets - 1 > maxBytes) break
    du = jour
  }
  return { du, au }
}

const encodeur = new TextEncoder()
const mesurer = (texte: string) => encodeur.encode(texte).length

/** Null when the file may be sent. */
export function validateCampaignActivityContent(content: unknown): 'invalid' | 'tooLarge' | null {
  if (typeof content !== 'string' || content === '') return 'invalid'
  if (content.length > maxBytes || mesurer(content) > maxBytes) return 'tooLarge'
  try {
    const fichier: unknown = JSON.parse(content)
    const activities = estObjet(fichier) && fichier.format === FORMAT ? fichier.activities : null
    return Array.isArray(activities) && activities.length > 0 && activities.every(estLigne) ? null : 'invalid'
  } catch {
    return 'invalid'
  }
}

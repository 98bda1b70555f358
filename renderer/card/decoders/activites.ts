import { heuresMinutes } from '../../../shared/deuxChiffres'
import { fuseauParDefaut, MINUTE, utcAffiche } from '../../../shared/fuseaux'
import type { ActiviteParsee } from '../../store/conversionActivites'
import { instantVraisemblable } from './instants'
import { lireEntier } from './octets'

/**
 * EF_Driver_Activity_Data: two pointers, then a ring of daily records, the oldest of which give way to new ones.
 *
 * Returns every activity change, days in order. `respecterPointeurFin` stops at the newest record.
 */
export function parserActivites(
  donnees: Uint8Array,
  fuseau = fuseauParDefaut(),
  respecterPointeurFin = false,
): ActiviteParsee[] {
  if (donnees.length < 4) {
    console.warn("Données d'activités insuffisantes (minimum 4 bytes pour les pointeurs)")
    return []
  }
  const [plusAncien, plusRecent] = [lireEntier(donnees, 0, 2), lireEntier(donnees, 2, 2)]
  const tampon = donnees.subarray(4)
  const taille = tampon.length
  if (taille === 0 || (respecterPointeurFin && Math.max(plusAncien, plusRecent) >= taille)) return []

  const debut = plusAncien % taille
  const dernierDebut = respecterPointeurFin ? (plusRecent - debut + taille) % taille : taille
  const signatures = new Set<string>()
  return extraireEnregistrementsLineaires(lineariserBufferCyclique(tampon, debut), dernierDebut)
    .sort((a, b) => a.timestamp - b.timestamp)
    .flatMap((journee) => parserEnregistrementQuotidien(journee, signatures, fuseau))
}

/** The ring, cut open at an index: records that wrap become whole. */
function lineariserBufferCyclique(tampon: Uint8Array, debut: number): Uint8Array {
  const lineaire = new Uint8Array(tampon.length)
  lineaire.set(tampon.subarray(debut))
  lineaire.set(tampon.subarray(0, debut), tampon.length - debut)
  return lineaire
}

interface EnregistrementQuotidien {
  /** Midnight UTC of the day, in seconds. */
  timestamp: number
  data: Uint8Array
}

const EN_TETE = 12
const JOUR = 86_400
const REJETS_CONSECUTIFS_MAX = 8

function extraireEnregistrementsLineaires(tampon: Uint8Array, dernierDebut: number): EnregistrementQuotidien[] {
  const journees: EnregistrementQuotidien[] = []
  let [rejets, consecutifs] = [0, 0]
  for (let position = 0; position <= dernierDebut && consecutifs < REJETS_CONSECUTIFS_MAX; ) {
    const longueur = lireEntier(tampon, position + 2, 2)
    const fin = position + longueur
    if (longueur < EN_TETE || longueur % 2 === 1 || fin > tampon.length) break
    const timestamp = lireEntier(tampon, position + 4, 4)
    if (horodatageEnregistrementValide(timestamp)) {
      journees.push({ timestamp, data: tampon.subarray(position, fin) })
      consecutifs = 0
    } else {
      rejets++
      consecutifs++
    }
    position = fin
  }
  if (rejets > 0) {
    console.warn(
      `[extraireEnregistrementsLineaires] ${rejets} enregistrement(s) rejeté(s) : horodatage hors plage ou non aligné sur minuit UTC`,
    )
  }
  return journees
}

const horodatageEnregistrementValide = (timestamp: number) => timestamp % JOUR === 0 && instantVraisemblable(timestamp)

/** A day may stand in the ring twice: the second time it says nothing new. */
function parserEnregistrementQuotidien(
  { timestamp, data }: EnregistrementQuotidien,
  signatures: Set<string>,
  fuseau: string,
): ActiviteParsee[] {
  const distanceJournee = lireEntier(data, 10, 2)
  const signature = `${timestamp}_${lireEntier(data, 8, 2)}_${distanceJournee}`
  if (signatures.has(signature)) return []
  signatures.add(signature)

  const date = new Date(timestamp * 1000).toISOString().slice(0, 10)
  const activites: ActiviteParsee[] = []
  for (let i = EN_TETE; i < data.length; i += 2) {
    const mot = lireEntier(data, i, 2)
    if (mot === 0xffff) break // nothing more was recorded that day
    const { minutes, ...changement } = lireChangement(mot)
    activites.push({
      date,
      dateTimeUTC: utcAffiche(timestamp * 1000 + minutes * MINUTE, fuseau),
      ...changement,
      heure: heuresMinutes(minutes),
      minutesDepuisMinuit: minutes,
      distanceJournee,
    })
  }
  return activites
}

const ACTIVITES = ['Pause', 'Disponibilité', 'Travail', 'Conduite'] as const

/** What one activity change says in its 16 bits. */
export function lireChangement(mot: number) {
  const type = ((mot >> 11) & 0b11) as 0 | 1 | 2 | 3
  const carteRetiree = (mot & 0x2000) !== 0
  // With the card in the vehicle this bit tells a crew, without it an entry by hand.
  const second = (mot & 0x4000) !== 0
  const origine = !carteRetiree || type === 0 ? '' : second ? 'Saisie manuelle : ' : 'Hors carte : '
  const precision = carteRetiree
    ? second
      ? 'Saisie manuelle'
      : 'Période non renseignée'
    : second
      ? 'Équipage'
      : 'Conducteur seul'
  return {
    activite: origine + ACTIVITES[type],
    type,
    conducteur: mot & 0x8000 ? 'Co-conducteur' : 'Conducteur principal',
    statutCarte: `Carte ${carteRetiree ? 'retirée' : 'insérée'} (${precision})`,
    minutes: mot & 0x7ff,
  }
}

import type { ActiviteCarte } from './activiteCarte'
import { decalageEcrit, decalageMinutes, HEURE, instant, MINUTE } from './fuseaux'
import { NON_RENSEIGNE, STATUT_DU_DECODEUR } from './renseignements'

/**
 * The start of records whose two stamps, UTC and local, disagree.
 *
 * Some older histories hold such records. A start is moved only on the proof of the records around it.
 */

export type MotifReparation =
  'marqueur_minuit' | 'decalage_un_jour' | 'borne_suivante' | 'changement_heure' | 'lecture_conservee'

export interface CorrectionHorodatage {
  /** Position of the record in the list given. */
  index: number
  avant: string
  apres: string
  motif: MotifReparation
}

/** Whether both stamps of a record tell the same start; `debut` is the instant of its UTC stamp. */
export function estCoherente(activite: ActiviteCarte, debut: number, fuseau: string): boolean {
  const { DateTimeUTC, DateTimeLocal } = activite
  if (!DateTimeLocal || !/ UTC$/.test(DateTimeUTC)) return horodatageCoherent(activite, debut, fuseau)
  // Without an offset the stamp doesn't tell in which zone the local time was written. Drivers move and zones are
  // changed, so every offset that exists somewhere will do.
  const decalage = horlogeLocale(activite) - debut
  return decalage % (15 * MINUTE) === 0 && decalage >= -12 * HEURE && decalage <= 14 * HEURE
}

function horodatageCoherent(
  activite: Pick<ActiviteCarte, 'DateTimeUTC' | 'DateTimeLocal'>,
  debut: number,
  fuseau: string,
): boolean {
  const { DateTimeUTC, DateTimeLocal } = activite
  if (!DateTimeLocal || !DateTimeUTC) return true
  const decalage = decalageEcrit(DateTimeUTC) ?? decalageMinutes(debut, fuseau)
  // The local stamp has no fractions of a second.
  const ecart = debut + decalage * MINUTE - horlogeLocale(activite)
  return ecart >= 0 && ecart < 1000
}

/** The local stamp of a record, read as if it were UTC. Comparing numbers takes half the time of comparing texts. */
const horlogeLocale = ({ DateTimeLocal = '' }: Pick<ActiviteCarte, 'DateTimeLocal'>): number =>
  Date.parse(`${DateTimeLocal.slice(0, 19).replace(' ', 'T')}Z`)

/** A record with what its two stamps say. */
interface Situation {
  index: number
  activite: ActiviteCarte
  coherente: boolean
  instantUtc: number
  /** From the local stamp when the record is incoherent. */
  debut: number
  fin: number
}

/**
 * Moves runs of incoherent records to their local start where they then join their neighbours without a gap.
 *
 * Answers the records in the order given; only those that moved are new objects.
 */
export function reconstruireChronologieRepos(
  activites: readonly ActiviteCarte[],
  fuseau: string,
): { activites: ActiviteCarte[]; corrections: CorrectionHorodatage[] } {
  const parCarte = new Map<string, Situation[]>()
  for (const [index, activite] of activites.entries()) {
    const situation = situer(activite, index, fuseau)
    const carte = activite.NumeroCarteConduite || ''
    const situations = parCarte.get(carte)
    if (situations) situations.push(situation)
    else parCarte.set(carte, [situation])
  }

  const corrections: CorrectionHorodatage[] = []
  for (const situations of parCarte.values()) {
    if (situations.every(({ coherente }) => coherente)) continue
    for (const exemplaires of trouverEntreesEnchainees(regrouperDoublons(situations))) {
      const { debut } = exemplaires[0]
      const apres = new Date(debut).toISOString()
      for (const { index, activite } of exemplaires) {
        const motif = estMinuitLocal(activite) ? 'marqueur_minuit' : 'decalage_un_jour'
        corrections.push({ index, avant: activite.DateTimeUTC, apres, motif })
      }
    }
  }

  const reconstruites = [...activites]
  for (const { index, apres } of corrections) {
    reconstruites[index] = { ...(activites[index] as ActiviteCarte), DateTimeUTC: apres }
  }
  return { activites: reconstruites, corrections }
}

function situer(activite: ActiviteCarte, index: number, fuseau: string): Situation {
  const instantUtc = instant(activite, fuseau)
  const coherente = estCoherente(activite, instantUtc, fuseau)
  const debut = coherente ? instantUtc : instant({ DateTimeLocal: activite.DateTimeLocal }, fuseau)
  return { index, activite, coherente, instantUtc, debut, fin: debut + (activite.DureeMinutes ?? NaN) * MINUTE }
}

/** The same record stored several times: all of them share one fate. */
type Exemplaires = [Situation, ...Situation[]]

/** In order of start, records without one last. */
function regrouperDoublons(situations: readonly Situation[]): Exemplaires[] {
  const rang = ({ debut }: Situation) => (Number.isNaN(debut) ? Number.POSITIVE_INFINITY : debut)
  const texte = ({ activite }: Situation) => JSON.stringify(activite)
  const tries = [...situations].sort((a, b) => {
    if (rang(a) !== rang(b)) return rang(a) - rang(b)
    const [texteA, texteB] = [texte(a), texte(b)]
    return texteA < texteB ? -1 : texteA > texteB ? 1 : 0
  })
  const entrees: Exemplaires[] = []
  for (const situation of tries) {
    const derniere = entrees.at(-1)
    if (derniere && rang(derniere[0]) === rang(situation) && texte(derniere[0]) === texte(situation)) {
      derniere.push(situation)
    } else {
      entrees.push([situation])
    }
  }
  return entrees
}

/** The incoherent entries that fill, without a gap, the time between two coherent neighbours. */
function trouverEntreesEnchainees(entrees: readonly Exemplaires[]): Exemplaires[] {
  const enchainees: Exemplaires[] = []
  let position = 1
  while (position < entrees.length) {
    const debutSerie = position
    while (entrees[position]?.[0].coherente === false) position++
    const serie = entrees.slice(debutSerie, position)
    const avant = entrees[debutSerie - 1]?.[0]
    const apres = entrees[position]?.[0]
    if (serie.length > 0 && estReperable(avant) && estReperable(apres) && estEnchainee(serie, avant, apres)) {
      enchainees.push(...serie)
    }
    position++
  }
  return enchainees
}

function estReperable(voisine: Situation | undefined): voisine is Situation {
  if (!voisine?.coherente || Number.isNaN(voisine.debut)) return false
  return Boolean(voisine.activite.DateTimeUTC && voisine.activite.DateTimeLocal)
}

function estEnchainee(serie: readonly Exemplaires[], avant: Situation, apres: Situation): boolean {
  let precedente = avant
  for (const [entree] of serie) {
    if (!prolonge(entree, precedente)) return false
    precedente = entree
  }
  return precedente.fin === apres.debut
}

function prolonge(entree: Situation, precedente: Situation): boolean {
  const { activite, debut, fin } = entree
  return (
    estAdmissible(entree) &&
    debut === precedente.fin &&
    fin > debut &&
    [0, 1, 2, 3].includes(activite.Type) &&
    !NON_RENSEIGNE.test(activite.StatutCarte) &&
    (!estMinuitLocal(activite) || estMinuitDecale(entree, precedente) || repete(entree, precedente))
  )
}

/** Only two faults are known: a midnight stamped up to a day off, and a whole day too early or too late. */
function estAdmissible({ activite, instantUtc, debut }: Situation): boolean {
  const ecart = Math.abs(instantUtc - debut)
  return (
    heuresLocalesConcordent(activite) && (ecart === 24 * HEURE || (estMinuitLocal(activite) && ecart <= 26 * HEURE))
  )
}

const estMinuitLocal = ({ DateTimeLocal }: ActiviteCarte) => DateTimeLocal?.slice(11) === '00:00:00'

/** Whether `Heure` and `MinutesDepuisMinuit` repeat the local stamp. */
export function heuresLocalesConcordent({ DateTimeLocal = '', Heure, MinutesDepuisMinuit }: ActiviteCarte): boolean {
  const heure = DateTimeLocal.slice(11, 16)
  return Heure === heure && MinutesDepuisMinuit === Number(heure.slice(0, 2)) * 60 + Number(heure.slice(3))
}

export const statutConnu = ({ StatutCarte }: ActiviteCarte) => STATUT_DU_DECODEUR.test(StatutCarte)

function estMinuitDecale(
  { activite, instantUtc, debut }: Situation,
  { activite: avant, debut: debutAvant }: Situation,
) {
  if (activite.Conducteur !== avant.Conducteur || !statutConnu(activite) || !statutConnu(avant)) return false
  const { DateTimeUTC: utc, DateTimeLocal: local = '' } = activite
  const minuitUtcDuMemeJour = utc.slice(0, 10) === local.slice(0, 10) && utc.slice(11, 19) === '00:00:00'
  const reposSansCarte = activite.Type === 0 && avant.Type === 0 && activite.StatutCarte.startsWith('Carte retirée')
  return (
    minuitUtcDuMemeJour ||
    (reposSansCarte && debutAvant <= instantUtc && instantUtc < debut) ||
    Math.abs(debut - instantUtc) === 24 * HEURE
  )
}

function repete({ activite, instantUtc }: Situation, { activite: avant, instantUtc: instantAvant }: Situation) {
  return (
    activite.Type === avant.Type &&
    activite.StatutCarte === avant.StatutCarte &&
    activite.Conducteur === avant.Conducteur &&
    instantUtc === instantAvant
  )
}

/*
 * Decides what becomes of records that tell of an unknown period with the card out. For each card,
 * records are grouped by start and linked into chains without a gap; a chain that a known activity
 * closes becomes rest and is returned as a period. Unknown records outside such chains, and those
 * with an ambiguous status, get type 4. Changes are made on copies, and the remaining records keep
 * their order.
 */
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { JOUR, MINUTE } from '../../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte, statutAmbigu } from '../../../shared/periodeInconnue'
import { type ActiviteSituee, regrouperParCarte } from './activitesSituees'
import { comparerTextes } from './evenement'

/**
 * One closed chain, which may join several records; `fin` is the start of the activity that closes
 * it.
 */
export interface PeriodeNonRenseignee {
  carte: string
  debut: number
  fin: number
}

/**
 * Finds what nobody filled in while the card was out.
 *
 * A period that ends with the next known activity counts as rest, and is told; any other stays undetermined.
 */
export function preparerPeriodesInconnues(activites: readonly ActiviteSituee[]): {
  activites: ActiviteSituee[]
  periodes: PeriodeNonRenseignee[]
} {
  const periodes: PeriodeNonRenseignee[] = []
  // Both sets work by object identity, so the steps between must pass on the same records and not
  // copies.
  const retirees = new Set<ActiviteSituee>()
  const assimilees = new Set<ActiviteSituee>()
  for (const [carte, siennes] of regrouperParCarte(activites)) {
    if (!siennes.some(({ activite }) => estPeriodeInconnueHorsCarte(activite))) continue
    const instants = regrouperParInstant(siennes)
    // A record with an unreadable start is in no instant, yet might lie anywhere on the card.
    // Records without a length therefore can't be taken to last until the next one.
    const toutesLisibles = siennes.every(({ debut }) => !Number.isNaN(debut))
    for (const { reperes } of instants) for (const repere of reperes) retirees.add(repere)
    for (const { debut, fin, situees } of trouverPeriodesFermees(instants, toutesLisibles)) {
      periodes.push({ carte, debut, fin })
      for (const situee of situees) assimilees.add(situee)
    }
  }
  // Assimilated records are looked up first, since determiner would give them type 4.
  return {
    activites: activites
      .filter((situee) => !retirees.has(situee))
      .map((situee) => (assimilees.has(situee) ? remplacer(situee, REPOS_ASSIMILE) : determiner(situee))),
    periodes: periodes.sort((a, b) => a.debut - b.debut || comparerTextes(a.carte, b.carte)),
  }
}

const REPOS_ASSIMILE = { Type: 0, Activite: 'Pause', StatutCarte: 'Carte retirée (repos assimilé)' } as const

function remplacer(situee: ActiviteSituee, champs: Partial<ActiviteCarte>): ActiviteSituee {
  return { ...situee, activite: { ...situee.activite, ...champs } }
}

function determiner(situee: ActiviteSituee): ActiviteSituee {
  const { activite } = situee
  return estPeriodeInconnueHorsCarte(activite) || statutAmbigu(activite) ? remplacer(situee, { Type: 4 }) : situee
}

/** The records of one instant. */
interface Instant {
  debut: number
  retenues: readonly [ActiviteSituee, ...ActiviteSituee[]]
  dureesValides: boolean
  /** Records without a length beside one that has it: they only mark the instant. */
  reperes: readonly ActiviteSituee[]
}

function regrouperParInstant(activites: readonly ActiviteSituee[]): Instant[] {
  // NaN starts are dropped here, as they can be neither sorted nor grouped by equality.
  const triees = activites.filter(({ debut }) => !Number.isNaN(debut)).sort((a, b) => a.debut - b.debut)
  const instants: Instant[] = []
  for (let i = 0; i < triees.length; ) {
    const premiere = triees[i] as ActiviteSituee
    let fin = i + 1
    while (triees[fin]?.debut === premiere.debut) fin++
    instants.push(lireInstant([premiere, ...triees.slice(i + 1, fin)]))
    i = fin
  }
  return instants
}

function lireInstant(presentes: readonly [ActiviteSituee, ...ActiviteSituee[]]): Instant {
  const { debut } = presentes[0]
  // A missing length counts as zero and is valid; a negative one spoils the whole instant.
  const dureesValides = presentes.every(({ activite }) => (activite.DureeMinutes ?? 0) >= 0)
  const [premiere, ...autres] = presentes.filter(({ activite }) => (activite.DureeMinutes ?? 0) > 0)
  if (!premiere || !dureesValides) return { debut, retenues: presentes, dureesValides, reperes: [] }
  // With lengths of 0, 30 and none at one start, the record of 30 minutes is kept and the other
  // two become markers.
  return {
    debut,
    retenues: [premiere, ...autres],
    dureesValides,
    reperes: presentes.filter((a) => !a.activite.DureeMinutes),
  }
}

/** Undetermined records that touch, from `debut` on. */
interface Chaine {
  debut: number
  situees: readonly ActiviteSituee[]
}

/**
 * Unknown records of 30 minutes at 10:00 and 90 minutes at 10:30, followed by work at 12:00, give
 * one period from 10:00 to 12:00. An overlap, a conflict or a gap ends the chain without a period.
 */
function trouverPeriodesFermees(instants: readonly Instant[], toutesLisibles: boolean): (Chaine & { fin: number })[] {
  const fermees: (Chaine & { fin: number })[] = []
  let chaine: Chaine | undefined
  // The latest end among all earlier instants, not just the previous one, so a long record that
  // still runs is noticed.
  let finConnue = Number.NEGATIVE_INFINITY
  for (const [i, present] of instants.entries()) {
    const { debut, retenues } = present
    const { activite } = retenues[0]
    const ouverte: Chaine | undefined = chaine
    const inconnue = estPeriodeInconnueHorsCarte(activite)
    // Cleared at each instant: only an unknown record that reaches the next instant sets it again.
    chaine = undefined
    if ((ouverte || inconnue) && debut >= finConnue && estSansConflit(present)) {
      if (inconnue) {
        if (rejoint(present, instants[i + 1]?.debut, toutesLisibles)) chaine = prolonger(ouverte, present)
      } else if (ouverte && estDeterminee(activite) && debut - ouverte.debut >= MINUTE) {
        fermees.push({ ...ouverte, fin: debut })
      }
    }
    for (const retenue of retenues) {
      finConnue = Math.max(finConnue, debut + (retenue.activite.DureeMinutes ?? 0) * MINUTE)
    }
  }
  return fermees
}

const estDeterminee = (activite: ActiviteCarte) => [0, 1, 2, 3].includes(activite.Type) && !statutAmbigu(activite)

const prolonger = (chaine: Chaine | undefined, { debut, retenues }: Instant): Chaine =>
  chaine ? { ...chaine, situees: [...chaine.situees, ...retenues] } : { debut, situees: retenues }

/** Whether everything told for the instant agrees. */
function estSansConflit({ retenues, dureesValides }: Instant): boolean {
  // The first record stands for the whole instant elsewhere, which holds only if the others match
  // it in all four fields.
  const { Type, StatutCarte, Activite, DureeMinutes } = retenues[0].activite
  return (
    dureesValides &&
    retenues.every(
      ({ activite, coherente }) =>
        coherente &&
        activite.Type === Type &&
        activite.StatutCarte === StatutCarte &&
        activite.Activite === Activite &&
        activite.DureeMinutes === DureeMinutes,
    )
  )
}

/** Whether the record lasts until the next instant; one without a length lasts no longer than its UTC day. */
function rejoint({ debut, retenues }: Instant, suivant: number | undefined, toutesLisibles: boolean): boolean {
  if (suivant === undefined) return false
  const duree = retenues[0].activite.DureeMinutes ?? null
  // A stated length must end exactly at the next start. Zero never does, because two instants
  // can't share a start.
  if (duree !== null) return debut + duree * MINUTE === suivant
  // Midnight itself still counts: from 22:00 UTC, a next record at 00:00 is reached, one at 00:30
  // is not.
  return toutesLisibles && suivant <= (Math.floor(debut / JOUR) + 1) * JOUR
}

import type { ActiviteCarte, TypeActivite } from '../../../shared/activiteCarte'
import { NON_RENSEIGNE } from '../../../shared/renseignements'
import type { ActiviteDatee } from './activitesSituees'
import type { Segment } from './durees'

/** `fin` equals `debut` for the activity that was still going on at the end of the history. */
export interface BlocActivite extends Segment {
  type: TypeActivite
  equipage: boolean
  ferry: boolean
}

/** Blocks without a gap between them; of them, only the last can have no length. */
export type Composant = readonly BlocActivite[]

/** A stretch of the history that no rest can be judged on. */
export interface Diagnostic {
  motif:
    | 'datesInvalides'
    | 'horodatagesIncoherents'
    | 'dureesInvalides'
    | 'chevauchements'
    | 'ruptures'
    | 'equipagesMixtes'
    | 'ferryTrain'
  /** NaN when the start of the record can't be read. */
  debut: number
  fin: number
  carte: string
}

export const estRepos = ({ type }: BlocActivite) => type === 0
export const estTravail = ({ type }: BlocActivite) => type === 2 || type === 3

const FERRY_OU_TRAIN = /ferry|train|bateau/i

export const estFerryOuTrain = ({ Activite, StatutCarte }: ActiviteCarte) =>
  FERRY_OU_TRAIN.test(Activite) || FERRY_OU_TRAIN.test(StatutCarte)

/** The records of one card, in order, as blocks: cut wherever the data are broken, and each break told. */
export function construireBlocsRepos(
  activites: readonly ActiviteDatee[],
  carte: string,
): { composants: Composant[]; diagnostics: Diagnostic[] } {
  const diagnostics: Diagnostic[] = []
  const signaler = (motif: Diagnostic['motif'], debut: number, fin: number) =>
    diagnostics.push({ motif, debut, fin, carte })

  const blocs: BlocActivite[] = []
  for (const datee of activites) {
    const { activite, debut, coherente } = datee
    const mesuree = !Number.isNaN(datee.fin)
    const enCours = datee === activites.at(-1) && coherente && (activite.DureeMinutes ?? null) === null
    const fin = mesuree ? datee.fin : debut
    if (!mesuree && !enCours) signaler('dureesInvalides', debut, debut)
    if (!coherente) signaler('horodatagesIncoherents', debut, fin)
    const type = (mesuree || enCours) && coherente ? determinerType(activite) : 4

    const precedent = blocs.at(-1)
    if (precedent && precedent.fin > debut) {
      signaler('chevauchements', debut, Math.min(precedent.fin, fin))
      precedent.fin = Math.max(precedent.fin, fin)
      precedent.type = 4
    } else if (!mesuree && enCours && type === 4) {
      // Nothing is known since the card was taken out: the history ends here.
      if (precedent && precedent.fin !== debut) signaler('ruptures', precedent.fin, debut)
    } else if (precedent?.type === 0 && type === 0 && precedent.fin === debut) {
      precedent.fin = fin
      precedent.ferry ||= estFerryOuTrain(activite)
    } else {
      const equipage = /[ée]quipage/i.test(activite.StatutCarte)
      blocs.push({ debut, fin, type, equipage, ferry: estFerryOuTrain(activite) })
    }
  }
  return { composants: relierBlocs(blocs, signaler), diagnostics }
}

function determinerType({ Type, StatutCarte }: ActiviteCarte): TypeActivite {
  return [0, 1, 2, 3].includes(Type) && !NON_RENSEIGNE.test(StatutCarte) ? Type : 4
}

function relierBlocs(
  blocs: readonly BlocActivite[],
  signaler: (motif: 'ruptures', debut: number, fin: number) => void,
): Composant[] {
  const composants: BlocActivite[][] = []
  let composant: BlocActivite[] | null = null
  for (const bloc of blocs) {
    const indetermine = bloc.type === 4
    const finPrecedente = composant?.at(-1)?.fin ?? bloc.debut
    if (indetermine || finPrecedente !== bloc.debut) {
      signaler('ruptures', Math.min(finPrecedente, bloc.debut), indetermine ? bloc.fin : bloc.debut)
      composant = null
    }
    if (indetermine) continue
    if (!composant) {
      composant = []
      composants.push(composant)
    }
    composant.push(bloc)
  }
  return composants
}

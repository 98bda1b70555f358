/*
 * Checks one work period against the break rules. mesurerTravail walks through the blocks once and
 * returns the stretches of work without a valid break together with the totals;
 * analyserTempsTravailEtPauses turns these into events. There is one event for each stretch over
 * six hours, and at most one for the total of breaks.
 */
import { HEURE, MINUTE } from '../../../shared/fuseaux'
import type { ParametresEnregistres } from '../../store/parametres'
import { estTravail } from './blocs'
import { dureeDe, enHeures, type Segment } from './durees'
import { creerEvenement, type EvenementReglementaire } from './evenement'
import { lireGroupePauseEquipage } from './pauses'
import type { PeriodeTravail } from './periodesTravail'

const SIX_HEURES = 6 * HEURE
const NEUF_HEURES = 9 * HEURE
const PAUSE_SIX_HEURES = 30 * MINUTE
const PAUSE_NEUF_HEURES = 45 * MINUTE

export type InterpretationPause = NonNullable<ParametresEnregistres['interpretationPause6h']>

/** Breaks from work: after 6 hours at the latest, 30 minutes for more than 6 hours and 45 for more than 9. */
export function analyserTempsTravailEtPauses(
  periode: PeriodeTravail,
  interpretation: InterpretationPause,
  fuseau: string,
): EvenementReglementaire[] {
  const { series, travail, pauses, pausesConfirmees, pausesAvantSixHeures } = mesurerTravail(periode)
  const evenements = series
    .filter(({ duree }) => duree > SIX_HEURES)
    .map(({ debut, fin, duree }) => {
      const { heures, minutes } = enHeures(duree)
      const texte = `Durée: ${heures}h${minutes}min`
      return creerEvenement({
        titre: 'Dépassement de 6h de travail consécutif sans pause valide',
        debut,
        fin,
        fuseau,
        texte,
      })
    })

  // The setting changes the 30-minute test only; the 45-minute test counts breaks wherever they
  // lie.
  const pausesDues = interpretation === 'avant6h' ? pausesAvantSixHeures : pauses
  // The nine-hour case goes first, as more than nine hours is also more than six. Under 'avant6h',
  // ten hours of work with 50 minutes of breaks, 20 of them counted before six hours, pass the
  // first test and fail the second.
  const titre =
    travail > NEUF_HEURES && pauses < PAUSE_NEUF_HEURES
      ? 'repos 45 min. pour 9 h de travail'
      : travail > SIX_HEURES && pausesDues < PAUSE_SIX_HEURES
        ? 'repos 30 min. pour 6 h de travail'
        : null
  if (titre) {
    // The text gives confirmed rest only, while the tests also count a crew's availability, so the
    // figure shown can be lower than the one compared.
    const texte = `Temps travail: ${travail / MINUTE} min, Pause: ${pausesConfirmees / MINUTE} min`
    evenements.push(creerEvenement({ titre, debut: periode.debut, fin: periode.fin, fuseau, texte }))
  }
  return evenements
}

/** Work without a valid break; shorter rests in it count as work. */
interface SerieTravail extends Segment {
  /**
   * Can be less than `fin - debut`, because availability inside the stretch isn't added.
   */
  duree: number
}

function mesurerTravail({ blocs }: PeriodeTravail) {
  const series: SerieTravail[] = []
  let serie: SerieTravail | null = null
  let reposCourts = 0
  let travail = 0
  let pauses = 0
  let pausesConfirmees = 0
  let pausesAvantSixHeures = 0
  for (let i = 0; i < blocs.length; i++) {
    const bloc = blocs[i] as PeriodeTravail['blocs'][number]
    const groupe = lireGroupePauseEquipage(blocs, i)
    if (groupe) {
      // Jumps to the last block of the run, so that none of its blocks is read again as the start
      // of another.
      i = groupe.dernierIndex
      pauses += groupe.maximumPause
      pausesConfirmees += groupe.reposConfirmes
      reposCourts += groupe.duree - groupe.disponibilite
      // A run too short for a break leaves the stretch open, and its rest is added once work
      // follows: 3 hours, 10 minutes of rest and 3 hours make 6h10, though `travail` stays at 6
      // hours.
      if (groupe.maximumPause > 0) serie = null
    } else if (estTravail(bloc)) {
      if (!serie) {
        serie = { debut: bloc.debut, fin: bloc.fin, duree: 0 }
        series.push(serie)
        reposCourts = 0
      }
      serie.fin = bloc.fin
      serie.duree += reposCourts + dureeDe(bloc)
      reposCourts = 0
      // Must come before this block is added: a break counts if the work after it starts with at
      // most six hours done. After 4 hours, a 30-minute break, 3 hours and a 15-minute break, the
      // value stays at 30.
      if (travail <= SIX_HEURES) pausesAvantSixHeures = pauses
      travail += dureeDe(bloc)
    }
  }
  return { series, travail, pauses, pausesConfirmees, pausesAvantSixHeures }
}

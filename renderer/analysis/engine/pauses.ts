import { MINUTE } from '../../../shared/fuseaux'
import { type BlocActivite, type Composant, estRepos } from './blocs'
import { dureeDe } from './durees'

/** Shorter rests are no breaks. */
export const PAUSE_MINIMALE = 15 * MINUTE

/** A run of rest and, in a crew, availability: together they may be one break. */
export interface GroupePause {
  dernierIndex: number
  duree: number
  disponibilite: number
  /** Rest alone, in stretches long enough for a break. */
  reposConfirmes: number
  /** The break if the availability counts for one. */
  maximumPause: number
}

/** The run that starts at a block; null when the block can't belong to a break. */
export function lireGroupePauseEquipage(blocs: Composant, index: number): GroupePause | null {
  let dernierIndex = index - 1
  let duree = 0
  let disponibilite = 0
  let reposConfirmes = 0
  let repos = 0
  const confirmerRepos = () => {
    if (repos >= PAUSE_MINIMALE) reposConfirmes += repos
    repos = 0
  }
  for (let bloc = blocs[index]; bloc && peutEtrePause(bloc); bloc = blocs[dernierIndex + 1]) {
    dernierIndex++
    duree += dureeDe(bloc)
    if (estRepos(bloc)) {
      repos += dureeDe(bloc)
    } else {
      confirmerRepos()
      disponibilite += dureeDe(bloc)
    }
  }
  confirmerRepos()
  if (dernierIndex < index) return null
  return { dernierIndex, duree, disponibilite, reposConfirmes, maximumPause: duree >= PAUSE_MINIMALE ? duree : 0 }
}

const peutEtrePause = (bloc: BlocActivite) =>
  !bloc.ferry && dureeDe(bloc) > 0 && (estRepos(bloc) || (bloc.type === 1 && bloc.equipage))

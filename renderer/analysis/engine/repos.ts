import { HEURE } from '../../../shared/fuseaux'
import { type BlocActivite, estRepos } from './blocs'
import { dureeDe } from './durees'

/** The least that each kind of rest lasts. */
export const REPOS_JOURNALIER_REDUIT = 9 * HEURE
export const REPOS_JOURNALIER_NORMAL = 11 * HEURE
export const REPOS_HEBDOMADAIRE_REDUIT = 24 * HEURE
export const REPOS_HEBDOMADAIRE_NORMAL = 45 * HEURE

export const estReposJournalier = (bloc: BlocActivite) => estRepos(bloc) && dureeDe(bloc) >= REPOS_JOURNALIER_REDUIT
export const estReposHebdomadaire = (bloc: BlocActivite) => estRepos(bloc) && dureeDe(bloc) >= REPOS_HEBDOMADAIRE_REDUIT

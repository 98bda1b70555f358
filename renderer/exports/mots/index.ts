/*
 * Maps a report's language to its list of words, after langueSupportee settles the optional code.
 */
import { type Langue, langueSupportee } from '../../texts/langues'
import { de } from './de'
import { en } from './en'
import { es } from './es'
import { fr, type LibellesExport } from './fr'
import { pl } from './pl'
import { pt } from './pt'

/**
 * Typed by Langue, so each supported language needs its list here.
 */
const vocabulaires: Record<Langue, LibellesExport> = { fr, en, de, pl, pt, es }

export const libellesExport = (langue?: string): LibellesExport => vocabulaires[langueSupportee(langue)]

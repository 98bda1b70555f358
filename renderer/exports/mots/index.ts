import { type Langue, langueSupportee } from '../../texts/langues'
import { de } from './de'
import { en } from './en'
import { es } from './es'
import { fr } from './fr'
import { pl } from './pl'
import { pt } from './pt'

/** The words of the reports in one language: every key, and no empty text. */
export type LibellesExport = Readonly<Record<keyof typeof fr, string>>

const vocabulaires: Record<Langue, LibellesExport> = { fr, en, de, pl, pt, es }

export const libellesExport = (langue?: string): LibellesExport => vocabulaires[langueSupportee(langue)]

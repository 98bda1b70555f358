import { de } from './de'
import { en } from './en'
import { es } from './es'
import { fr } from './fr'
import type { Langue } from './langues'
import { pl } from './pl'
import { pt } from './pt'

/** A tree of texts; only the questions of the help page are lists. */
export interface Textes {
  readonly [cle: string]: string | Textes | readonly { readonly q: string; readonly a: string }[]
}

export const catalogues: Readonly<Record<Langue, Textes>> = { fr, en, de, pl, pt, es }

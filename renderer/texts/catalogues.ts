import { fr } from './fr'
import type { Langue } from './langues'

/** A tree of texts; only the questions of the help page are lists. */
export interface Textes {
  readonly [cle: string]: string | Textes | readonly { readonly q: string; readonly a: string }[]
}

/** What a language lacks shows in French. */
export const catalogues: Readonly<Record<Langue, Textes>> = { fr, en: {}, de: {}, pl: {}, pt: {}, es: {} }

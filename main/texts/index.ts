import { type Langue, langueSupportee } from '../../shared/langues'
import { de } from './de'
import { en } from './en'
import { es } from './es'
import { fr } from './fr'
import { pl } from './pl'
import { pt } from './pt'
import type { CleTexte, Textes } from './types'

const textes: Record<Langue, Textes> = { fr, en, de, pl, pt, es }
let langue: Langue = 'fr'

/** The language of the main process: the system's at first, then the one that the pages announce. */
export function choisirLangueNative(code: unknown): void {
  langue = langueSupportee(code)
}

/** A text in the current language. A value that contains braces or "$&" stands there as it is. */
export function libelleNatif(cle: CleTexte, valeurs: Readonly<Record<string, unknown>> = {}): string {
  return textes[langue][cle].replace(/\{\{(\w+)\}\}/g, (_marque, nom: string) => String(valeurs[nom] ?? ''))
}

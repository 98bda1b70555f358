import type { fr } from './fr'

export type CleTexte = keyof typeof fr
/** Every language holds every text, with the same placeholders. */
export type Textes = Record<CleTexte, string>

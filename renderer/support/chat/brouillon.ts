import { useSyncExternalStore } from 'react'

/** What the driver is writing. It outlives the page: a message that could not be sent comes back here, wherever he is. */
interface Brouillon {
  texte: string
  /** Id of the message that it answers. */
  reponseA: string | null
}

const VIDE: Brouillon = { texte: '', reponseA: null }

let brouillon = VIDE
const abonnes = new Set<() => void>()

export function modifierBrouillon(changements: Partial<Brouillon>): void {
  brouillon = { ...brouillon, ...changements }
  for (const prevenir of abonnes) prevenir()
}

export const viderBrouillon = () => modifierBrouillon(VIDE)

/** Puts a message back, before what was typed meanwhile. */
export function rendreBrouillon({ texte, reponseA }: Brouillon): void {
  const suite = brouillon.texte && `\n${brouillon.texte}`
  modifierBrouillon({ texte: texte + suite, reponseA: brouillon.reponseA ?? reponseA })
}

export const useBrouillon = () => useSyncExternalStore(abonner, () => brouillon)

function abonner(prevenir: () => void): () => void {
  abonnes.add(prevenir)
  return () => abonnes.delete(prevenir)
}

import { useSyncExternalStore } from 'react'
import { supportService } from '../SupportService'

/** What the driver is writing. It outlives the page: a message that could not be sent comes back here, wherever he is. */
interface Brouillon {
  texte: string
  /** Id of the message that it answers. */
  reponseA: string | null
  /** The messages that came back, as long as they stand in the text. */
  rendus: readonly MessageRendu[]
}

type MessageRendu = Pick<Brouillon, 'texte' | 'reponseA'>

const VIDE: Brouillon = { texte: '', reponseA: null, rendus: [] }

let brouillon = VIDE
const abonnes = new Set<() => void>()

export function modifierBrouillon(changements: Partial<Brouillon>): void {
  const { rendus, ...suite } = { ...brouillon, ...changements }
  brouillon = { ...suite, rendus: rendus.filter((rendu) => trouver(rendu, suite.texte) >= 0) }
  for (const prevenir of abonnes) prevenir()
}

export const viderBrouillon = () => modifierBrouillon(VIDE)

/** Takes the text out of the field, for another one. */
export function prendreBrouillon(): string {
  const { texte } = brouillon
  viderBrouillon()
  return texte
}

/** Puts a message back, before what was typed meanwhile. */
export function rendreBrouillon(message: MessageRendu): void {
  const suite = brouillon.texte && `\n${brouillon.texte}`
  modifierBrouillon({
    texte: message.texte + suite,
    reponseA: brouillon.reponseA ?? message.reponseA,
    rendus: [...brouillon.rendus, message],
  })
}

/** A message that came back has arrived all the same: sent again, the support would have it twice. */
supportService.on('message-arrived', (texte) => {
  const rendu = brouillon.rendus.find((rendu) => rendu.texte === texte)
  if (!rendu) return
  const debut = trouver(rendu, brouillon.texte)
  const suite = brouillon.texte.slice(debut + texte.length).trimStart()
  modifierBrouillon({
    texte: brouillon.texte.slice(0, debut) + suite,
    reponseA: brouillon.reponseA === rendu.reponseA ? null : brouillon.reponseA,
    rendus: brouillon.rendus.filter((autre) => autre !== rendu),
  })
})

/** Where a message stands that came back: at the beginning of a line. */
const trouver = (rendu: MessageRendu, texte: string) => `\n${texte}`.indexOf(`\n${rendu.texte}`)

export const useBrouillon = () => useSyncExternalStore(abonner, () => brouillon)

function abonner(prevenir: () => void): () => void {
  abonnes.add(prevenir)
  return () => abonnes.delete(prevenir)
}

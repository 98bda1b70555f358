import type { SupportMessage } from '../conversations'

/**
 * What the chat shows: the server's messages, and lines of this computer alone.
 *
 * A message on its way is such a line until the server has it; so is what the program says about the log file.
 */
export type Entree = SupportMessage

/** Status of a request that leaves as soon as the service answers. */
export const EN_ATTENTE = 'waiting'

const PREFIXE_LOCAL = 'temp_'
/** The server's copy of a message bears the time at which it arrived there. */
const ECART_MS = 5000

let derniere = 0

export function creerEntree(champs: Pick<Entree, 'senderId' | 'senderName' | 'message'> & Partial<Entree>): Entree {
  derniere = Math.max(Date.now(), derniere + 1)
  return {
    id: PREFIXE_LOCAL + derniere,
    conversationId: 'temp',
    senderType: 'user',
    timestamp: new Date().toISOString(),
    read: false,
    ...champs,
  }
}

export const estLocale = ({ id }: Entree) => id.startsWith(PREFIXE_LOCAL)

/** Puts the server's list in place of the former one. Nothing changes when it tells nothing new: the chat stays as it is. */
export function remplacerMessages(entrees: readonly Entree[], messages: readonly Entree[]): readonly Entree[] {
  const locales = entrees.filter((entree) => estLocale(entree) && !messages.some((recu) => confirme(recu, entree)))
  const suite = trier([...messages, ...locales])
  return JSON.stringify(suite) === JSON.stringify(entrees) ? entrees : suite
}

/** Puts one message in its place: over its earlier copy, over the line that stood for it, or at its time. */
export function recevoirMessage(entrees: readonly Entree[], recu: Entree): readonly Entree[] {
  const connue = entrees.find(({ id }) => id === recu.id)
  const remplacee = connue ?? entrees.find((entree) => estLocale(entree) && ditLaMemeChose(recu, entree))
  return trier([...entrees.filter((entree) => entree !== remplacee), recu])
}

const ditLaMemeChose = (a: Entree, b: Entree) => a.message === b.message && a.senderType === b.senderType

const confirme = (recu: Entree, locale: Entree) =>
  ditLaMemeChose(recu, locale) && Math.abs(Date.parse(recu.timestamp) - Date.parse(locale.timestamp)) < ECART_MS

const trier = (entrees: Entree[]) => entrees.sort((a, b) => Date.parse(a.timestamp) - Date.parse(b.timestamp))

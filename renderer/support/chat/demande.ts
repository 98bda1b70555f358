import { estObjet } from '../../store/fichiers'

/** What the driver wrote before the chat. It is kept, so that a restart leads back to his conversation. */
export interface SupportFormData {
  reason: string
  displayName: string
  problemDescription: string
}

export const SUPPORT_REASONS = ['bug', 'question', 'feature', 'account', 'other'] as const

const [FORMULAIRE, ENVOYE, PREMIER_MESSAGE] = ['supportFormData', 'supportFormSubmitted', 'supportInitialMessageSent']

/** The request that led to the conversation; null while there is none. */
export function lireDemande(): SupportFormData | null {
  if (localStorage.getItem(ENVOYE) !== 'true') return null
  try {
    const lue: unknown = JSON.parse(localStorage.getItem(FORMULAIRE) ?? 'null')
    if (!estObjet(lue)) return null
    const texte = (valeur: unknown) => (typeof valeur === 'string' ? valeur : '')
    const { reason, displayName, problemDescription } = lue
    return {
      reason: texte(reason),
      displayName: texte(displayName),
      problemDescription: texte(problemDescription),
    }
  } catch {
    return null
  }
}

/** Remembers a request that was sent; its description still has to go into the chat as the first message. */
export function enregistrerDemande(demande: SupportFormData): void {
  localStorage.setItem(FORMULAIRE, JSON.stringify(demande))
  localStorage.setItem(ENVOYE, 'true')
  localStorage.removeItem(PREMIER_MESSAGE)
}

export function oublierDemande(): void {
  for (const cle of [FORMULAIRE, ENVOYE, PREMIER_MESSAGE]) localStorage.removeItem(cle)
}

export const estPremierMessageEnvoye = () => localStorage.getItem(PREMIER_MESSAGE) === 'true'

export const noterPremierMessageEnvoye = () => localStorage.setItem(PREMIER_MESSAGE, 'true')

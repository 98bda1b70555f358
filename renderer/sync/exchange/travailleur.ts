import { errorMessage } from '../../../shared/errorMessage'
import { travaux } from './travaux'

export interface Demande {
  id: number
  nom: keyof typeof travaux
  args: unknown[]
}

export interface Reponse {
  id: number
  resultat?: unknown
  erreur?: string
}

addEventListener('message', ({ data: { id, nom, args } }: MessageEvent<Demande>) => {
  try {
    const calculer = travaux[nom] as (...args: unknown[]) => unknown
    postMessage({ id, resultat: calculer(...args) } satisfies Reponse)
  } catch (erreur) {
    postMessage({ id, erreur: errorMessage(erreur) } satisfies Reponse)
  }
})

import { errorMessage } from '../../../shared/errorMessage'
import type { Demande } from './calculer'
import { travaux } from './travaux'

addEventListener('message', ({ data: { id, nom, args } }: MessageEvent<Demande>) => {
  try {
    const calculer = travaux[nom] as (...args: unknown[]) => unknown
    postMessage({ id, resultat: calculer(...args) })
  } catch (erreur) {
    postMessage({ id, erreur: errorMessage(erreur) })
  }
})

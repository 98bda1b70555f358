import { errorMessage } from '../../../shared/errorMessage'
import type { Classeur } from './classeur'
import { ecrireClasseur } from './ecriture'

/** The worker in which workbooks are written. */

export type Reponse = { octets: Uint8Array } | { erreur: string }

self.onmessage = async ({ data }: MessageEvent<Classeur>) => {
  const repondre = (reponse: Reponse) => self.postMessage(reponse)
  try {
    repondre({ octets: await ecrireClasseur(data) })
  } catch (erreur) {
    repondre({ erreur: errorMessage(erreur) })
  }
}

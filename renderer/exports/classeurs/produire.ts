import type { Classeur } from './classeur'
import type { Reponse } from './ouvrier'

/** Has a workbook written. A year of activities takes a second, in which the page must stay free. */
export async function produireClasseur(classeur: Classeur): Promise<Uint8Array> {
  if (!import.meta.env.PROD && typeof Worker === 'undefined')
    return (await import('./ecriture')).ecrireClasseur(classeur)
  const ouvrier = new Worker(new URL('./ouvrier.ts', import.meta.url), { type: 'module' })
  try {
    const reponse = await new Promise<Reponse>((recevoir, echouer) => {
      ouvrier.onmessage = ({ data }) => recevoir(data)
      ouvrier.onerror = ({ message }) => echouer(new Error(message || 'Le classeur n’a pas pu être écrit.'))
      ouvrier.postMessage(classeur)
    })
    if ('erreur' in reponse) throw new Error(reponse.erreur)
    return reponse.octets
  } finally {
    ouvrier.terminate()
  }
}

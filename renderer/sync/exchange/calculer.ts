import type { Demande, Reponse } from './travailleur'
import { travaux } from './travaux'

type NomTravail = keyof typeof travaux
type Travail<N extends NomTravail> = (typeof travaux)[N]

const enAttente = new Map<number, { resoudre: (resultat: unknown) => void; rejeter: (erreur: Error) => void }>()
let travailleur: Promise<Worker> | undefined
let dernierId = 0

/** Runs a heavy step beside the page, which goes on. */
export async function calculer<N extends NomTravail>(
  nom: N,
  ...args: Parameters<Travail<N>>
): Promise<ReturnType<Travail<N>>> {
  if (typeof Worker === 'undefined') {
    const travail = travaux[nom] as (...args: unknown[]) => ReturnType<Travail<N>>
    return travail(...structuredClone(args))
  }
  travailleur ??= demarrer()
  const worker = await travailleur
  return new Promise((resoudre, rejeter) => {
    const id = ++dernierId
    enAttente.set(id, { resoudre: resoudre as (resultat: unknown) => void, rejeter })
    worker.postMessage({ id, nom, args } satisfies Demande)
  })
}

async function demarrer(): Promise<Worker> {
  // Inline: the pages' own address answers the page alone, not its workers.
  const { default: Travailleur } = await import('./travailleur?worker&inline')
  const worker = new Travailleur()
  worker.onmessage = ({ data: { id, resultat, erreur } }: MessageEvent<Reponse>) => {
    const demande = enAttente.get(id)
    enAttente.delete(id)
    if (erreur === undefined) demande?.resoudre(resultat)
    else demande?.rejeter(new Error(erreur))
  }
  worker.onerror = ({ message }) => {
    // Most likely out of memory: whoever waits hears of it, and the next exchange starts anew.
    worker.terminate()
    travailleur = undefined
    for (const { rejeter } of enAttente.values()) rejeter(new Error(message))
    enAttente.clear()
  }
  return worker
}

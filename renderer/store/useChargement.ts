import { useEffect, useEffectEvent, useState } from 'react'

/** What a load has answered so far. */
export type Chargement<T> = { etat: 'en_cours' } | { etat: 'pret'; valeur: T } | { etat: 'echec'; erreur: unknown }

const EN_COURS = { etat: 'en_cours' } as const

/**
 * Loads what a request asks for, and again when the request is another object; null asks for nothing. An answer that
 * comes too late is dropped, a failure goes into the log behind `erreurDe`.
 *
 * Another `revision` loads again too, but there the earlier answer stands until the new one has come.
 */
export function useChargement<D extends object, T>(
  demande: D | null,
  charger: (demande: D) => Promise<T>,
  erreurDe: string,
  revision?: unknown,
): Chargement<T> {
  const [recu, setRecu] = useState<{ demande: D; suite: Chargement<T> }>()
  const lire = useEffectEvent(async (demande: D): Promise<Chargement<T>> => {
    try {
      return { etat: 'pret', valeur: await charger(demande) }
    } catch (erreur) {
      console.error(erreurDe, erreur)
      return { etat: 'echec', erreur }
    }
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new revision asks the same again
  useEffect(() => {
    if (!demande) return
    let perime = false
    void suivre(lire(demande)).then((suite) => {
      if (!perime) setRecu({ demande, suite })
    })
    return () => {
      perime = true
    }
  }, [demande, revision])

  return recu && recu.demande === demande ? recu.suite : EN_COURS
}

/** Loads under way, each with the moment after it: what a page has loaded often makes it ask for more. */
const enCours = new Set<Promise<unknown>>()
const MOMENT_MS = 300

function suivre<T>(chargement: Promise<T>): Promise<T> {
  const fin: Promise<unknown> = chargement
    .then(() => new Promise((suite) => setTimeout(suite, MOMENT_MS)))
    .then(() => enCours.delete(fin))
  enCours.add(fin)
  return chargement
}

/** For work that would hold up what the driver waits for: settled when the pages load nothing, mostly at once. */
export async function attendreChargements(): Promise<void> {
  while (enCours.size > 0) await Promise.all(enCours)
}

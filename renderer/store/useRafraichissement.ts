import { useCallback, useEffect, useState } from 'react'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { viderCaches } from './caches'
import { type DomaineDonnees, ecouter } from './evenements'

/**
 * The key on which every load of a page depends: raised when the driver asks for it, or when the data of the page's
 * card changed.
 *
 * A full change also empties the caches. Side data alone only raise the key, on pages that show them: `domaines` names
 * which ones, all of them when absent.
 */
export function useRafraichissement(
  numeroCarte: NumeroCarte | null | undefined,
  inclureExtras = true,
  domaines?: readonly DomaineDonnees[],
): { cleRafraichissement: number; rafraichir: () => void } {
  const [cleRafraichissement, setCle] = useState(0)

  const rafraichir = useCallback(() => {
    viderCaches()
    setCle((cle) => cle + 1)
  }, [])

  // By its content: pages write the list in place, so it is another one at every render.
  const domainesTexte = domaines?.join()
  useEffect(() => {
    const suivis = domainesTexte?.split(',')
    return ecouter('velmora:data-refreshed', ({ detail }) => {
      if (numeroCarte && detail?.numeroCarte && detail.numeroCarte !== numeroCarte) return
      if (!detail?.extrasSeulement) return rafraichir()
      const montres = !suivis || !detail.domaines || detail.domaines.some((domaine) => suivis.includes(domaine))
      if (inclureExtras && montres) setCle((cle) => cle + 1)
    })
  }, [numeroCarte, inclureExtras, domainesTexte, rafraichir])

  return { cleRafraichissement, rafraichir }
}

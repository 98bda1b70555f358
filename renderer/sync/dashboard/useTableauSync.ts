import { useCallback, useRef, useState } from 'react'
import { useTextes } from '../textes'
import type { InspectSync, SyncDriverRow } from './inspectSync'

export interface EtatTableau {
  running: 'sync' | 'inspect' | null
  progress: { done: number; total: number }
  /** Null until a run has ended. */
  details: SyncDriverRow[] | null
  error: string | null
  /** When the last synchronisation of this view ended well. */
  successAt: Date | null
}

const AU_DEPART: EtatTableau = {
  running: null,
  progress: { done: 0, total: 0 },
  details: null,
  error: null,
  successAt: null,
}

/** Checks and synchronisations of all drivers, one run at a time; what the last one found stays until the next ends. */
export function useTableauSync(inspecter: InspectSync) {
  const t = useTextes()
  const [etat, setEtat] = useState(AU_DEPART)
  const enCours = useRef(false)

  /** Answers whether there is something that the driver should read in the details. */
  const run = useCallback(
    async (synchroniser: boolean): Promise<boolean> => {
      if (enCours.current) return false
      enCours.current = true
      const changer = (champs: Partial<EtatTableau>) => setEtat((actuel) => ({ ...actuel, ...champs }))
      changer({ running: synchroniser ? 'sync' : 'inspect', error: null, progress: AU_DEPART.progress })
      try {
        const details = await inspecter(synchroniser, (done, total) => changer({ progress: { done, total } }))
        const aEchoue = details.some(({ error }) => error)
        const aReussi = synchroniser && !aEchoue && details.some(({ cloudDay }) => cloudDay)
        changer({
          details,
          ...(aEchoue && { error: t('dashboard.partial') }),
          ...(aReussi && { successAt: new Date() }),
        })
        return aEchoue || details.length === 0
      } catch (erreur) {
        changer({ error: (erreur instanceof Error && erreur.message) || t('dashboard.connectionError') })
        return false
      } finally {
        enCours.current = false
        changer({ running: null })
      }
    },
    [inspecter, t],
  )
  const oublierErreur = useCallback(() => setEtat((actuel) => ({ ...actuel, error: null })), [])
  return { ...etat, run, oublierErreur }
}

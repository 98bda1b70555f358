import { useEffect, useEffectEvent, useReducer, useRef, useState } from 'react'
import { ECRITURE_EN_COURS, type HistoryRepairSnapshot } from '../../shared/bridge/reparation'
import { errorMessage } from '../../shared/errorMessage'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer, ecouter } from '../store/evenements'
import { invaliderCacheActivites, withHistoryLock } from '../store/historique'
import { attendreChargements } from '../store/useChargement'
import { traduireEchec } from '../texts/traduireEchec'
import type { ApercuReparation } from './preparerReparation'
import { aRepondu, noterReponse } from './reponses'

export interface Proposition {
  snapshot: HistoryRepairSnapshot
  apercu: ApercuReparation
}

/** What happens, or happened last. */
export type Avis =
  | { genre: 'travail' }
  | { genre: 'echec'; message: string }
  | { genre: 'message'; texte: 'noHistory' | 'repaired' | 'restored' }

/** The pages load a driver first. */
const DELAI_MS = 1800

/**
 * The review of one driver's history: by itself once he is `pret`, and whenever he asks for it. For another driver the
 * component is another one, so that no answer reaches the wrong one.
 */
export function useReparation(carte: NumeroCarte | null, pret: boolean) {
  const [ouvert, setOuvert] = useState(false)
  const [offerte, setOfferte] = useState(false)
  const [avis, setAvis] = useState<Avis | null>(null)
  const [proposition, setProposition] = useState<Proposition | null>(null)
  const [examinee, setExaminee] = useState(false)
  const [essai, reessayer] = useReducer((nombre: number) => nombre + 1, 0)
  /** The review under way: a later one ends it. */
  const revue = useRef<AbortController | null>(null)
  const occupee = avis?.genre === 'travail'

  function commencer(): AbortSignal {
    revue.current?.abort()
    revue.current = new AbortController()
    return revue.current.signal
  }

  function conclure(): void {
    revue.current = null
    setExaminee(true)
  }

  async function examinerSeul(carte: NumeroCarte): Promise<void> {
    const signal = commencer()
    try {
      const trouvee = await examiner(carte, signal, { seulementSiUtile: true })
      if (signal.aborted) return
      setOfferte(trouvee !== null)
      conclure()
    } catch (erreur) {
      if (signal.aborted) return
      console.warn('[HistoryRepair] Diagnostic non disponible:', erreur)
      if (errorMessage(erreur) !== ECRITURE_EN_COURS) return conclure()
      revue.current = null
      reessayer()
    }
  }

  async function analyser(): Promise<void> {
    if (!carte || occupee) return
    const signal = commencer()
    setOuvert(true)
    setAvis({ genre: 'travail' })
    setProposition(null)
    try {
      const trouvee = await examiner(carte, signal)
      if (signal.aborted) return
      setProposition(trouvee)
      setOfferte(modifie(trouvee))
      setAvis(trouvee ? null : { genre: 'message', texte: 'noHistory' })
    } catch (erreur) {
      if (signal.aborted) return
      setAvis({ genre: 'echec', message: traduireEchec(erreur) })
    }
    conclure()
  }

  async function appliquer(operation: 'reparer' | 'annuler'): Promise<void> {
    if (!proposition || occupee) return
    setAvis({ genre: 'travail' })
    try {
      await publier(proposition, operation)
      setOfferte(false)
      setProposition(null)
      setAvis({ genre: 'message', texte: operation === 'reparer' ? 'repaired' : 'restored' })
    } catch (erreur) {
      setAvis({ genre: 'echec', message: traduireEchec(erreur) })
    }
  }

  function ecarter(): void {
    if (occupee) return
    // Only who has seen what would change, and nothing going wrong, has said no.
    const vue = ouvert ? modifie(proposition) && avis?.genre !== 'echec' : offerte
    if (carte && vue) {
      noterReponse(carte, 'dismissed')
      setOfferte(false)
    }
    setOuvert(false)
    setAvis(null)
    setProposition(null)
  }

  const commencerSeul = useEffectEvent(() => {
    if (carte && !revue.current) void examinerSeul(carte)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another try waits as long as the first one
  useEffect(() => {
    if (!carte || !pret || examinee || ouvert) return
    if (aRepondu(carte)) {
      setExaminee(true)
      return
    }
    const attente = new AbortController()
    const minuterie = setTimeout(async () => {
      // The review reads all of the history once more, and would hold up the score by more than a second.
      await attendreChargements()
      if (!attente.signal.aborted) commencerSeul()
    }, DELAI_MS)
    return () => {
      clearTimeout(minuterie)
      attente.abort()
    }
  }, [carte, pret, examinee, ouvert, essai])

  const recommencer = useEffectEvent((numeroCarte: string | undefined) => {
    if (numeroCarte && numeroCarte !== carte) return
    // What the driver is reading stays; the main process refuses a repair of what has changed.
    if (!ouvert) {
      revue.current?.abort()
      revue.current = null
    }
    setExaminee(false)
    reessayer()
  })
  useEffect(
    () =>
      ecouter('velmora:data-refreshed', ({ detail }) => {
        if (!detail?.extrasSeulement) recommencer(detail?.numeroCarte)
      }),
    [],
  )

  const surDemande = useEffectEvent(() => void analyser())
  useEffect(() => ecouter('velmora:inspect-history', () => surDemande()), [])
  useEffect(() => () => revue.current?.abort(), [])

  const active = offerte || ouvert || (pret && !examinee)
  return { ouvert, offerte, avis, occupee, proposition, active, analyser, appliquer, ecarter }
}

const modifie = (proposition: Proposition | null) => (proposition?.apercu.details.length ?? 0) > 0

/** Null without a history; with `seulementSiUtile` also when there is nothing to repair, which costs far less to see. */
async function examiner(
  carte: NumeroCarte,
  signal: AbortSignal,
  { seulementSiUtile = false } = {},
): Promise<Proposition | null> {
  const snapshot = await hostBridge.inspectHistoryRepair(carte)
  signal.throwIfAborted()
  if (!snapshot) return null
  const { preparerReparationHistorique, reconstruireSnapshot } = await import('./preparerReparation')
  const reconstruction = reconstruireSnapshot(snapshot)
  if (seulementSiUtile && reconstruction.details.length === 0) return null
  return { snapshot, apercu: await preparerReparationHistorique(snapshot, reconstruction, signal) }
}

/** The driver may have gone on to another page or card meanwhile: what follows a success happens all the same. */
async function publier({ snapshot, apercu }: Proposition, operation: 'reparer' | 'annuler'): Promise<void> {
  const { card, undo } = snapshot
  // A card read or a download that has begun would write the old days back.
  await withHistoryLock(card, () =>
    operation === 'reparer'
      ? hostBridge.applyHistoryRepair(apercu.request)
      : hostBridge.restoreHistoryRepair(card, undo?.id ?? ''),
  )
  noterReponse(card, 'done')
  invaliderCacheActivites()
  annoncer('velmora:data-refreshed', { numeroCarte: card })
  annoncer('velmora:history-repaired', { numeroCarte: card })
}

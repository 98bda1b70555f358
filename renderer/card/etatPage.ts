import { useSyncExternalStore } from 'react'
import type { FicheConducteur } from '../../shared/conducteurs'
import type { Rapport, TypeLigne } from './rapport'

/** What has the reader: a connection being made or ended, a card read, a file import, a signed download. */
export type Operation = 'liaison' | 'lecture' | 'import' | 'fichier'

export interface LigneConsole {
  type: TypeLigne
  message: string
  timestamp: Date
}

/**
 * What the card-reading page shows.
 *
 * It is kept outside the page: an operation goes on when its page is left, and the card must never get the commands of
 * two. Whoever opens the page again finds it busy.
 */
export interface EtatPage {
  operation: Operation | null
  /** Null until the readers were asked for the first time. */
  lecteurs: readonly string[] | null
  lecteurSelectionne: string
  estConnecte: boolean
  cartePresente: boolean
  /** The last try to connect had no answer from the card that is in the reader. */
  carteMuette: boolean
  progression: number
  messageProgression: string
  conducteurLu: FicheConducteur | null
  lignes: readonly LigneConsole[]
  /** What the running or last operation has to say beside its result. */
  avertissement: string | null
}

const PAGE_NEUVE = {
  progression: 0,
  messageProgression: '',
  conducteurLu: null,
  lignes: [],
  avertissement: null,
} satisfies Partial<EtatPage>

let etat: EtatPage = {
  operation: null,
  lecteurs: null,
  lecteurSelectionne: '',
  estConnecte: false,
  cartePresente: false,
  carteMuette: false,
  ...PAGE_NEUVE,
}
const abonnes = new Set<() => void>()

export const lireEtat = () => etat

export function modifierEtat(changements: Partial<EtatPage>): void {
  etat = { ...etat, ...changements }
  for (const prevenir of abonnes) prevenir()
}

/** Whoever comes back finds a page without old messages, unless an operation still runs. */
export function reinitialiserPage(): void {
  if (!etat.operation) modifierEtat(PAGE_NEUVE)
}

export const useEtatPage = () => useSyncExternalStore(abonner, lireEtat)

function abonner(prevenir: () => void): () => void {
  abonnes.add(prevenir)
  return () => abonnes.delete(prevenir)
}

export const rapportPage: Rapport = {
  ajouterLog: (type, message) => modifierEtat({ lignes: [...etat.lignes, { type, message, timestamp: new Date() }] }),
  mettreAJourProgression: (progression, messageProgression) => modifierEtat({ progression, messageProgression }),
  prevenir: (avertissement) => modifierEtat({ avertissement }),
  montrerConducteur: (conducteurLu) => modifierEtat({ conducteurLu }),
}

/** Runs an operation, unless another one has the reader. */
export async function occuper(operation: Operation, action: () => Promise<void>): Promise<void> {
  if (etat.operation) return
  modifierEtat({ operation, avertissement: null })
  await action().finally(() => modifierEtat({ operation: null }))
}

/** What reader and card are doing; the last two tell how it ended. */
export type EtatMateriel = 'sansLecteur' | 'attente' | 'sansCarte' | 'connecte' | 'enCours' | 'reussi' | 'echoue'

export function lireEtatMateriel({ operation, lecteurs, estConnecte, cartePresente, carteMuette }: EtatPage) {
  if (operation === 'lecture') return 'enCours'
  if (lecteurs?.length === 0) return 'sansLecteur'
  if (!cartePresente) return 'sansCarte'
  if (estConnecte) return 'connecte'
  return carteMuette ? 'echoue' : 'attente'
}

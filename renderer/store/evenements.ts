import type { NumeroCarte } from '../../shared/numeroCarte'
import type { desktop } from '../texts/fr/desktop'

/**
 * What the pages tell each other when a driver's data changed.
 *
 * The events live on the page's window; a listener has run when `annoncer` returns, what it loads comes later.
 */
export interface Evenements {
  /** The history was replaced, or side data were received. */
  'velmora:data-refreshed': DetailChangementDonnees
  /** Notes, overnight marks or expenses changed here: the synchronisation sends them at once. */
  'velmora:extras-changed': { numeroCarte: NumeroCarte }
  /** The expense registry of this card changed. */
  'velmora:frais-changed': NumeroCarte
  'velmora:decouches-changed': { numeroCarte: NumeroCarte }
  /** A repair or a restore replaced the history: every page is created anew. */
  'velmora:history-repaired': { numeroCarte: NumeroCarte }
  /** The newest history is damaged: until the next reading the pages show this copy. */
  'velmora:history-from-copy': { date: Date }
  /** A driver's settings are damaged: the defaults count until he changes one. */
  'velmora:settings-unreadable': { numeroCarte: NumeroCarte }
  /** Side files of a driver that were damaged or gone hold again what was still known of them. */
  'velmora:files-restored': { fichiers: readonly FichierRetabli[] }
  /** The server refuses the driver's sign-in, or takes it again. */
  'velmora:sign-in-judged': { isRefused: boolean }
  /** A recovery key typed without a connection opens nothing: the former one counts again. */
  'velmora:recovery-key-refused': undefined
  /** The driver asks for an inspection of the history. */
  'velmora:inspect-history': undefined
}

/** The driver reads what each of them holds, not its name. */
export type FichierRetabli = `${keyof typeof desktop.fileContents}.json`

export interface DetailChangementDonnees {
  numeroCarte: NumeroCarte
  /** Only side data changed, not the history. */
  extrasSeulement?: boolean
  domaines?: DomaineDonnees[]
}

export type DomaineDonnees = 'notes' | 'places' | 'decouches' | 'conges' | 'salaire' | 'corrections'

/** The side data that change the figures of a pay period. */
export const domainesPeriodeSalaire: readonly DomaineDonnees[] = ['conges', 'decouches', 'corrections']

export function annoncer<N extends keyof Evenements>(
  nom: N,
  ...[detail]: Evenements[N] extends undefined ? [] : [detail: Evenements[N]]
): void {
  window.dispatchEvent(new CustomEvent(nom, { detail }))
}

/** Answers a function that stops listening. */
export function ecouter<N extends keyof Evenements>(
  nom: N,
  surEvenement: (evenement: CustomEvent<Evenements[N]>) => void,
): () => void {
  const ecouteur = surEvenement as (evenement: Event) => void
  window.addEventListener(nom, ecouteur)
  return () => window.removeEventListener(nom, ecouteur)
}

/** Whether an event concerns this card, and at least one of the domains that the listener shows. */
export function concerneDonnees(
  { detail }: CustomEvent<DetailChangementDonnees | NumeroCarte | null | undefined>,
  numeroCarte: NumeroCarte | null | undefined,
  domaines: readonly (DomaineDonnees | 'frais')[],
): boolean {
  const change: DetailChangementDonnees | null | undefined =
    typeof detail === 'string' ? { numeroCarte: detail } : detail
  if (change?.numeroCarte && change.numeroCarte !== numeroCarte) return false
  if (change?.domaines) return change.domaines.some((domaine) => domaines.includes(domaine))
  return !(change?.extrasSeulement && domaines.length === 0)
}

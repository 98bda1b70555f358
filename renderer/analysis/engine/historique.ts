/*
 * Splits activities by card and builds, for each card, two dated lists without repetition: one
 * from the stored starts, one from the starts after reconstruction. Rest blocks and diagnostics
 * come from the second list only. couperHistorique trims the stored records to an instant and
 * sends them through the same construction again, so a cut history follows the same rules as a
 * whole one.
 */
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { MINUTE } from '../../../shared/fuseaux'
import { reconstruireChronologieRepos } from '../../../shared/reconstructionHistorique'
import {
  type ActiviteDatee,
  type ActiviteSituee,
  dater,
  regrouperParCarte,
  sansRepetition,
  situer,
} from './activitesSituees'
import { type Composant, construireBlocsRepos, type Diagnostic } from './blocs'
import { comparerTextes } from './evenement'

/** One history, with what several checks need of it built once. */
export interface HistoriqueAnalyse {
  fuseau: string
  /**
   * As handed over: all cards mixed, starts uncorrected. couperHistorique cuts from this list.
   */
  activites: readonly ActiviteSituee[]
  /** In order of their numbers. */
  cartes: readonly HistoriqueCarte[]
}

export interface HistoriqueCarte {
  carte: string
  /** Each record once, in order of start; none at all when one start can't be read. */
  activites: readonly ActiviteDatee[]
  /** The same after records with a wrong UTC stamp went to their local start. */
  reconstruites: readonly ActiviteDatee[]
  horodatagesReconstruits: number
  composants: readonly Composant[]
  diagnostics: readonly Diagnostic[]
}

export function construireHistorique(activites: readonly ActiviteSituee[], fuseau: string): HistoriqueAnalyse {
  const cartes = [...regrouperParCarte(activites)]
    .sort(([a], [b]) => comparerTextes(a, b))
    .map(([carte, siennes]) => construireCarte(carte, siennes, fuseau))
  return { fuseau, activites, cartes }
}

function construireCarte(carte: string, stockees: readonly ActiviteSituee[], fuseau: string): HistoriqueCarte {
  const { activites, horodatagesReconstruits } = reconstruire(stockees, fuseau)
  // Checked after reconstruire, so the starts it hands back count. One NaN start empties the whole
  // card, because NaN has no place in an order by start.
  const illisibles = activites.filter(({ debut }) => Number.isNaN(debut))
  if (illisibles.length > 0) {
    const diagnostics = illisibles.map(() => ({ motif: 'datesInvalides' as const, debut: NaN, fin: NaN, carte }))
    return { carte, activites: [], reconstruites: [], horodatagesReconstruits, composants: [], diagnostics }
  }
  // Equal starts are ordered by content, so the blocks don't depend on the order of storage.
  const reconstruites = dater(
    sansRepetition(
      [...activites].sort((a, b) => a.debut - b.debut || comparerTextes(contenuComplet(a), contenuComplet(b))),
      contenuComplet,
    ),
  )
  return {
    carte,
    activites: dater(
      sansRepetition(
        [...stockees].sort((a, b) => a.debut - b.debut),
        contenuMesure,
      ),
    ),
    reconstruites,
    horodatagesReconstruits,
    ...construireBlocsRepos(reconstruites, carte),
  }
}

function reconstruire(stockees: readonly ActiviteSituee[], fuseau: string) {
  if (stockees.every(({ coherente }) => coherente)) return { activites: stockees, horodatagesReconstruits: 0 }
  const brutes = stockees.map(({ activite }) => activite)
  const { activites, corrections } = reconstruireChronologieRepos(brutes, fuseau)
  // The indexes are positions in `brutes`, which has the order of `stockees`; records that weren't
  // corrected keep their object. Corrected ones are counted by content, so two copies of one
  // record count once.
  const corrigees = new Set(corrections.map(({ index }) => index))
  return {
    activites: stockees.map((situee, i) => (corrigees.has(i) ? situer(activites[i] as ActiviteCarte, fuseau) : situee)),
    horodatagesReconstruits: new Set([...corrigees].map((i) => JSON.stringify(activites[i]))).size,
  }
}

const contenuMesure = ({ activite: { Type, DureeMinutes } }: ActiviteSituee) => JSON.stringify([Type, DureeMinutes])

/**
 * JSON keeps the fields apart and writes undefined as null, so a missing value and a null one give
 * the same key.
 */
const contenuComplet = ({ activite }: ActiviteSituee) => {
  const { Type, DureeMinutes, StatutCarte, DateTimeLocal, Activite } = activite
  return JSON.stringify([Type, DureeMinutes, StatutCarte, DateTimeLocal, Activite])
}

/** The history as it was known at an instant. */
export function couperHistorique(historique: HistoriqueAnalyse, instant: number): HistoriqueAnalyse {
  const { activites, fuseau } = historique
  const depasse = ({ activite, debut }: ActiviteSituee) =>
    debut >= instant || debut + (activite.DureeMinutes ?? 0) * MINUTE > instant
  if (!activites.some(depasse)) return historique
  // The negated test keeps records whose start is NaN, so their card is still reported as
  // unreadable.
  const coupees = activites
    .filter(({ debut }) => !(debut >= instant))
    .map((situee) => {
      if (!depasse(situee)) return situee
      // The filter has left only earlier starts, so the length is above zero: 60 minutes from
      // 10:00, cut at 10:20, become 20.
      const DureeMinutes = (instant - situee.debut) / MINUTE
      return { ...situee, activite: { ...situee.activite, DureeMinutes } }
    })
  return construireHistorique(coupees, fuseau)
}

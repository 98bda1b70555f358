import type { Composant } from './blocs'
import type { ExamenRepos } from './examenRepos'
import type { HistoriqueCarte } from './historique'
import { estReposHebdomadaire } from './repos'

/** Where a card stands since its last weekly rest. */
export interface SuiviCarte {
  composants: readonly Composant[]
  finObservation: number
  /** The last records are unusable: the driver did something since, but nobody knows what. */
  finInconnue: boolean
  reposHebdomadaireTermine: number | null
  reposHebdomadaireEnCours: boolean
  /** Reduced daily rests. */
  reductions: number
  /** There may be more reductions than counted. */
  partiel: boolean
}

/** `examens` are those of the card's last component. */
export function suivreCarte({ composants, diagnostics }: HistoriqueCarte, examens: readonly ExamenRepos[]): SuiviCarte {
  const dernier = composants.at(-1)?.at(-1)
  const finBlocs = dernier?.fin ?? NaN
  const reposHebdomadaire = composants.at(-1)?.findLast((bloc) => estReposHebdomadaire(bloc) && !bloc.ferry)
  const finInconnue = diagnostics.some(({ debut }) => debut >= finBlocs)
  const enCours = reposHebdomadaire !== undefined && reposHebdomadaire === dernier
  const suivi: SuiviCarte = {
    composants,
    finObservation: diagnostics.reduce((fin, diagnostic) => Math.max(fin, diagnostic.fin), finBlocs),
    finInconnue,
    reposHebdomadaireTermine: enCours ? null : (reposHebdomadaire?.fin ?? null),
    reposHebdomadaireEnCours: enCours && !finInconnue,
    reductions: 0,
    partiel: finInconnue || !reposHebdomadaire,
  }
  for (const examen of examens) {
    if (reposHebdomadaire && examen.depart < reposHebdomadaire.fin) continue
    if (examen.issue === 'non_conclue') {
      suivi.partiel = true
      if (examen.motif !== 'ferryTrain') continue
      suivi.reposHebdomadaireTermine = null
      suivi.reductions = 0
    } else if (examen.reduction) {
      // A rest still going on may become a normal one.
      const etablie = examen.issue === 'conclue' && !examen.normalPossible && examen.fenetre.prochainRepos !== null
      if (etablie && examen.fenetre.prochainRepos !== dernier) suivi.reductions++
      else suivi.partiel = true
    }
  }
  return suivi
}

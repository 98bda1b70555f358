import { parHistorique } from '../store/parHistorique'

/** The years that a driver can look at, newest first: this one, and all with an activity or a night away from home. */
export function listerAnnees(
  historique: Parameters<typeof anneesHistorique>[0],
  decouches: readonly string[],
): number[] {
  const annees = new Set([new Date().getFullYear(), ...anneesHistorique(historique), ...decouches.map(lireAnnee)])
  return [...annees].sort((a, b) => b - a)
}

const anneesHistorique = parHistorique(
  (historique) => new Set(historique.map(({ Date: jour }) => lireAnnee(jour)).filter((annee) => !Number.isNaN(annee))),
)

const lireAnnee = (jour: string) => Number.parseInt(jour?.slice(0, 4), 10)

import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { decalageMinutes } from '../../shared/fuseaux'
import { FUSEAU_VILLE, historiqueVille } from './historiqueVille'

/**
 * The history of `historiqueVille` as earlier versions would have stored it, with every kind of wrong day: midnights of
 * the first half stamped as if their clock were UTC, nights of a clock change with the length that clocks show, drives
 * stamped a day early, and a midnight that only the saved reading of the card can explain.
 */
export function historiqueAbime(annees: number) {
  const sain = historiqueVille(annees)
  const jours = Object.keys(sain)
  const inexplique = jours.findLast((jour) => jourSemaine(jour) === 4)
  const abime: ActivitesParJour = {}
  for (const [i, jour] of jours.entries()) {
    const [minuit, ...suite] = sain[jour] as [ActiviteCarte, ...ActiviteCarte[]]
    const estAncien = i < jours.length / 2 || duree(jour) !== 1440
    abime[jour] = [
      jour === inexplique ? meconnaitre(minuit) : estAncien ? tamponnerEnLocal(minuit) : minuit,
      ...(jourSemaine(jour) === 2 && !estAncien ? avancerConduite(suite) : suite),
    ]
  }
  // A card says nothing at local midnight.
  const lecture = Object.fromEntries(jours.slice(-28).map((jour) => [jour, sain[jour]!.slice(1)]))
  return { sain, abime, lecture }
}

const jourSemaine = (jour: string) => new Date(jour).getUTCDay()

/** Minutes of a local day. */
function duree(jour: string): number {
  const [debut, fin] = [0, 86_400_000].map((ms) => decalageMinutes(Date.parse(jour) + ms, FUSEAU_VILLE))
  return 1440 + debut! - fin!
}

function tamponnerEnLocal(minuit: ActiviteCarte): ActiviteCarte {
  const { Date: jour, DateTimeUTC, DureeMinutes } = minuit
  return {
    ...minuit,
    DateTimeUTC: `${jour} 00:00:00${DateTimeUTC.slice(19)}`,
    DureeMinutes: DureeMinutes === duree(jour) ? 1440 : DureeMinutes,
  }
}

const reculer = (activite: ActiviteCarte, jours: number): ActiviteCarte => {
  const { DateTimeUTC } = activite
  const avant = new Date(Date.parse(DateTimeUTC.slice(0, 10)) - jours * 86_400_000).toISOString().slice(0, 10)
  return { ...activite, DateTimeUTC: avant + DateTimeUTC.slice(10) }
}

const meconnaitre = (minuit: ActiviteCarte): ActiviteCarte => ({
  ...reculer(minuit, 4),
  Type: 1,
  Activite: 'Disponibilité',
})

function avancerConduite(activites: readonly ActiviteCarte[]): ActiviteCarte[] {
  const conduite = activites.find(({ Type }) => Type === 3)
  return activites.map((activite) => (activite === conduite ? reculer(activite, 1) : activite))
}

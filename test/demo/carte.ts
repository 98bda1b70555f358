import { lireChangement } from '../../renderer/card/decoders/activites'
import type { ActiviteParsee, VehiculeCarte } from '../../renderer/store/conversionActivites'
import { JOUR, MINUTE, utcAffiche } from '../../shared/fuseaux'
import { type Journee, VEHICULES } from '../card/description'
import { type CodeEtape, type Etape, FUSEAU_DEMO, type Tournee } from './emploiDuTemps'

/** What the card and the vehicles record of the driver's days. */

/** The upper bits of an activity change: card out, typed by hand, activity. */
const CHANGEMENTS: Record<CodeEtape, number> = {
  P: 0x0000,
  D: 0x0800,
  T: 0x1000,
  C: 0x1800,
  X: 0x2000,
  R: 0x6000,
  M: 0x7000,
}

/** The daily records of a card from one midnight UTC to another, without a gap. */
export function ecrireJournees(tournees: readonly Tournee[], debut: number, fin: number): Journee[] {
  const journees = new Map<number, { changements: number[]; etapes: Etape[] }>()
  for (const etape of ajouterRepos(tournees, debut, fin)) {
    for (let minuit = Math.floor(etape.debut / JOUR) * JOUR; minuit < etape.fin; minuit += JOUR) {
      const journee = journees.get(minuit) ?? { changements: [], etapes: [] }
      const debutDuJour = Math.max(etape.debut, minuit)
      journee.changements.push(CHANGEMENTS[etape.code] + (debutDuJour - minuit) / MINUTE)
      journee.etapes.push({ ...etape, debut: debutDuJour, fin: Math.min(etape.fin, minuit + JOUR) })
      journees.set(minuit, journee)
    }
  }
  return [...journees].map(([minuit, { changements, etapes }], i) => ({
    date: new Date(minuit).toISOString().slice(0, 10),
    compteur: String(i).padStart(4, '0'),
    distanceKm: calculerKilometres(etapes),
    changements,
  }))
}

function ajouterRepos(tournees: readonly Tournee[], debut: number, fin: number): Etape[] {
  const limites = [debut, ...tournees.flatMap(({ etapes }) => [etapes[0]!.debut, etapes.at(-1)!.fin]), fin]
  const repos = Array.from({ length: limites.length / 2 }, (_, i) => ({
    debut: limites[2 * i]!,
    fin: limites[2 * i + 1]!,
    code: 'R' as const,
  }))
  return [...repos, ...tournees.flatMap(({ etapes }) => etapes)].sort((a, b) => a.debut - b.debut)
}

/** Three quarters of a kilometre each minute at the wheel. */
const calculerKilometres = (etapes: readonly Etape[]) =>
  Math.round(etapes.reduce((km, { code, debut, fin }) => km + (code === 'C' ? (0.75 * (fin - debut)) / MINUTE : 0), 0))

export interface Insertion {
  immatriculation: string
  etapes: readonly Etape[]
  kmDebut: number
  kmFin: number
}

/**
 * The times during which the card was in a vehicle. Week by week the driver changes between the test card's two
 * vehicles, whose odometers go on there.
 */
export function listerInsertions(tournees: readonly Tournee[]): Insertion[] {
  const compteurs = new Map(VEHICULES.toReversed().map(({ immatriculation, kmDebut }) => [immatriculation, kmDebut]))
  const insertions: Insertion[] = []
  for (const { semaine, etapes } of tournees.toReversed()) {
    const immatriculation = semaine % 3 === 0 ? 'AB-123-CD' : 'EF-456-GH'
    for (const groupe of separerInsertions(etapes).reverse()) {
      const kmFin = compteurs.get(immatriculation) ?? 0
      const kmDebut = kmFin - calculerKilometres(groupe)
      compteurs.set(immatriculation, kmDebut)
      insertions.push({ immatriculation, etapes: groupe, kmDebut, kmFin })
    }
  }
  return insertions.reverse()
}

function separerInsertions(etapes: readonly Etape[]): Etape[][] {
  const groupes: Etape[][] = [[]]
  for (const etape of etapes) {
    if (etape.code === 'X' || etape.code === 'M') groupes.push([])
    else groupes.at(-1)!.push(etape)
  }
  return groupes.filter((groupe) => groupe.length > 0)
}

/** To the second, as real cards tell uses. */
export const lireUsage = ({ immatriculation, etapes, kmDebut, kmFin }: Insertion): VehiculeCarte => ({
  immatriculation,
  premierUsage: etapes[0]!.debut + 47_000,
  dernierUsage: etapes.at(-1)!.fin + 8000,
  odometreDebut: kmDebut,
  odometreFin: kmFin,
})

/** Reads the daily records back, as a card read does. */
export function lireJournees(journees: readonly Journee[]): ActiviteParsee[] {
  return journees.flatMap(({ date, distanceKm, changements }) =>
    changements.map((mot) => {
      const { minutes, ...changement } = lireChangement(mot)
      const debut = Date.parse(`${date}T00:00Z`) + minutes * MINUTE
      return {
        date,
        dateTimeUTC: utcAffiche(debut, FUSEAU_DEMO),
        ...changement,
        heure: new Date(debut).toISOString().slice(11, 16),
        minutesDepuisMinuit: minutes,
        distanceJournee: distanceKm,
      }
    }),
  )
}

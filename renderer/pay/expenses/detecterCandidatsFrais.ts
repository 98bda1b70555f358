import { HEURE, JOUR, MINUTE } from '../../../shared/fuseaux'
import { fraisParType, idDetection, type TypeDetection } from '../../store/expenses/detection'
import type { CategorieFrais } from '../../store/expenses/modele'
import { estJourCivil, jourPrecedent } from '../../store/jourCivil'
import type { IntervalleFrais } from './intervallesFrais'

export interface PropositionFrais {
  /** Once the driver changes or deletes a proposal, the registry keeps a line under this name. */
  id: string
  date: string
  categorie: CategorieFrais
  libelle: string
  /** On a snack: the night before was spent away from home. */
  decoucherVeille?: true
}

const proposer = (date: string, type: TypeDetection): PropositionFrais => ({
  id: idDetection(date, type),
  date,
  ...fraisParType[type],
})

/** Meals, baskets, snacks and nights away from the first to the last day, both included, in the order of their ids. */
export const detecterCandidatsFrais = (
  intervalles: readonly IntervalleFrais[],
  joursMarques: Iterable<string>,
  premierJour: string,
  dernierJour: string,
): PropositionFrais[] => ajouterDecouchers(detecterRepas(intervalles), joursMarques, premierJour, dernierJour)

/** Puts the marked nights to what the whole history shows, and keeps the days that are asked for. */
export function ajouterDecouchers(
  repas: readonly PropositionFrais[],
  joursMarques: Iterable<string>,
  premierJour: string,
  dernierJour: string,
): PropositionFrais[] {
  const marques = new Set(joursMarques)
  const decouchers = [...marques].filter(estJourCivil).map((jour) => proposer(jour, 'decoucher'))
  return [...repas, ...decouchers]
    .filter(({ date }) => premierJour <= date && date <= dernierJour)
    .map((proposition) =>
      proposition.categorie === 'casseCroute' && marques.has(jourPrecedent(proposition.date))
        ? { ...proposition, decoucherVeille: true as const }
        : proposition,
    )
    .sort((a, b) => (a.id < b.id ? -1 : 1))
}

/** What ends a duty. */
const REPOS = 9 * HEURE

const minuit = (horloge: number) => Math.floor(horloge / JOUR) * JOUR
const ecrireJour = (horloge: number) => new Date(horloge).toISOString().slice(0, 10)

/** What the activities alone show, over the whole history. */
export function detecterRepas(intervalles: readonly IntervalleFrais[]): PropositionFrais[] {
  const trouvees = new Map<string, PropositionFrais>()
  const ajouter = (horloge: number, type: TypeDetection) => {
    const proposition = proposer(ecrireJour(horloge), type)
    trouvees.set(proposition.id, proposition)
  }

  const nuits: TravailNocturne = new Map()
  let debutService: number | null = null
  /** Of all work so far, the end that comes last, on both clocks. */
  let finTravail = { horloge: 0, reelle: -Infinity }
  let couverture = 0
  const terminerService = () => {
    if (debutService === null) return
    for (let jour = minuit(debutService); jour <= finTravail.horloge; jour += JOUR) {
      const couvre = (de: number, a: number) => debutService! <= jour + de && finTravail.horloge >= jour + a
      if (couvre(11.75 * HEURE, 14.25 * HEURE)) ajouter(jour, 'midi')
      if (couvre(18.75 * HEURE, 21.25 * HEURE)) ajouter(jour, 'soir')
    }
    debutService = null
  }

  for (const intervalle of ordonner(intervalles)) {
    const { debut, fin, travail, repos, debutContinu = debut, finContinue = fin } = intervalle
    // Nobody knows what the driver did meanwhile.
    if (debutContinu > couverture || !(travail || repos)) terminerService()
    if (travail) {
      ajouterTravailNocturne(nuits, intervalle)
      const repose = debutContinu - finTravail.reelle >= REPOS
      if (repose) terminerService()
      if (debutService === null) {
        debutService = debut
        const heure = debut - minuit(debut)
        if (repose && MINUTE <= heure && heure < 5 * HEURE) ajouter(debut, 'casseCroute')
      }
      if (finContinue >= finTravail.reelle) finTravail = { horloge: fin, reelle: finContinue }
    }
    couverture = Math.max(couverture, finContinue)
  }
  terminerService()

  for (const [matin, tranches] of nuits) {
    if (dureeUnion(tranches) >= 4 * HEURE) ajouter(matin, 'nuit')
  }
  return [...trouvees.values()]
}

/** Those with a sensible length, in the order of real time. */
function ordonner(intervalles: readonly IntervalleFrais[]): IntervalleFrais[] {
  const reels = ({ debut, fin, debutContinu = debut, finContinue = fin }: IntervalleFrais) =>
    [debutContinu, finContinue] as const
  return intervalles
    .filter((intervalle) => {
      const [debut, fin] = reels(intervalle)
      const { debut: horlogeDebut, fin: horlogeFin } = intervalle
      return [horlogeDebut, horlogeFin].every(Number.isSafeInteger) && debut < fin && fin - debut <= JOUR
    })
    .sort((a, b) => {
      const [[debutA, finA], [debutB, finB]] = [reels(a), reels(b)]
      return debutA - debutB || finA - finB
    })
}

interface Tranche {
  debut: number
  fin: number
}

/** Work between 22:00 and 07:00, in real time, by the midnight inside that night. */
export type TravailNocturne = Map<number, Tranche[]>

export function ajouterTravailNocturne(nuits: TravailNocturne, intervalle: IntervalleFrais): void {
  const { debut, fin, debutContinu = debut, finContinue = fin } = intervalle
  const [premier, dernier] = [minuit(debut), minuit(fin)]
  const [decalageDebut, decalageFin] = [debut - debutContinu, fin - finContinue]
  for (let matin = premier; matin <= dernier + JOUR; matin += JOUR) {
    // When the clocks change during the work, each end of the night has the offset of its own day.
    const soirDuDernierJour = matin - JOUR === dernier && dernier !== premier
    const matinDuPremierJour = matin === premier && dernier !== premier
    const tranche = {
      debut: Math.max(debutContinu, matin - 2 * HEURE - (soirDuDernierJour ? decalageFin : decalageDebut)),
      fin: Math.min(finContinue, matin + 7 * HEURE - (matinDuPremierJour ? decalageDebut : decalageFin)),
    }
    if (tranche.debut >= tranche.fin) continue
    const tranches = nuits.get(matin)
    if (tranches) tranches.push(tranche)
    else nuits.set(matin, [tranche])
  }
}

/** Milliseconds that the slices cover together: records that overlap count once. */
export function dureeUnion(tranches: readonly Tranche[]): number {
  let duree = 0
  let atteint = -Infinity
  for (const { debut, fin } of tranches.toSorted((a, b) => a.debut - b.debut)) {
    duree += Math.max(0, fin - Math.max(debut, atteint))
    atteint = Math.max(atteint, fin)
  }
  return duree
}

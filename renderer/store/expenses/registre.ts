import { formeStable } from '../formeStable'
import { fusionParCle, valeurPropre } from '../fusionParCle'
import { estJourCivil } from '../jourCivil'
import {
  type CategorieFrais,
  estCategorieFrais,
  estZoneFrais,
  type HistoriqueFrais,
  type RegistreFrais,
  registreFraisVide,
  totalFraisCentimes,
  type ZoneFrais,
} from './modele'
import { estIdentifiantFrais, exiger, validerRegistreFrais } from './validation'

export type BlocFrais = 'lignes' | 'baremes' | 'salaires'

/** What an entry of the block holds. */
export type ValeurFrais<Bloc extends BlocFrais> =
  NonNullable<RegistreFrais[Bloc]> extends Record<string, HistoriqueFrais<infer Valeur>> ? Valeur : never

/** The revisions that no other one replaces: one, or several after edits on devices that did not know of each other. */
export function revisionsFraisActives(historique: HistoriqueFrais<unknown> = {}): string[] {
  const remplacees = new Set(Object.values(historique).flatMap(({ parents }) => parents))
  return Object.keys(historique)
    .filter((id) => !remplacees.has(id))
    .sort()
}

/** Every revision of both registries; conflicts stay to be settled by the driver. */
export function fusionnerRegistresFrais(a?: RegistreFrais, b?: RegistreFrais): RegistreFrais | undefined {
  if (!a && !b) return undefined
  const [x, y] = [validerRegistreFrais(a ?? registreFraisVide()), validerRegistreFrais(b ?? registreFraisVide())]
  return {
    version: 1,
    lignes: fusionnerBloc(x.lignes, y.lignes),
    baremes: fusionnerBloc(x.baremes, y.baremes),
    ...((x.salaires || y.salaires) && { salaires: fusionnerBloc(x.salaires, y.salaires) }),
  }
}

const fusionnerBloc = <V>(a: Record<string, HistoriqueFrais<V>> = {}, b: Record<string, HistoriqueFrais<V>> = {}) =>
  fusionParCle(a, b, (historiqueA = {}, historiqueB = {}) =>
    fusionParCle(historiqueA, historiqueB, (revisionA, revisionB) => {
      if (revisionA && revisionB && formeStable(revisionA) !== formeStable(revisionB)) {
        throw new Error('Collision de révision de frais : aucune version écrasée')
      }
      return (revisionA ?? revisionB)!
    }),
  )

/**
 * The registry with one more revision of an entry. A new entry has no parents; an edit names all current revisions,
 * which also settles a conflict; a deletion is an edit to null.
 */
export function modifierRegistreFrais<Bloc extends BlocFrais>(
  registre: RegistreFrais,
  bloc: Bloc,
  id: string,
  parents: readonly string[],
  valeur: ValeurFrais<Bloc> | null,
  idRevision: string,
  modifieLe: number,
): RegistreFrais {
  const copie = validerRegistreFrais(registre)
  exiger(['lignes', 'baremes', 'salaires'].includes(bloc) && estIdentifiantFrais(id) && estIdentifiantFrais(idRevision))
  copie[bloc] ??= {}
  const entrees = copie[bloc] as Record<string, HistoriqueFrais<unknown>>
  const historique = valeurPropre(entrees, id) ?? {}
  if (Object.hasOwn(historique, idRevision)) throw new Error('Révision de frais déjà utilisée')
  entrees[id] = { ...historique, [idRevision]: { parents: parents.toSorted(), valeur, modifieLe } }
  return validerRegistreFrais(copie)
}

export interface TotalFrais {
  national: number
  international: number
  /** Null while a line of the period is in conflict. */
  total: number | null
  conflits: string[]
}

/** Cents of the expense lines from the first to the last day, both included. */
export function totalRegistreFrais(registre: RegistreFrais, premierJour: string, dernierJour: string): TotalFrais {
  if (!estJourCivil(premierJour) || !estJourCivil(dernierJour) || premierJour > dernierJour) {
    throw new Error('Période de frais invalide')
  }
  const dansPeriode = (date: string) => premierJour <= date && date <= dernierJour
  const sommes = { national: 0, international: 0 }
  const conflits: string[] = []
  for (const [id, historique] of Object.entries(registre.lignes)) {
    const [active = '', ...autres] = revisionsFraisActives(historique)
    if (autres.length > 0) {
      if (Object.values(historique).some(({ valeur }) => valeur && dansPeriode(valeur.date))) conflits.push(id)
      continue
    }
    const ligne = historique[active]?.valeur
    if (!ligne || !dansPeriode(ligne.date)) continue
    sommes[ligne.zone] += totalFraisCentimes(ligne.quantite, ligne.tarifUnitaireCentimes)
  }
  const total = sommes.national + sommes.international
  if (!Number.isSafeInteger(total)) throw new Error('Total de frais trop élevé')
  return { ...sommes, total: conflits.length > 0 ? null : total, conflits: conflits.sort() }
}

export interface TarifTrouve {
  baremeId: string
  dateEffet: string
  centimes: number
}

/** The price of the newest rate table in force that day. */
export function trouverTarifFrais(
  registre: RegistreFrais,
  jour: string,
  categorie: CategorieFrais,
  zone: ZoneFrais,
): TarifTrouve | null {
  exiger(estJourCivil(jour) && estCategorieFrais(categorie) && estZoneFrais(zone))
  const candidats: TarifTrouve[] = []
  for (const [baremeId, historique] of Object.entries(registre.baremes)) {
    const [active = '', ...autres] = revisionsFraisActives(historique)
    if (autres.length > 0) throw new Error('Conflit de barème à résoudre')
    const bareme = historique[active]?.valeur
    const centimes = bareme?.tarifs[categorie]?.[zone]
    if (bareme && centimes !== undefined && bareme.dateEffet <= jour) {
      candidats.push({ baremeId, dateEffet: bareme.dateEffet, centimes })
    }
  }
  const derniereDate = candidats
    .map(({ dateEffet }) => dateEffet)
    .sort()
    .at(-1)
  const [premier = null, second] = candidats.filter(({ dateEffet }) => dateEffet === derniereDate)
  if (second) throw new Error('Plusieurs barèmes à la même date')
  return premier
}

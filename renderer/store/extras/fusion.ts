import { fusionnerRegistresFrais } from '../expenses/registre'
import { formeStable } from '../formeStable'
import { fusionParCle } from '../fusionParCle'
import { fusionnerPlacesGnss, fusionnerPlacesSites } from '../places'
import { CHAMPS_CONNUS, type SyncExtras, type SyncSalaire } from './syncExtras'

/**
 * What both records of a driver tell; of an entry that both hold, the later change.
 *
 * Two computers reach the same entries in whatever order they merge. Callers pass the received record as `a`: its fields
 * that this version does not know come first.
 */
export function mergeExtras(a: SyncExtras, b: SyncExtras): SyncExtras {
  if (a.cardNumber !== b.cardNumber) throw new Error('Cartes différentes')
  const facultatifs = {
    decouches: fusionnerBloc(a.decouches, b.decouches, 'marque'),
    conges: fusionnerBloc(a.conges, b.conges, 'periode'),
    salaire: fusionnerSalaire(a.salaire, b.salaire),
    frais: fusionnerRegistresFrais(a.frais, b.frais),
    activityCorrections: plusRecente(a.activityCorrections, b.activityCorrections, 'entries'),
  }
  return {
    ...champsInconnus(b),
    ...champsInconnus(a),
    version: 1,
    cardNumber: a.cardNumber,
    notes: fusionnerBloc(a.notes, b.notes, 'text') ?? {},
    activitiesUpdatedAt: Math.max(a.activitiesUpdatedAt, b.activitiesUpdatedAt),
    placesGnss: fusionnerPlacesGnss(a.placesGnss, b.placesGnss),
    placesSites: fusionnerPlacesSites(a.placesSites, b.placesSites),
    ...Object.fromEntries(Object.entries(facultatifs).filter(([, bloc]) => bloc !== undefined)),
  }
}

const champsInconnus = (extras: SyncExtras) =>
  Object.fromEntries(Object.entries(extras).filter(([champ]) => !CHAMPS_CONNUS.includes(champ)))

function fusionnerBloc<Contenu extends string, Entree extends EntreeAvec<Contenu>>(
  a: Record<string, Entree> | undefined,
  b: Record<string, Entree> | undefined,
  contenu: Contenu,
): Record<string, Entree> | undefined {
  if (!a && !b) return undefined
  return fusionParCle(a ?? {}, b ?? {}, (entreeA, entreeB) => plusRecente(entreeA, entreeB, contenu) as Entree)
}

type EntreeAvec<Contenu extends string> = { updatedAt: number } & { [cle in Contenu]: unknown }

/** At equal times the greater text wins: any rule would do that both computers follow. */
function plusRecente<Contenu extends string, Entree extends EntreeAvec<Contenu>>(
  a: Entree | undefined,
  b: Entree | undefined,
  contenu: Contenu,
): Entree | undefined {
  if (!a || !b) return a ?? b
  if (a.updatedAt !== b.updatedAt) return a.updatedAt > b.updatedAt ? a : b
  return formeStable(a[contenu]) >= formeStable(b[contenu]) ? a : b
}

/** Of two grids without a time, the one that somebody filled in. */
function fusionnerSalaire(a: SyncSalaire | undefined, b: SyncSalaire | undefined): SyncSalaire | undefined {
  if (a && b && a.updatedAt === b.updatedAt && grilleRenseignee(a) !== grilleRenseignee(b)) {
    return grilleRenseignee(a) ? a : b
  }
  return plusRecente(a, b, 'grille')
}

const grilleRenseignee = ({ grille }: SyncSalaire) => grille.tauxHoraire > 0

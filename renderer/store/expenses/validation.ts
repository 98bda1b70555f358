import { estObjet } from '../fichiers'
import { estJourCivil } from '../jourCivil'
import {
  estCategorieFrais,
  estEntierFrais,
  estZoneFrais,
  type HistoriqueFrais,
  type RegistreFrais,
  totalFraisCentimes,
} from './modele'

/** A copy of the registry, which may come from a file or another device; anything unexpected in it is refused. */
export function validerRegistreFrais(valeur: unknown): RegistreFrais {
  exiger(estObjet(valeur))
  const { version, lignes, baremes, ...reste } = valeur
  exiger(version === 1)
  verifierBloc(lignes, verifierLigne)
  verifierBloc(baremes, verifierBareme)
  if ('salaires' in reste) {
    verifierBloc(reste.salaires, (salaire) => exiger(aExactement(salaire, 'registre') && estBooleen(salaire.registre)))
    exiger(Object.keys(reste.salaires as object).every((mois) => estJourCivil(`${mois}-01`)))
  }
  exiger(Object.keys(reste).every((cle) => cle === 'salaires'))
  return structuredClone(valeur) as unknown as RegistreFrais
}

export function exiger(condition: boolean): asserts condition {
  if (!condition) throw new Error('Registre de frais invalide')
}

export const estIdentifiantFrais = (valeur: unknown): valeur is string =>
  typeof valeur === 'string' && /^[A-Za-z0-9][A-Za-z0-9:._-]{0,159}$/.test(valeur)

const estBooleen = (valeur: unknown) => typeof valeur === 'boolean'

const estTexte = (valeur: unknown, longueurMax: number): valeur is string =>
  typeof valeur === 'string' && valeur.length <= longueurMax

function aExactement<Cle extends string>(valeur: unknown, ...cles: Cle[]): valeur is Record<Cle, unknown> {
  return (
    estObjet(valeur) && Object.keys(valeur).length === cles.length && cles.every((cle) => Object.hasOwn(valeur, cle))
  )
}

function verifierBloc(bloc: unknown, verifierValeur: (valeur: unknown) => void): void {
  exiger(estObjet(bloc))
  for (const [id, historique] of Object.entries(bloc)) {
    exiger(estIdentifiantFrais(id) && estObjet(historique) && Object.keys(historique).length > 0)
    for (const [idRevision, revision] of Object.entries(historique)) {
      exiger(estIdentifiantFrais(idRevision) && aExactement(revision, 'parents', 'valeur', 'modifieLe'))
      const { parents, valeur, modifieLe } = revision
      exiger(estEntierFrais(modifieLe) && Array.isArray(parents) && new Set(parents).size === parents.length)
      exiger(parents.every((parent) => estIdentifiantFrais(parent) && Object.hasOwn(historique, parent)))
      if (valeur !== null) verifierValeur(valeur)
    }
    exiger(estSansCycle(historique as HistoriqueFrais<unknown>))
  }
}

/** Releases every revision whose parents are all released: those of a circle never are. */
function estSansCycle(historique: HistoriqueFrais<unknown>): boolean {
  const revisions = Object.entries(historique)
  const attendus = new Map(revisions.map(([id, { parents }]) => [id, parents.length]))
  const liberees = revisions.filter(([, { parents }]) => parents.length === 0).map(([id]) => id)
  for (const liberee of liberees) {
    for (const [id, { parents }] of revisions) {
      if (!parents.includes(liberee)) continue
      const restants = (attendus.get(id) ?? 0) - 1
      attendus.set(id, restants)
      if (restants === 0) liberees.push(id)
    }
  }
  return liberees.length === revisions.length
}

function verifierLigne(ligne: unknown): void {
  exiger(
    aExactement(
      ligne,
      'date',
      'categorie',
      'zone',
      'quantite',
      'tarifUnitaireCentimes',
      'baremeId',
      'origine',
      'commentaire',
    ),
  )
  const { quantite, tarifUnitaireCentimes, baremeId, origine } = ligne
  exiger(estJourCivil(ligne.date) && estCategorieFrais(ligne.categorie) && estZoneFrais(ligne.zone))
  exiger(estEntierFrais(quantite) && quantite > 0 && estEntierFrais(tarifUnitaireCentimes))
  exiger(baremeId === null || estIdentifiantFrais(baremeId))
  exiger((origine === 'manuel' || origine === 'detecte') && estTexte(ligne.commentaire, 2000))
  totalFraisCentimes(quantite, tarifUnitaireCentimes)
}

function verifierBareme(bareme: unknown): void {
  exiger(aExactement(bareme, 'libelle', 'dateEffet', 'tarifs'))
  const { libelle, dateEffet, tarifs } = bareme
  exiger(estTexte(libelle, 200) && libelle.trim() !== '' && estJourCivil(dateEffet))
  exiger(estObjet(tarifs) && Object.keys(tarifs).length > 0)
  for (const [categorie, tarif] of Object.entries(tarifs)) {
    exiger(estCategorieFrais(categorie) && aExactement(tarif, 'national', 'international'))
    exiger(estEntierFrais(tarif.national) && estEntierFrais(tarif.international))
  }
}

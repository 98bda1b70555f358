import { fraisParType, idDetection, lireIdDetection } from '../../store/expenses/detection'
import {
  type BaremeFrais,
  type CategorieFrais,
  estEntierFrais,
  type HistoriqueFrais,
  type LigneFrais,
  type RegistreFrais,
  registreFraisVide,
} from '../../store/expenses/modele'
import { baremeReference2026, majorerInternational } from '../../store/expenses/reference2026'
import { revisionsFraisActives } from '../../store/expenses/registre'
import { jourPrecedent } from '../../store/jourCivil'
import type { GrilleSalaire } from '../../store/salaire'
import type { PropositionFrais } from './detecterCandidatsFrais'

/**
 * The expense registry as pages and reports count it, in the registry's own form: one revision per line, one rate table,
 * and the detected expenses that no stored line covers.
 */
export function fraisSimples(
  registre: RegistreFrais,
  propositions: readonly PropositionFrais[] = [],
  parDefaut: BaremeFrais = tarifsFraisExistants(),
): RegistreFrais {
  const vue = registreFraisVide()
  const tarifs = fusionnerTarifs(registre, parDefaut)
  const stockees: [id: string, ligne: LigneFrais][] = []
  for (const [id, historique] of Object.entries(registre.lignes)) {
    const idRevision = derniereRevisionFrais(historique)
    const revision = idRevision && historique[idRevision]
    if (!revision) continue
    vue.lignes[id] = { [idRevision]: { ...revision, parents: [] } }
    if (revision.valeur) stockees.push([id, revision.valeur])
  }

  for (const { id, date, categorie, libelle } of nonCouvertes(registre, stockees, propositions)) {
    const valeur: LigneFrais = {
      date,
      categorie,
      zone: 'national',
      quantite: 1,
      tarifUnitaireCentimes: tarifs[categorie]?.national ?? 0,
      baremeId: null,
      origine: 'detecte',
      commentaire: libelle,
    }
    vue.lignes[id] = { detection: { parents: [], valeur, modifieLe: 0 } }
  }
  vue.baremes.tarifs = { affichage: { parents: [], valeur: { ...MES_TARIFS, tarifs }, modifieLe: 0 } }
  return vue
}

/** The name and date of the one rate table that the driver edits: it is in force on every day. */
export const MES_TARIFS = { libelle: 'Mes tarifs', dateEffet: '0001-01-01' }

/** Of the revisions that no other replaces, the latest; devices may have changed the same entry side by side. */
export function derniereRevisionFrais(historique: HistoriqueFrais<unknown>): string | undefined {
  const modifieLe = (id: string) => historique[id]?.modifieLe ?? 0
  // They come in the order of their names, which decides between equal times.
  return revisionsFraisActives(historique).reduce<string | undefined>(
    (derniere, id) => (derniere !== undefined && modifieLe(derniere) > modifieLe(id) ? derniere : id),
    undefined,
  )
}

/** The rates of a driver who has set none: those of 2026, with what his pay grid says of meals and nights. */
export function tarifsFraisExistants(grille: Partial<GrilleSalaire> = {}): BaremeFrais {
  const { tarifs } = baremeReference2026()
  const fixer = (categorie: CategorieFrais, national: number) => {
    tarifs[categorie] = { national, international: majorerInternational(national) }
  }
  fixer('decoucher', (tarifs.grandDeplacement1Repas?.national ?? 0) - (tarifs.repas?.national ?? 0))
  const { repasJour, panierRepasNuit, prixDecouche, petitDejeuner } = grille
  const saisis = [
    ['repas', repasJour],
    ['repasUniqueNuit', panierRepasNuit],
    // Grids are created with 0 there, which means that nothing was entered.
    ['decoucher', prixDecouche || undefined],
    ['petitDejeuner', petitDejeuner],
  ] as const
  for (const [categorie, euros] of saisis) {
    const centimes = typeof euros === 'number' && Math.round(euros * 100)
    if (estEntierFrais(centimes)) fixer(categorie, centimes)
  }
  return { ...MES_TARIFS, tarifs }
}

/** Later tables replace earlier ones category by category; the driver's own table has the last word. */
function fusionnerTarifs(registre: RegistreFrais, parDefaut: BaremeFrais): BaremeFrais['tarifs'] {
  const baremes = Object.entries(registre.baremes).flatMap(([id, historique]) => {
    const revision = historique[derniereRevisionFrais(historique) ?? '']
    return revision?.valeur ? { id, modifieLe: revision.modifieLe, ...revision.valeur } : []
  })
  baremes.sort(
    (a, b) =>
      Number(a.id === 'tarifs') - Number(b.id === 'tarifs') ||
      comparer(a.dateEffet, b.dateEffet) ||
      a.modifieLe - b.modifieLe ||
      comparer(a.id, b.id),
  )
  return Object.assign({}, parDefaut.tarifs, ...baremes.map(({ tarifs }) => tarifs))
}

const comparer = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1)

const FORFAITS: Partial<Record<CategorieFrais, readonly CategorieFrais[]>> = {
  grandDeplacement1Repas: ['repas', 'decoucher'],
  grandDeplacement2Repas: ['repas', 'repas', 'decoucher'],
}

/** The proposals that the stored lines leave to be paid. */
function nonCouvertes(
  registre: RegistreFrais,
  stockees: readonly [id: string, ligne: LigneFrais][],
  propositions: readonly PropositionFrais[],
): PropositionFrais[] {
  const estStockee = (id: string) => Object.hasOwn(registre.lignes, id)
  const restantes = propositions.filter(({ id }) => !estStockee(id)).sort((a, b) => comparer(a.id, b.id))

  const jours = (...categories: CategorieFrais[]) =>
    new Set(
      [...stockees.map(([, ligne]) => ligne), ...restantes]
        .filter(({ categorie }) => categories.includes(categorie))
        .map(({ date }) => date),
    )
  const paniers = jours('repasUniqueNuit')
  const decouchers = jours('decoucher', 'grandDeplacement1Repas', 'grandDeplacement2Repas')
  const casseCroutes = new Set(
    stockees.filter(([, { categorie }]) => categorie === 'casseCroute').map(([, { date }]) => date),
  )
  const couverture = compterCouverture(stockees)

  return restantes.filter(({ date, categorie, decoucherVeille }) => {
    const veille = jourPrecedent(date)
    if (categorie === 'casseCroute') {
      if (casseCroutes.has(date) || paniers.has(date) || decouchers.has(veille)) return false
      // The night itself may lie outside the period; once its line is stored, that line alone counts.
      if (decoucherVeille && !estStockee(idDetection(veille, 'decoucher'))) return false
    }
    if (categorie === 'repasUniqueNuit' && casseCroutes.has(date)) return false
    const cle = `${date} ${categorie}`
    const couvertes = couverture.get(cle) ?? 0
    if (couvertes > 0) couverture.set(cle, couvertes - 1)
    return couvertes === 0
  })
}

/** How many detected expenses of a day and category are already paid by stored lines. */
function compterCouverture(stockees: readonly [id: string, ligne: LigneFrais][]): Map<string, number> {
  const couverture = new Map<string, number>()
  for (const [id, { date, categorie, quantite }] of stockees) {
    const detection = lireIdDetection(id)
    const contenu = FORFAITS[categorie] ?? (detection ? [] : [categorie])
    const ajouter = (couverte: CategorieFrais, nombre: number) => {
      const cle = `${date} ${couverte}`
      couverture.set(cle, (couverture.get(cle) ?? 0) + nombre)
    }
    for (const couverte of contenu) ajouter(couverte, quantite)
    // A detected expense that was changed into a bundle already stands in its own place.
    const remplacee = detection?.jour === date ? fraisParType[detection.type].categorie : undefined
    if (remplacee && contenu.includes(remplacee)) ajouter(remplacee, -1)
  }
  return couverture
}

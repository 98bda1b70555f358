import { expect, it } from 'vitest'
import { REPAS } from '../../../test/frais'
import { creerHasard } from '../../../test/hasard'
import { formeStable } from '../formeStable'
import { type BaremeFrais, type LigneFrais, type RegistreFrais, registreFraisVide } from './modele'
import { baremeReference2026, tarifFrais2026 } from './reference2026'
import {
  fusionnerRegistresFrais,
  modifierRegistreFrais,
  revisionsFraisActives,
  totalRegistreFrais,
  trouverTarifFrais,
} from './registre'
import { validerRegistreFrais } from './validation'

const ligne = (champs: Partial<LigneFrais> = {}): LigneFrais => ({ ...REPAS, date: '2026-02-10', ...champs })

const revision = (valeur: unknown, parents: string[] = [], modifieLe = 1) => ({ parents, valeur, modifieLe })

it('leaves a line changed on two devices out of the total until an edit names both changes', () => {
  const depart = modifierRegistreFrais(registreFraisVide(), 'lignes', 'midi', [], ligne(), 'r1', 1)
  const surPortable = modifierRegistreFrais(depart, 'lignes', 'midi', ['r1'], ligne({ quantite: 2 }), 'r2', 2)
  const surFixe = modifierRegistreFrais(depart, 'lignes', 'midi', ['r1'], null, 'r3', 3)
  const soir = ligne({ zone: 'international', tarifUnitaireCentimes: 1930 })
  const fusion = modifierRegistreFrais(
    fusionnerRegistresFrais(surPortable, surFixe)!,
    'lignes',
    'soir',
    [],
    soir,
    's1',
    4,
  )

  const total = (registre: RegistreFrais) => totalRegistreFrais(registre, '2026-02-10', '2026-02-10')
  expect(total(fusion)).toEqual({ national: 0, international: 1930, total: null, conflits: ['midi'] })
  const actives = revisionsFraisActives(fusion.lignes.midi)
  const regle = modifierRegistreFrais(fusion, 'lignes', 'midi', actives, ligne({ quantite: 3 }), 'r4', 5)
  expect(total(regle)).toEqual({ national: 4908, international: 1930, total: 6838, conflits: [] })
  expect(totalRegistreFrais(regle, '2026-02-11', '2026-02-28').total).toBe(0)
  expect(() => totalRegistreFrais(regle, '2026-02-11', '2026-02-10')).toThrow('Période de frais invalide')
})

it.each([
  ['repasUniqueNuit', 'national', 981],
  ['repasUniqueNuit', 'international', 1158],
  ['grandDeplacement2Repas', 'international', 8103],
] as const)('the 2026 rate of %s, %s, is %i cents', (categorie, zone, centimes) => {
  expect(tarifFrais2026(categorie, zone)).toBe(centimes)
  expect(baremeReference2026().tarifs[categorie]?.[zone]).toBe(centimes)
})

it('has no 2026 rate for a night alone', () => {
  expect(() => tarifFrais2026('decoucher', 'national')).toThrow('Catégorie ou zone de frais invalide')
  expect(() => tarifFrais2026('constructor' as 'repas', 'national')).toThrow('Catégorie ou zone de frais invalide')
})

it('takes the price of the newest rate table in force', () => {
  const bareme = (dateEffet: string, national: number): BaremeFrais => ({
    libelle: 'Accord',
    dateEffet,
    tarifs: { repas: { national, international: 2000 } },
  })
  let registre = modifierRegistreFrais(registreFraisVide(), 'baremes', 'jan', [], bareme('2026-01-01', 1600), 'r1', 1)
  registre = modifierRegistreFrais(registre, 'baremes', 'mars', [], bareme('2026-03-01', 1700), 'r1', 1)
  expect(trouverTarifFrais(registre, '2026-02-28', 'repas', 'national')).toMatchObject({
    baremeId: 'jan',
    centimes: 1600,
  })
  expect(trouverTarifFrais(registre, '2026-03-01', 'repas', 'national')).toMatchObject({
    baremeId: 'mars',
    centimes: 1700,
  })
  expect(trouverTarifFrais(registre, '2026-03-01', 'casseCroute', 'national')).toBeNull()

  const double = modifierRegistreFrais(registre, 'baremes', 'mars2', [], bareme('2026-03-01', 1800), 'r1', 1)
  expect(() => trouverTarifFrais(double, '2026-03-01', 'repas', 'national')).toThrow('Plusieurs barèmes à la même date')
  const conflit = modifierRegistreFrais(registre, 'baremes', 'jan', [], null, 'r2', 2)
  expect(() => trouverTarifFrais(conflit, '2026-03-01', 'repas', 'national')).toThrow('Conflit de barème à résoudre')
})

const INVALIDE = 'Registre de frais invalide'
const avecLigne = (champs: object) => ({
  ...registreFraisVide(),
  lignes: { a: { r1: revision({ ...ligne(), ...champs }) } },
})
const avecHistorique = (historique: object) => ({ ...registreFraisVide(), lignes: { a: historique } })

it.each([
  { cas: 'another version', registre: { ...registreFraisVide(), version: 2 }, message: INVALIDE },
  { cas: 'an unknown block', registre: { ...registreFraisVide(), autres: {} }, message: INVALIDE },
  { cas: 'no quantity', registre: avecLigne({ quantite: 0 }), message: INVALIDE },
  { cas: 'a price with a fraction', registre: avecLigne({ tarifUnitaireCentimes: 16.36 }), message: INVALIDE },
  { cas: 'an extra field', registre: avecLigne({ devise: 'EUR' }), message: INVALIDE },
  { cas: 'a day that does not exist', registre: avecLigne({ date: '2026-02-29' }), message: INVALIDE },
  {
    cas: 'an amount that no number holds exactly',
    registre: avecLigne({ quantite: 2 ** 40, tarifUnitaireCentimes: 2 ** 20 }),
    message: 'Quantité ou tarif de frais invalide',
  },
  { cas: 'an entry without a revision', registre: avecHistorique({}), message: INVALIDE },
  {
    cas: 'revisions that replace each other',
    registre: avecHistorique({ r1: revision(null, ['r2']), r2: revision(null, ['r1']) }),
    message: INVALIDE,
  },
  {
    cas: 'a parent from nowhere',
    registre: avecHistorique({ r1: revision(null, ['constructor']) }),
    message: INVALIDE,
  },
  {
    cas: 'a month that is none',
    registre: { ...registreFraisVide(), salaires: { '2026-13': { r1: revision(null) } } },
    message: INVALIDE,
  },
])('refuses a registry with $cas', ({ registre, message }) => {
  expect(() => validerRegistreFrais(registre)).toThrow(message)
})

/** The same entries edited at random on devices that know only a part of each other's revisions. */
function appareils(graine: number): RegistreFrais[] {
  const hasard = creerHasard(graine)
  const registres = [registreFraisVide(), registreFraisVide(), registreFraisVide()]
  for (let n = 0; n < 40; n++) {
    const appareil = hasard(0, 2)
    const registre = registres[appareil]!
    const id = ['constructor', 'midi', 'soir', 'detecte:2026-02-10:repas'][hasard(0, 3)]!
    const historique = Object.hasOwn(registre.lignes, id) ? registre.lignes[id] : undefined
    const valeur = hasard(0, 5) === 0 ? null : ligne({ quantite: hasard(1, 9) })
    const actives = revisionsFraisActives(historique)
    registres[appareil] = modifierRegistreFrais(registre, 'lignes', id, actives, valeur, `r${n}`, n)
    if (hasard(0, 9) === 0) registres[appareil] = fusionnerRegistresFrais(registres[appareil], registres[hasard(0, 2)])!
  }
  return registres
}

it('merges to the same registry in any order, and loses no revision', () => {
  const revisions = (registre?: RegistreFrais) =>
    Object.entries(registre?.lignes ?? {}).flatMap(([id, historique]) =>
      Object.keys(historique).map((r) => `${id} ${r}`),
    )
  for (let graine = 1; graine <= 50; graine++) {
    const [a, b, c] = appareils(graine)
    const fusion = fusionnerRegistresFrais(fusionnerRegistresFrais(a, b), c)
    expect(formeStable(fusion)).toBe(formeStable(fusionnerRegistresFrais(c, fusionnerRegistresFrais(b, a))))
    expect(fusionnerRegistresFrais(fusion, a)).toEqual(fusion)
    expect(new Set(revisions(fusion))).toEqual(new Set([a, b, c].flatMap(revisions)))
  }
})

it('never replaces a revision by another one of the same name', () => {
  const [a, b] = [1, 2].map((modifieLe) =>
    modifierRegistreFrais(registreFraisVide(), 'lignes', 'a', [], null, 'r1', modifieLe),
  )
  expect(() => fusionnerRegistresFrais(a, b)).toThrow('Collision de révision de frais : aucune version écrasée')
  expect(() => modifierRegistreFrais(a!, 'lignes', 'a', [], null, 'r1', 3)).toThrow('Révision de frais déjà utilisée')
})

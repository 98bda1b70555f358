import { beforeEach, expect, it } from 'vitest'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { CARTE } from '../../../test/cartes'
import { installerHostBridge } from '../../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../../test/installations'
import { lireNotation } from '../../../test/notation'
import { appliquerOverrides } from '../../store/corrections'
import { type LigneFrais, registreFraisVide } from '../../store/expenses/modele'
import { modifierRegistreFrais, totalRegistreFrais } from '../../store/expenses/registre'
import { creerSalaireParDefaut } from '../../store/salaire'
import { chargerFraisPeriode, chargerPropositionsFrais } from './chargerFrais'
import { detecterCandidatsFrais } from './detecterCandidatsFrais'
import { eurosVersCentimes, exporterFraisCsv, lignesFraisPeriode } from './fraisPresentation'
import { fraisSimples, tarifsFraisExistants } from './fraisSimples'
import { intervallesFraisDepuisActivites } from './intervallesFrais'

const JANVIER = ['2026-01-01', '2026-01-31'] as const
const DEUX_JOURS = lireNotation('C4h30 R45 C6h R13h45 T1h C16h30', '2026-01-05T03:00+01:00')

/** "05 midi": what a history shows in the month in which it begins. */
function detecter(activites: readonly ActiviteCarte[], marques: string[] = []) {
  const mois = activites[0]!.Date.slice(0, 7)
  return detecterCandidatsFrais(intervallesFraisDepuisActivites(activites), marques, `${mois}-01`, `${mois}-31`)
}
const nommer = (propositions: { id: string }[]) => propositions.map(({ id }) => id.slice(16).replace(':', ' '))

it('finds meals, night baskets, snacks and nights away', () => {
  const propositions = detecter(DEUX_JOURS, ['2026-01-05', '2026-02-30', '2026-02-01'])
  expect(nommer(propositions)).toEqual([
    '05 casseCroute',
    '05 decoucher',
    '05 midi',
    '05 nuit',
    '06 casseCroute',
    '06 midi',
    '06 soir',
  ])
  expect(propositions.filter(({ decoucherVeille }) => decoucherVeille).map(({ date }) => date)).toEqual(['2026-01-06'])
})

it.each([
  { cas: 'a duty from 06:00 to 14:15', histoire: 'C8h15', debut: '06:00', attendu: ['05 midi'] },
  { cas: 'a duty that ends a minute earlier', histoire: 'C8h14', debut: '06:00', attendu: [] },
  { cas: 'a duty that begins at 11:46', histoire: 'C9h28', debut: '11:46', attendu: [] },
  { cas: 'nine hours of rest in two parts', histoire: 'C1h R5h R4h C1h', debut: '06:00', attendu: [] },
  { cas: 'a minute less than nine hours', histoire: 'C1h R5h R3h59 C1h', debut: '06:00', attendu: ['05 midi'] },
  { cas: 'hours that nobody filled in', histoire: 'C1h R8hx C1h', debut: '06:00', attendu: [] },
  { cas: 'four hours of the night', histoire: 'D4h', debut: '22:00', attendu: ['06 nuit'] },
  { cas: 'a minute less', histoire: 'D3h59', debut: '22:00', attendu: [] },
  { cas: 'a start at 00:00', histoire: 'T1h', debut: '00:00', attendu: [] },
  { cas: 'a start at 00:01', histoire: 'T1h', debut: '00:01', attendu: ['05 casseCroute'] },
])('detects after $cas: $attendu', ({ histoire, debut, attendu }) => {
  expect(nommer(detecter(lireNotation(histoire, `2026-01-05T${debut}+01:00`)))).toEqual(attendu)
})

it('counts the hours of a night in real time', () => {
  // From 00:30 to 05:00, when the clocks skip an hour, and to 04:00, when they repeat one.
  expect(nommer(detecter(lireNotation('C3h30', '2026-03-29T00:30+01:00')))).toEqual(['29 casseCroute'])
  const nuitLongue = lireNotation('C4h30', '2026-10-25T00:30+02:00')
  expect(nommer(detecter(nuitLongue))).toEqual(['25 casseCroute', '25 nuit'])
  // The second vehicle of the night begins in the hour that comes twice; its record tells no offset.
  const [avant, apres] = lireNotation('C2h C2h30', '2026-10-25T00:30+02:00')
  const coupee = { ...apres!, DateTimeUTC: apres!.DateTimeUTC.replace(/ UTC.*/, ' UTC') }
  expect(nommer(detecter([avant!, coupee]))).toEqual(['25 casseCroute', '25 nuit'])
})

it('begins a new duty after work that was added over a recorded rest', () => {
  const samedi = {
    id: 'a',
    dateJour: '2026-01-10',
    minutesDepuisMinuit: 480,
    nouvelleActivite: 'Travail',
    dateModification: '',
    isManuelle: true,
    dureeMinutes: 120,
  }
  const carte = lireNotation('R24h R4h C5h', '2026-01-10T01:00+01:00')
  expect(detecter(appliquerOverrides(carte, [samedi]))).toEqual([])
})

const FORFAIT: LigneFrais = {
  date: '2026-01-05',
  categorie: 'grandDeplacement2Repas',
  zone: 'national',
  quantite: 1,
  tarifUnitaireCentimes: 6867,
  baremeId: null,
  origine: 'manuel',
  commentaire: '',
}
const REPAS: LigneFrais = { ...FORFAIT, categorie: 'repas', tarifUnitaireCentimes: 1500 }
const CASSE_CROUTE: LigneFrais = { ...FORFAIT, categorie: 'casseCroute', tarifUnitaireCentimes: 887 }

it.each<{ cas: string; id: string; ligne: LigneFrais | null; lignes: string; total: number }>([
  {
    cas: 'nothing stored',
    id: '',
    ligne: null,
    lignes: '05 decoucher, 05 midi, 05 nuit, 06 midi, 06 soir',
    total: 9354,
  },
  { cas: 'a bundle added', id: 'a', ligne: FORFAIT, lignes: 'a, 05 nuit, 06 midi, 06 soir', total: 11030 },
  {
    cas: 'a meal changed into a bundle',
    id: 'detecte:2026-01-05:midi',
    ligne: { ...FORFAIT, origine: 'detecte', commentaire: 'Repas du midi' },
    lignes: '05 midi, 05 nuit, 06 midi, 06 soir',
    total: 11030,
  },
  {
    cas: 'one of two meals added by hand',
    id: 'a',
    ligne: { ...REPAS, date: '2026-01-06' },
    lignes: '05 decoucher, 05 midi, 05 nuit, a, 06 soir',
    total: 9258,
  },
  {
    cas: 'the night away deleted: the snack of the next morning is due',
    id: 'detecte:2026-01-05:decoucher',
    ligne: null,
    lignes: '05 midi, 05 nuit, 06 casseCroute, 06 midi, 06 soir',
    total: 6646,
  },
  {
    cas: 'a snack in place of the night basket',
    id: 'a',
    ligne: CASSE_CROUTE,
    lignes: 'a, 05 decoucher, 05 midi, 06 midi, 06 soir',
    total: 9270,
  },
])('lists what is due with $cas', ({ id, ligne, lignes, total }) => {
  const vide = registreFraisVide()
  const registre = id ? modifierRegistreFrais(vide, 'lignes', id, [], ligne, 'r', 1) : vide
  // The month begins after the night before: the snack knows of it all the same.
  const propositions = detecter(DEUX_JOURS, ['2026-01-05'])
  const vue = fraisSimples(registre, propositions, tarifsFraisExistants(creerSalaireParDefaut()))
  const noms = lignesFraisPeriode(vue, ...JANVIER).map(({ id }) => (id === 'a' ? id : nommer([{ id }])[0]))
  expect(noms.join(', ')).toBe(lignes)
  expect(totalRegistreFrais(vue, ...JANVIER).total).toBe(total)
  expect(fraisSimples(vue)).toEqual(vue)
})

it('takes the latest of two edits, and the rates of the driver before all others', () => {
  const bareme = (national: number, dateEffet: string) => ({
    libelle: 'Tarifs',
    dateEffet,
    tarifs: { repas: { national, international: national } },
  })
  let registre = registreFraisVide()
  registre = modifierRegistreFrais(registre, 'lignes', 'a', [], FORFAIT, 'z', 1)
  registre = modifierRegistreFrais(registre, 'lignes', 'a', [], REPAS, 'y', 2)
  registre = modifierRegistreFrais(registre, 'baremes', 'tarifs', [], bareme(1, '0001-01-01'), 'r', 1)
  registre = modifierRegistreFrais(registre, 'baremes', 'autre', [], bareme(2, '2026-01-01'), 'r', 2)
  const vue = fraisSimples(registre)
  expect(lignesFraisPeriode(vue, ...JANVIER)).toEqual([{ id: 'a', parents: ['y'], valeur: REPAS }])
  expect(vue.baremes.tarifs?.affichage?.valeur?.tarifs).toMatchObject({
    repas: { national: 1, international: 1 },
    decoucher: { national: 3595, international: 4242 },
  })
})

it.each([
  ['12,5', 1250],
  [' 0.05 ', 5],
  ['13,20 €', 1320],
  ['12,345', null],
  ['1 000', null],
  ['-3', null],
  ['', null],
  ['90071992547409.92', null],
])('reads the amount %j', (texte, centimes) => {
  if (centimes === null) expect(() => eurosVersCentimes(texte)).toThrow(/montant|Montant/)
  else expect(eurosVersCentimes(texte)).toBe(centimes)
})

it('writes a file that spreadsheets open as it is meant', () => {
  const exporter = (commentaire: string, langue?: string) => {
    const ligne = { ...REPAS, quantite: 2, commentaire }
    const registre = modifierRegistreFrais(registreFraisVide(), 'lignes', 'a', [], ligne, 'r', 1)
    const textes = { entetes: ['D'], nomCategorie: () => 'C', nomZone: () => 'Z', langue }
    return exporterFraisCsv(registre, ...JANVIER, textes)
  }
  expect(exporter('Péage ; "A7"\nretour')).toBe(
    '\uFEFFD\r\n2026-01-05;C;Z;2;"15,00";"30,00";"Péage ; ""A7""\nretour"\r\n',
  )
  expect(exporter('=1+1', 'en')).toBe("\uFEFFD\r\n2026-01-05,C,Z,2,15.00,30.00,'=1+1\r\n")
})

beforeEach(() => void Object.assign(globalThis, { window: new EventTarget() }))

it('loads the expenses of a period, and never takes an unreadable history for an empty one', async () => {
  const { dossier } = await installerHostBridge()
  const historique = `exports/${CARTE}/activites_traitees_20260601_000000.json`
  await ecrireFichiers(dossier, {
    ...installation(JEAN),
    [`exports/${CARTE}/decouches.json`]: { '2026-01-05': true },
    [historique]: { '2026-01-05': DEUX_JOURS },
  })
  const frais = await chargerFraisPeriode(CARTE, '2026-01-06', '2026-01-06')
  expect(frais.map(({ commentaire, tarifUnitaireCentimes }) => [commentaire, tarifUnitaireCentimes])).toEqual([
    ['Repas du midi', 1596],
    ['Repas du soir', 1596],
  ])
  await ecrireFichiers(dossier, { [historique]: [] })
  await expect(chargerPropositionsFrais(CARTE)).rejects.toThrow('Activités illisibles')
})

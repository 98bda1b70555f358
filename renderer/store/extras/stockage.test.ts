import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { afterEach, expect, it, vi } from 'vitest'
import { CARTE } from '../../../test/cartes'
import { noterEvenements } from '../../../test/evenements'
import { installerHostBridge } from '../../../test/hostBridge'
import { supprimerConducteur } from '../conducteurs'
import { ajouterConges } from '../conges'
import { sauvegarderOverride } from '../corrections'
import { toggleDecouche } from '../decouches'
import type { LigneFrais } from '../expenses/modele'
import { revisionsFraisActives } from '../expenses/registre'
import type { PositionGnss, SiteCarte } from '../places'
import { chargerSalaire, creerSalaireParDefaut } from '../salaire'
import { chargerRegistreFrais, enregistrerRevisionFrais, loadLocalExtras, saveReceivedExtras } from './stockage'

const HEURE = Date.UTC(2024, 4, 25, 10)

afterEach(() => vi.useRealTimers())

async function preparer(fichiers: Record<string, unknown> = {}) {
  vi.useFakeTimers({ now: HEURE, toFake: ['Date'] })
  const bridge = await installerHostBridge()
  const chemin = (fichier: string) => `${bridge.dossier}/exports/${CARTE}/${fichier}`
  const ecrire = (fichier: string, contenu: unknown) => hostBridge.writeJsonFile(chemin(fichier), contenu)
  for (const [fichier, contenu] of Object.entries(fichiers)) await ecrire(fichier, contenu)
  return {
    ...bridge,
    chemin,
    ecrire,
    lire: (f: string) => hostBridge.readJsonFile(chemin(f)),
    annonces: noterEvenements(),
  }
}

const conge = { type: 'CONGES', dateDebut: '2024-08-05', dateFin: '2024-08-25', heuresParJour: 7 }
const correction = {
  id: 'c',
  dateJour: '2024-05-21',
  minutesDepuisMinuit: 480,
  nouvelleActivite: 'Travail',
  dateModification: '2024-05-21T10:00:00.000Z',
}

const COTE_A_COTE = {
  'notes.json': { '2024-05-21': ' Panne ', '2024-05-22': '  ' },
  'decouches.json': { '2024-05-21': true, '2024-05-22': true },
  'conges.json': [{ id: 'ete', ...conge }],
  'salaire.json': { ...creerSalaireParDefaut(), tauxHoraire: 12.5 },
  'activites_modifiees.json': [correction],
}

it('gives way to other computers with what it held before, and stamps every later change', async () => {
  const { ecrire, requetes } = await preparer(COTE_A_COTE)
  expect(await loadLocalExtras(CARTE)).toMatchObject({
    notes: { '2024-05-21': { text: 'Panne', updatedAt: 0 }, '2024-05-22': { text: null, updatedAt: 0 } },
    decouches: { '2024-05-21': { marque: true, updatedAt: 0 }, '2024-05-22': { marque: true, updatedAt: 0 } },
    conges: { ete: { periode: conge, updatedAt: 0 } },
    salaire: { updatedAt: 0 },
    activityCorrections: { entries: [correction], updatedAt: HEURE },
  })

  await ecrire('decouches.json', { '2024-05-22': true })
  await ecrire('conges.json', [])
  await ecrire('notes.json', {})
  await loadLocalExtras(CARTE)
  // A clock that went back must not make a later change look like an earlier one.
  vi.setSystemTime(HEURE - 1000)
  await ecrire('decouches.json', { '2024-05-21': true, '2024-05-22': true })
  const ecritures = requetes.length
  const extras = await loadLocalExtras(CARTE)
  expect(extras).toMatchObject({
    notes: { '2024-05-21': { text: null, updatedAt: HEURE }, '2024-05-22': { text: null, updatedAt: 0 } },
    decouches: { '2024-05-21': { marque: true, updatedAt: HEURE + 1 }, '2024-05-22': { updatedAt: 0 } },
    conges: { ete: { periode: null, updatedAt: HEURE } },
  })
  expect(await loadLocalExtras(CARTE)).toEqual(extras)
  expect(requetes.slice(ecritures).filter(({ canal }) => canal === 'write-json-file')).toHaveLength(2)
})

it('never lets a pay grid that nobody filled in beat one from another computer', async () => {
  const { ecrire } = await preparer()
  await loadLocalExtras(CARTE)
  await ecrire('salaire.json', creerSalaireParDefaut())
  expect((await loadLocalExtras(CARTE)).salaire?.updatedAt).toBe(0)
  await ecrire('salaire.json', { ...creerSalaireParDefaut(), tauxHoraire: 12.5 })
  await loadLocalExtras(CARTE)
  await ecrire('salaire.json', creerSalaireParDefaut())
  expect((await loadLocalExtras(CARTE)).salaire?.updatedAt).toBe(HEURE + 1)
})

it('never lets an empty list of corrections erase those of another computer, unless they were deleted here', async () => {
  const { ecrire } = await preparer()
  const correction = {
    id: 'a',
    dateJour: '2024-05-21',
    minutesDepuisMinuit: 480,
    nouvelleActivite: 'Travail',
    dateModification: '2024-05-22T08:00:00.000Z',
  }
  const revision = async (corrections: unknown[]) => {
    await ecrire('activites_modifiees.json', corrections)
    return (await loadLocalExtras(CARTE)).activityCorrections?.updatedAt
  }
  expect(await revision([])).toBe(0)
  expect(await revision([correction])).toBe(HEURE)
  expect(await revision([])).toBe(HEURE + 1)
})

it('writes received changes into the side files and tells which ones', async () => {
  const { lire, annonces } = await preparer({ ...COTE_A_COTE, 'places_gnss.json': [], 'places_sites.json': [] })
  const local = await loadLocalExtras(CARTE)
  const compte = { userId: 'u1', dossier: `${CARTE}_DUPONT` }
  await saveReceivedExtras({ ...local, notes: { '2024-05-21': { text: null, updatedAt: 5 } } }, compte)
  expect(await lire('notes.json')).toEqual({})
  const detail = { numeroCarte: CARTE, extrasSeulement: true, domaines: ['notes'] }
  expect(annonces.splice(0)).toEqual([{ nom: 'velmora:data-refreshed', detail }])

  const activityCorrections = { entries: [], updatedAt: HEURE + 1 }
  const conges = { ski: { periode: { ...conge, dateDebut: '2024-02-05' }, updatedAt: 5 } }
  await saveReceivedExtras({ ...local, activityCorrections, conges }, compte)
  expect(await lire('activites_modifiees.json')).toEqual([])
  expect(await lire('conges.json')).toEqual([
    { id: 'ski', ...conge, dateDebut: '2024-02-05' },
    { id: 'ete', ...conge },
  ])
  expect(annonces).toMatchObject([{ detail: { extrasSeulement: false, domaines: ['conges', 'corrections'] } }])
})

it('keeps positions that are none off the map, also those that another computer sends', async () => {
  const { lire } = await preparer({ 'notes.json': {} })
  const lieu = { timestamp: 1716350400, odometre: 1000 }
  const paris = { latitude: 48.85, longitude: 2.35 }
  const inconnue = { latitude: -0.1 / 60, longitude: -0.1 / 60 }
  const recu = {
    ...(await loadLocalExtras(CARTE)),
    placesGnss: [inconnue, paris].map((position) => ({ ...lieu, ...position })) as PositionGnss[],
    placesSites: [{ ...lieu, type: 0, ...inconnue }] as SiteCarte[],
  }
  await saveReceivedExtras(recu)
  expect(await lire('places_gnss.json')).toEqual([{ ...lieu, ...paris }])
  expect(await lire('places_sites.json')).toEqual([{ ...lieu, type: 0 }])
})

it('writes nothing for a driver who was deleted meanwhile', async () => {
  const { ecrire, dossier } = await preparer(COTE_A_COTE)
  const extras = await loadLocalExtras(CARTE)
  await ecrire('../conducteurs.json', [{ NumeroCarteConduite: CARTE }])
  await supprimerConducteur(CARTE)
  await loadLocalExtras(CARTE)
  await saveReceivedExtras(extras, { userId: 'u1', dossier: `${CARTE}_DUPONT` })
  expect(await hostBridge.checkPathExists(`${dossier}/exports/${CARTE}`)).toBe(false)
})

const nuit: LigneFrais = {
  date: '2024-05-22',
  categorie: 'decoucher',
  zone: 'national',
  quantite: 1,
  tarifUnitaireCentimes: 4500,
  baremeId: null,
  origine: 'detecte',
  commentaire: '',
}

it('takes back the mark of a night whose expense the driver deletes, or changes nothing', async () => {
  const { lire, chemin, annonces, echouer } = await preparer(COTE_A_COTE)
  const id = 'detecte:2024-05-22:decoucher'
  const registre = await enregistrerRevisionFrais(CARTE, 'lignes', id, [], nuit)
  const parents = revisionsFraisActives(registre.lignes[id])
  annonces.length = 0

  echouer('write-json-file', chemin('sync_extras.json'), 'ENOSPC')
  await expect(enregistrerRevisionFrais(CARTE, 'lignes', id, parents, null)).rejects.toThrow('ENOSPC')
  expect(await lire('decouches.json')).toEqual(COTE_A_COTE['decouches.json'])
  expect(await chargerRegistreFrais(CARTE)).toEqual(registre)
  expect(annonces).toEqual([])

  await enregistrerRevisionFrais(CARTE, 'lignes', id, parents, null)
  expect(await lire('decouches.json')).toEqual({ '2024-05-21': true })
  expect((await loadLocalExtras(CARTE)).decouches?.['2024-05-22']).toEqual({ marque: false, updatedAt: HEURE })
  expect(annonces).toEqual([
    { nom: 'velmora:frais-changed', detail: CARTE },
    { nom: 'velmora:data-refreshed', detail: { numeroCarte: CARTE, extrasSeulement: true } },
    { nom: 'velmora:extras-changed', detail: { numeroCarte: CARTE } },
  ])
})

it('keeps the expenses typed since when an older record is put back', async () => {
  const { ecrire, lire } = await preparer()
  await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit', [], nuit)
  const ancien = await lire('sync_extras.json')
  const registre = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit-2', [], nuit)
  await ecrire('sync_extras.json', ancien)
  expect(await chargerRegistreFrais(CARTE)).toEqual(registre)
  const suivant = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit-3', [], nuit)
  expect(Object.keys(suivant.lignes)).toEqual(['nuit', 'nuit-2', 'nuit-3'])
  expect(await chargerRegistreFrais(CARTE)).toEqual(suivant)
})

it('keeps the expenses of a driver who renamed his folder after he got a new card, and takes no other one for his', async () => {
  const { ecrire, lire } = await preparer()
  const registre = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit', [], nuit)
  const ancien = { ...((await lire('sync_extras.json')) as object), cardNumber: 'ANCIENNE' }
  await ecrire('sync_extras.json', { ...ancien, frais: undefined })
  expect(await chargerRegistreFrais(CARTE)).toEqual(registre)
  expect((await loadLocalExtras(CARTE)).frais).toEqual(registre)

  for (const fichier of ['sync_extras.json', 'sync_extras_copie.json']) await ecrire(fichier, ancien)
  expect(await chargerRegistreFrais(CARTE)).toEqual(registre)
  const suivant = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit-2', [], nuit)
  expect(Object.keys(suivant.lignes)).toEqual(['nuit', 'nuit-2'])
  expect(await lire('sync_extras.json')).toMatchObject({ cardNumber: CARTE, frais: suivant })
})

it.each(['sync_extras_copie.json', 'sync_extras.json'])(
  'holds an expense once when the disk was full for its first save, at %s',
  async (fichier) => {
    const { chemin, echouer } = await preparer()
    const avant = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit', [], nuit)
    echouer('write-json-file', chemin(fichier), 'ENOSPC')
    await expect(enregistrerRevisionFrais(CARTE, 'lignes', 'nuit-2', [], nuit)).rejects.toThrow('ENOSPC')
    expect(await chargerRegistreFrais(CARTE)).toEqual(avant)
    const { lignes } = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit-2', [], nuit)
    expect(revisionsFraisActives(lignes['nuit-2'])).toHaveLength(1)
  },
)

const REGLAGES = { theme: 'Light', heureDebutNuit: 22, couleurs: { conduite: '#4CAF50' } }

it.each([
  { fichier: 'notes.json', etat: 'cut in half' },
  { fichier: 'notes.json', etat: 'gone' },
  { fichier: 'decouches.json', etat: 'replaced by the settings', contenu: REGLAGES },
  { fichier: 'conges.json', etat: 'cut in half' },
  { fichier: 'salaire.json', etat: 'replaced by the settings', contenu: REGLAGES },
  { fichier: 'activites_modifiees.json', etat: 'cut in half' },
  { fichier: 'places_gnss.json', etat: 'cut in half' },
  { fichier: 'sync_extras.json', etat: 'cut in half' },
])('restores $fichier when it is $etat, and hides no expense meanwhile', async ({ fichier, etat, contenu }) => {
  const position = { timestamp: 1716350400, odometre: 1000, latitude: 48.85, longitude: 2.35 }
  const notes = { '2024-05-21': 'Panne', '2024-05-22': 'Quai 4' }
  const { chemin, lire, annonces } = await preparer({
    ...COTE_A_COTE,
    'notes.json': notes,
    'places_gnss.json': [position],
  })
  const registre = await enregistrerRevisionFrais(CARTE, 'lignes', 'nuit', [], nuit)
  const [extras, avant] = [await loadLocalExtras(CARTE), await lire(fichier)]
  const texte = contenu ? JSON.stringify(contenu) : readFileSync(chemin(fichier), 'utf8')
  if (etat === 'gone') rmSync(chemin(fichier))
  else writeFileSync(chemin(fichier), contenu ? texte : texte.slice(0, texte.length / 2))
  annonces.length = 0

  expect(await chargerRegistreFrais(CARTE)).toEqual(registre)
  vi.setSystemTime(HEURE + 1000)
  expect(await loadLocalExtras(CARTE)).toEqual(extras)
  expect(await lire(fichier)).toEqual(avant)
  expect(annonces[0]).toEqual({ nom: 'velmora:files-restored', detail: { fichiers: [fichier] } })
  expect(annonces).toHaveLength(2)
  const gardes = await hostBridge.listFiles(chemin(''), fichier.replace('.json', '_endommage_*.json'))
  expect(gardes).toHaveLength(etat === 'gone' ? 0 : 1)
})

it('restores the side files when others of the driver took their places, and builds no change on those', async () => {
  const position = { timestamp: 1716350400, odometre: 1000, latitude: 48.85, longitude: 2.35 }
  const fichiers: Record<string, unknown> = {
    ...COTE_A_COTE,
    'notes.json': { '2024-05-21': 'Panne' },
    'places_gnss.json': [position],
    'places_sites.json': [{ ...position, type: 0 }],
  }
  const noms = Object.keys(fichiers)
  const contenus = [
    ...Object.values(fichiers),
    { '2024-05-21': [{ Type: 3 }] },
    [{ TypeEvenement: 'Conduite continue' }],
    REGLAGES,
  ]
  const { ecrire, lire, annonces } = await preparer(fichiers)
  const extras = await loadLocalExtras(CARTE)
  for (let pas = 1; pas < contenus.length; pas++) {
    for (const [i, nom] of noms.entries()) await ecrire(nom, contenus[(i + pas) % contenus.length])
    expect(await toggleDecouche(CARTE, '2024-05-23', true)).toBe(false)
    await expect(ajouterConges(CARTE, '2024-09-02', '2024-09-02', 7, 'CONGES')).rejects.toThrow('invalide')
    await expect(sauvegarderOverride(CARTE, '2024-05-22', 480, 'Pause')).rejects.toThrow('invalides')
    annonces.length = 0
    expect(await loadLocalExtras(CARTE), `${pas} places on`).toEqual(extras)
    expect(await Promise.all(noms.map(lire))).toEqual(Object.values(fichiers))
    expect(annonces[0]).toEqual({ nom: 'velmora:files-restored', detail: { fichiers: expect.arrayContaining(noms) } })
  }
})

it('takes a day without a value for a deleted one, also when no other is left', async () => {
  const { ecrire } = await preparer(COTE_A_COTE)
  await loadLocalExtras(CARTE)
  for (const fichier of ['notes.json', 'decouches.json']) await ecrire(fichier, { '2024-05-21': null })
  expect(await loadLocalExtras(CARTE)).toMatchObject({
    notes: { '2024-05-21': { text: null } },
    decouches: { '2024-05-21': { marque: false } },
  })
})

it('opens the pay grid of a driver whose file is gone as he had filled it in', async () => {
  const { chemin } = await preparer(COTE_A_COTE)
  await loadLocalExtras(CARTE)
  rmSync(chemin('salaire.json'))
  expect((await chargerSalaire(CARTE)).tauxHoraire).toBe(12.5)
  expect(await loadLocalExtras(CARTE)).toMatchObject({ salaire: { grille: { tauxHoraire: 12.5 }, updatedAt: 0 } })
})

it('begins a damaged file anew when nothing is known of it, but takes no wrong entry', async () => {
  const { ecrire, lire } = await preparer({ 'notes.json': [], 'salaire.json': 'x' })
  expect(await loadLocalExtras(CARTE)).toMatchObject({ notes: {} })
  expect([await lire('notes.json'), await lire('salaire.json')]).toEqual([{}, null])
  await ecrire('notes.json', { '2024-05-21': 3 })
  await expect(loadLocalExtras(CARTE)).rejects.toThrow('Note locale invalide')
})

it('never takes an expense registry that nobody can read for an empty one', async () => {
  const { ecrire } = await preparer()
  await ecrire('sync_extras.json', [])
  await expect(chargerRegistreFrais(CARTE)).rejects.toThrow('Registre de frais invalide')
})

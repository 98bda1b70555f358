import { expect, it, vi } from 'vitest'
import { CARTE } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { installerHostBridge } from '../../test/hostBridge'
import { ajouterConges, chargerConges, supprimerConges } from './conges'
import { chargerDecouches, joursDecouches, toggleDecouche } from './decouches'
import { chargerNotes, sauvegarderNote } from './notes'

async function preparer(fichier: string, contenu: unknown) {
  const bridge = await installerHostBridge()
  const chemin = `${bridge.dossier}/exports/${CARTE}/${fichier}`
  await hostBridge.writeJsonFile(chemin, contenu)
  return { ...bridge, chemin, annonces: noterEvenements() }
}

it('sets, trims and clears the note of a day', async () => {
  const { annonces } = await preparer('notes.json', { '2024-05-21': 'Panne', brouillon: 'x' })
  await sauvegarderNote(CARTE, '2024-05-22', '  Attente au quai 4 \n')
  await sauvegarderNote(CARTE, '2024-05-21', '   ')
  expect(await chargerNotes(CARTE)).toEqual({ '2024-05-22': 'Attente au quai 4' })
  expect(annonces).toEqual(Array(2).fill({ nom: 'velmora:extras-changed', detail: { numeroCarte: CARTE } }))
})

it('keeps all notes when their file cannot be read between two steps of a save', async () => {
  const notes = { '2024-05-20': 'a', '2024-05-21': 'b', '2024-05-22': 'c' }
  const bridge = await preparer('notes.json', notes)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The first reading belongs to the side data, the second one to the save itself.
  for (const lecture of [1, 2]) {
    let lectures = 0
    const panne = new Error(`Lecture JSON impossible : ${bridge.chemin}`)
    const lire = hostBridge.readJsonFile
    vi.spyOn(hostBridge, 'readJsonFile').mockImplementation(async (chemin) => {
      if (chemin === bridge.chemin && ++lectures === lecture) throw panne
      return lire(chemin)
    })
    await expect(sauvegarderNote(CARTE, '2024-05-23', 'd')).rejects.toThrow(panne)
    vi.mocked(hostBridge.readJsonFile).mockRestore()
    expect(await chargerNotes(CARTE)).toEqual(notes)
  }
})

it('marks two days at once and tells the pages, but only of changes', async () => {
  const { annonces, chemin, echouer } = await preparer('decouches.json', { '2024-05-20': true, '2024-02-30': true })
  expect(await Promise.all([toggleDecouche(CARTE, '2024-05-22'), toggleDecouche(CARTE, '2024-05-21', true)])).toEqual([
    true,
    true,
  ])
  expect(joursDecouches(await chargerDecouches(CARTE))).toEqual(['2024-05-20', '2024-05-21', '2024-05-22'])
  expect(annonces.map(({ nom }) => nom)).toEqual([
    ...['velmora:decouches-changed', 'velmora:extras-changed'],
    ...['velmora:decouches-changed', 'velmora:extras-changed'],
  ])

  expect(await toggleDecouche(CARTE, '2024-05-22', true)).toBe(true)
  expect(annonces).toHaveLength(4)
  expect(await toggleDecouche(CARTE, '2024-05-22')).toBe(false)

  vi.spyOn(console, 'error').mockImplementation(() => {})
  echouer('read-json-file', chemin)
  expect(await toggleDecouche(CARTE, '2024-05-23')).toBe(false)
  expect(joursDecouches(await chargerDecouches(CARTE))).toEqual(['2024-05-20', '2024-05-21'])
})

it('adds and deletes leave, but no period that the synchronisation would refuse', async () => {
  await preparer('conges.json', [])
  await ajouterConges(CARTE, '2024-08-05', '2024-08-25', 7, 'CONGES')
  await ajouterConges(CARTE, '2024-09-02', '2024-09-06', 7, 'FORMATION')
  await expect(ajouterConges(CARTE, '2024-08-25', '2024-08-05', 7, 'CONGES')).rejects.toThrow('précède')
  await expect(ajouterConges(CARTE, '2024-02-30', '2024-03-05', 7, 'CONGES')).rejects.toThrow('calendrier')
  await expect(ajouterConges(CARTE, '2024-08-05', '2024-08-06', 25, 'CONGES')).rejects.toThrow('24 heures')

  const [formation, conges] = await chargerConges(CARTE)
  await supprimerConges(CARTE, conges?.id ?? '')
  expect(await chargerConges(CARTE)).toEqual([formation])
  expect(formation).toMatchObject({ type: 'FORMATION', dateDebut: '2024-09-02' })
})

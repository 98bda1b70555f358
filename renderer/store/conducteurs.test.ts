import { beforeEach, expect, it, vi } from 'vitest'
import type { FicheConducteur } from '../../shared/conducteurs'
import { CARTE, numeroCarte } from '../../test/cartes'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import {
  chargerConducteurParNumeroCarte,
  chargerConducteurs,
  detecterConducteursDisponibles,
  garderFiche,
  ouvrirConducteur,
  sauvegarderConducteur,
  sauvegarderIdentiteConducteurLu,
  supprimerConducteur,
} from './conducteurs'
import { chargerSalaire, creerSalaireParDefaut, sauvegarderSalaire } from './salaire'

const fiche = (champs: Partial<FicheConducteur> = {}): FicheConducteur => ({
  Id: 0,
  NumeroCarteConduite: CARTE,
  Nom: 'DUPONT',
  Prenom: 'JEAN',
  DateNaissance: '1980-02-29',
  PaysEmission: 'FR',
  DateDelivranceCarte: '2021-01-01',
  DateExpirationCarte: '2026-01-01',
  DateCreation: '2020-01-01T00:00:00.000Z',
  DateModification: '2020-01-01T00:00:00.000Z',
  ...champs,
})
const carte = (numero: string) => ({ NumeroCarteConduite: numeroCarte(numero) })

let bridge: BridgeDeTest
let registre: string
beforeEach(async () => {
  bridge = await installerHostBridge()
  registre = `${bridge.dossier}/exports/conducteurs.json`
  for (const niveau of ['warn', 'error'] as const) vi.spyOn(console, niveau).mockImplementation(() => {})
})

it('numbers new drivers behind the greatest, and keeps number and entry date of known ones', async () => {
  await hostBridge.writeJsonFile(registre, [fiche({ ...carte('A'), Id: 1 }), fiche({ ...carte('B'), Id: 4 })])
  const ids = await Promise.all([
    sauvegarderConducteur(fiche(carte('C'))),
    sauvegarderConducteur(fiche(carte('D'))),
    sauvegarderConducteur(fiche({ ...carte('B'), Nom: 'MARTIN', DateCreation: '2024-01-01T00:00:00.000Z' })),
  ])
  expect(ids).toEqual([5, 6, 4])
  const [, b, c, d] = await chargerConducteurs()
  expect([c?.NumeroCarteConduite, d?.NumeroCarteConduite]).toEqual(['C', 'D'])
  expect(b).toMatchObject({ Id: 4, Nom: 'MARTIN', DateCreation: fiche().DateCreation })
  expect(b?.DateModification).not.toBe(fiche().DateModification)
})

it('never replaces a registry that it could not read', async () => {
  await sauvegarderConducteur(fiche(carte('A')))
  bridge.echouer('read-json-file', registre)
  await expect(sauvegarderConducteur(fiche(carte('B')))).rejects.toThrow()
  expect(await chargerConducteurs()).toHaveLength(1)

  await hostBridge.writeBinaryFile(registre, new TextEncoder().encode('[{"Id":1'))
  await sauvegarderConducteur(fiche(carte('B')))
  expect(await chargerConducteurs()).toHaveLength(1)
  expect(await hostBridge.listFiles(`${bridge.dossier}/exports`, 'conducteurs_endommage_*.json')).toHaveLength(1)
})

it.each([
  { cas: 'unknown to the registry', inscrit: 'XX3a', dossier: 'BE', attendu: 'BE' },
  { cas: 'known to the registry', inscrit: 'DE', dossier: 'BE', attendu: 'DE' },
  { cas: 'known nowhere', inscrit: 'XX3a', dossier: 'XX3b', attendu: 'XX3a' },
  { cas: 'of a driver who stands only in his folder', inscrit: null, dossier: 'XX3b', attendu: 'XX3b' },
])('issuing country $cas', async ({ inscrit, dossier, attendu }) => {
  if (inscrit) await hostBridge.writeJsonFile(registre, [fiche({ PaysEmission: inscrit })])
  const chemin = `${bridge.dossier}/exports/TEST0000000012/conducteur.json`
  await hostBridge.writeJsonFile(chemin, [fiche({ PaysEmission: dossier, Nom: 'AILLEURS' })])
  expect(await chargerConducteurParNumeroCarte(CARTE)).toMatchObject({
    PaysEmission: attendu,
    Nom: inscrit ? 'DUPONT' : 'AILLEURS',
  })
})

it('takes the country from the card, and leaves names and dates of a known driver', async () => {
  await sauvegarderConducteur(fiche({ PaysEmission: 'XX3a' }))
  const lu = fiche({ PaysEmission: 'FR', Nom: 'DURAND' })
  expect(await sauvegarderIdentiteConducteurLu(lu, fiche({ PaysEmission: 'XX3a' }))).toBe(lu)
  expect(await chargerConducteurs()).toMatchObject([{ PaysEmission: 'FR', Nom: 'DUPONT' }])
  expect(await sauvegarderIdentiteConducteurLu(fiche({ PaysEmission: 'XX3a' }), fiche())).toMatchObject({
    PaysEmission: 'FR',
  })
})

it('deletes a driver with his folder, also when the first attempt was stopped half-way', async () => {
  const dossier = `${bridge.dossier}/exports/TEST0000000012`
  await hostBridge.writeJsonFile(`${dossier}/activites_traitees_20240522_080000.json`, {})
  await hostBridge.writeJsonFile(`${bridge.dossier}/exports/AUTRE/conducteur.json`, fiche(carte('AUTRE')))
  await hostBridge.writeJsonFile(`${bridge.dossier}/exports/VIDE/notes.json`, {})
  await sauvegarderConducteur(fiche())
  await sauvegarderSalaire({ ...creerSalaireParDefaut(), tauxHoraire: 14 }, CARTE)
  expect((await detecterConducteursDisponibles()).sort()).toEqual(['AUTRE', 'TEST0000000012'])

  bridge.echouer('delete-path', dossier, 'EBUSY: resource busy')
  await expect(supprimerConducteur(CARTE)).rejects.toThrow('EBUSY')
  expect(await chargerConducteurs()).toEqual([])
  expect(await supprimerConducteur(CARTE)).toBe(true)
  expect(await supprimerConducteur(CARTE)).toBe(false)
  expect(await detecterConducteursDisponibles()).toEqual(['AUTRE'])
  expect(await chargerSalaire(CARTE)).toEqual(creerSalaireParDefaut())
})

it.each(['', '..', 'A/../AUTRE'])('%j in the registry is no driver, whose folder could be deleted', async (numero) => {
  const abimee = { ...fiche(), NumeroCarteConduite: numero }
  await hostBridge.writeJsonFile(registre, [abimee])
  expect(() => numeroCarte(numero)).toThrow('Numéro de carte invalide')
  await sauvegarderConducteur(fiche())
  expect(await chargerConducteurs()).toMatchObject([{ NumeroCarteConduite: CARTE }])
  expect(await hostBridge.readJsonFile(registre)).toMatchObject([abimee, { Id: 1, ...carte(CARTE) }])
})

it.each([
  { etat: 'damaged', texte: '[{' },
  { etat: 'replaced by his infractions', texte: JSON.stringify([{ TypeEvenement: 'Conduite', ...carte(CARTE) }]) },
])('a driver opens whose registry is $etat, and stands in it again after his next reading', async ({ texte }) => {
  await sauvegarderConducteur(fiche({ Id: 7 }))
  await garderFiche(fiche())
  await hostBridge.writeBinaryFile(registre, new TextEncoder().encode(texte))
  expect(await ouvrirConducteur(CARTE)).toMatchObject({ Nom: 'DUPONT', PaysEmission: 'FR' })
  expect(await ouvrirConducteur(numeroCarte('SANSFICHE'))).toMatchObject({ Nom: 'SANSFICHE' })
  await garderFiche(fiche({ Nom: 'DURAND' }))
  expect(await chargerConducteurs()).toMatchObject([{ Nom: 'DURAND', ...carte(CARTE) }])
})

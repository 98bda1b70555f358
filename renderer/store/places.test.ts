import { readdir, readFile, writeFile } from 'node:fs/promises'
import { expect, it } from 'vitest'
import { CARTE } from '../../test/cartes'
import { installerHostBridge } from '../../test/hostBridge'
import {
  chargerPlacesGnss,
  chargerPlacesSites,
  enregistrerPlacesGnss,
  enregistrerPlacesSites,
  type PositionGnss,
  type SiteCarte,
} from './places'
import { construireSessions, sessionCartographiable } from './sessionsTravail'

const site = (timestamp: number, type: number, champs: Partial<SiteCarte> = {}): SiteCarte => ({
  timestamp,
  type,
  pays: 17,
  region: 0,
  odometre: 1000 + timestamp,
  ...champs,
})

const position = (timestamp: number, latitude = 48.85): PositionGnss => ({
  timestamp,
  timestampGnss: timestamp,
  precision: 3,
  latitude,
  longitude: 2.35,
  odometre: 1000,
})

const PARIS = { timestampGnss: 10, precision: 3, latitude: 48.85, longitude: 2.35 }

it('keeps every place ever read, located when one of the readings knew where', async () => {
  await installerHostBridge()
  expect(await enregistrerPlacesSites([site(10, 0, PARIS), site(20, 1)], CARTE)).toBe(2)
  expect(await enregistrerPlacesSites([site(10, 0), site(20, 1, PARIS), site(5, 0)], CARTE)).toBe(3)
  expect(await chargerPlacesSites(CARTE)).toEqual([site(5, 0), site(10, 0, PARIS), site(20, 1, PARIS)])

  expect(await enregistrerPlacesGnss([position(20), position(10)], CARTE)).toBe(2)
  expect(await enregistrerPlacesGnss([position(10, 48.850001), position(10, 48.86)], CARTE)).toBe(3)
})

it('heals what earlier versions stored', async () => {
  const { dossier } = await installerHostBridge()
  const inconnue = { timestampGnss: 0, precision: 255, latitude: -0.1 / 60, longitude: -0.1 / 60 }
  await hostBridge.writeJsonFile(`${dossier}/exports/${CARTE}/places_sites.json`, [
    site(10, 4, inconnue),
    site(20, 5, { ...PARIS, latitude: 8388.7 }),
    site(30, 9),
  ])
  await enregistrerPlacesSites([site(10, 0, PARIS)], CARTE)
  expect(await chargerPlacesSites(CARTE)).toEqual([site(10, 0, PARIS), site(20, 1)])
})

it('never loses years of positions to one failed reading', async () => {
  const { dossier, echouer } = await installerHostBridge()
  const fichier = `${dossier}/exports/${CARTE}/places_gnss.json`
  await enregistrerPlacesGnss([position(10)], CARTE)

  echouer('read-json-file', fichier, `Lecture JSON impossible : ${fichier}`)
  await expect(enregistrerPlacesGnss([position(20)], CARTE)).rejects.toThrow('Lecture JSON impossible')
  expect(await chargerPlacesGnss(CARTE)).toEqual([position(10)])

  const abime = (await readFile(fichier, 'utf8')).slice(0, -20)
  await writeFile(fichier, abime)
  expect(await enregistrerPlacesGnss([position(20)], CARTE)).toBe(1)
  const [copie, ...autres] = await readdir(`${dossier}/exports/${CARTE}/backups`)
  expect(autres).toEqual([])
  expect(await readFile(`${dossier}/exports/${CARTE}/backups/${copie}`, 'utf8')).toBe(abime)
})

it('builds work periods from begins and ends, newest first', () => {
  const sites = [site(40, 2), site(10, 0), site(30, 3), site(20, 1, { odometre: 500 })]
  const sessions = construireSessions(sites, [position(50), position(5), position(10), position(20), position(60)])
  expect(
    sessions.map(({ debut, fin, positions, distance }) => ({
      bornes: [debut.timestamp, fin?.timestamp],
      positions: positions.map(({ timestamp }) => timestamp),
      distance,
    })),
  ).toEqual([
    { bornes: [40, undefined], positions: [50, 60], distance: null },
    { bornes: [30, 30], positions: [], distance: 0 },
    { bornes: [10, 20], positions: [10, 20], distance: null },
  ])
  expect(sessions.map(sessionCartographiable)).toEqual([true, false, true])
})

import { mkdir, readdir, truncate, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, expect, it } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { CardReadingLogger } from './CardReadingLogger'

const MIO_10 = 10 * 1024 * 1024

let log: CardReadingLogger

beforeEach(async () => {
  const userData = await creerDossierTest()
  log = new CardReadingLogger({ userData, platform: 'linux', arch: 'x64', versions: { shell: '1.0.43', node: '20' } })
})

/** The lines of the file, without their time. */
async function lignes() {
  const fichier = await log.readLogFile()
  return (fichier?.content ?? '').split('\n').map((ligne) => ligne.replace(/^\[[\d-]+T[\d:.]+Z\] /, ''))
}

it('begins its file with the first line, and keeps the order of the calls', async () => {
  expect(await log.readLogFile()).toBeNull()
  log.warn('Première')
  log.error('Deuxième', new Error('panne'), { offset: 3, absent: undefined, rien: null })
  log.endSession()

  const ecrites = await lignes()
  const barre = `[INFO] ${'='.repeat(80)}`
  expect(ecrites.slice(0, 9)).toEqual([
    barre,
    '[INFO] DÉMARRAGE DE LA SESSION DE LECTURE DE CARTE',
    `[INFO] Session ID: ${log.getSessionId()}`,
    expect.stringMatching(/^\[INFO\] Date\/Heure: \d{4}-.*Z$/),
    '[INFO] Plateforme: linux x64',
    '[INFO] Version shell: 1.0.43',
    '[INFO] Version runtime: 20',
    barre,
    '[WARN] Première',
  ])
  expect(ecrites[9]).toBe('[ERROR] Deuxième | Erreur: panne | Stack: Error: panne')
  expect(ecrites.join('\n')).toContain(' | Détails: {\n  "offset": 3,\n  "rien": null\n}\n')
  expect(ecrites.slice(-6, -1)).toEqual([
    barre,
    '[INFO] FIN DE LA SESSION DE LECTURE DE CARTE',
    `[INFO] Session ID: ${log.getSessionId()}`,
    expect.stringMatching(/^\[INFO\] Date\/Heure: /),
    barre,
  ])
})

it('leaves the five newest earlier logs, none of them too large, and no other file touched', async () => {
  const dossier = log.getLogsDirectoryPath()
  await mkdir(dossier, { recursive: true })
  const creer = async (nom: string, age: number, taille = 10) => {
    await writeFile(join(dossier, nom), nom)
    await truncate(join(dossier, nom), taille)
    await utimes(join(dossier, nom), 1e9 - age, 1e9 - age)
  }
  await creer('autre.log', 100)
  await creer('card-reading_trop_grand.log', 0, MIO_10 + 1)
  await creer('card-reading_limite.log', 1, MIO_10)
  for (let age = 2; age <= 6; age++) await creer(`card-reading_${age}.log`, age)
  expect((await log.readLogFile())?.path).toContain('trop_grand')

  log.info('Nouveau')
  await log.written()
  const restants = (await readdir(dossier)).filter((nom) => !log.getLogFilePath()?.endsWith(nom))
  expect(restants.sort()).toEqual([
    'autre.log',
    'card-reading_2.log',
    'card-reading_3.log',
    'card-reading_4.log',
    'card-reading_5.log',
    'card-reading_limite.log',
  ])
})

it('cuts commands into their fields and long answers short', async () => {
  log.logAPDUSent(Uint8Array.from([0x00, 0xb0, 0x01, 0xc0, 0x48]))
  log.logAPDUSent(Uint8Array.from([0x00, 0xa4, 0x02, 0x0c, 0x02, 0x05, 0x20]))
  log.logAPDUSent(Uint8Array.from([0x80, 0x2a, 0x90, 0x00]))
  log.logAPDUResponse({ data: new Uint8Array(70).fill(0xab), sw1: 0x62, sw2: 0x82, success: false })
  const texte = (await lignes()).slice(8).join('').replaceAll(/\s+/g, ' ')
  expect(texte).toContain('"P1": "0x01", "P2": "0xC0", "Data": "Aucune", "Le": "72"')
  expect(texte).toContain('"INS": "0xA4", "P1": "0x02", "P2": "0x0C", "Data": "05 20", "Le": "Aucune"')
  expect(texte).toContain('"P1": "0x90", "P2": "0x00", "Data": "Aucune", "Le": "Aucune"')
  expect(texte).toContain(
    `[WARN] APDU RÉPONSE (ERROR) | Détails: { "SW1": "0x62", "SW2": "0x82", "Status": "ERROR", "DataLength": 70, ` +
      `"Data": "${'AB'.repeat(64)}", "Truncated": " (tronqué, affichage des 64 premiers bytes)"`,
  )
})

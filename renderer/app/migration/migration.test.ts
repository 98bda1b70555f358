import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../../test/hostBridge'
import { ANCIENNE_APPLICATION, ANNA, ecrireFichiers, installation, JEAN } from '../../../test/installations'
import { checkMigrationStatus, markMigrationComplete, migrateFromWindowsApp } from './migration'

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  Object.assign(bridge.shell.facts, { platform: 'win32', environment: { LOCALAPPDATA: join(bridge.dossier, 'local') } })
  await ecrireFichiers(join(bridge.dossier, 'local'), ANCIENNE_APPLICATION)
  vi.spyOn(console, 'error').mockReturnValue()
  return () => vi.restoreAllMocks()
})

const lire = (chemin: string) => JSON.parse(readFileSync(join(bridge.dossier, chemin), 'utf8'))
const dossierJean = `exports/${JEAN.NumeroCarteConduite}`

it('takes over settings, drivers and their files, until the matter is settled', async () => {
  const resultat = await migrateFromWindowsApp()
  expect(resultat).toMatchObject({ success: true, filesCopied: 12, errors: [] })
  expect(resultat.migratedItems).toContain(`${dossierJean}/carte.c1b`)
  expect(lire('parametres.json')).toEqual({
    theme: 'Light',
    accepteStatistiques: false,
    installationImportedFromWindows: true,
  })
  expect(lire('exports/conducteurs.json')).toEqual([JEAN])
  expect(readdirSync(join(bridge.dossier, dossierJean))).not.toContain('backups')

  expect((await checkMigrationStatus()).needsMigration).toBe(true)
  await markMigrationComplete()
  expect((await checkMigrationStatus()).needsMigration).toBe(false)
})

it('leaves what this program has written itself', async () => {
  await ecrireFichiers(bridge.dossier, installation(ANNA))
  await ecrireFichiers(bridge.dossier, { [`${dossierJean}/salaire.json`]: { ici: true } })
  const { filesCopied, errors } = await migrateFromWindowsApp()
  expect([filesCopied, errors]).toEqual([11, []])
  expect(lire(`${dossierJean}/salaire.json`)).toEqual({ ici: true })
  expect(lire('exports/conducteurs.json')).toMatchObject([
    ANNA,
    { NumeroCarteConduite: JEAN.NumeroCarteConduite, Id: 3 },
  ])
})

it('copies damaged files as they are, and the drivers also when their list is damaged', async () => {
  await ecrireFichiers(join(bridge.dossier, 'local'), {
    'Ostrevane/exports/conducteurs.json': '{',
    [`Ostrevane/${dossierJean}/notes.json`]: '[{',
  })
  const { success, filesCopied, errors } = await migrateFromWindowsApp()
  expect([success, filesCopied]).toEqual([true, 12])
  expect(errors).toEqual([expect.stringMatching(/^Erreur migration dossier exports: JSON invalide/)])
  expect(readFileSync(join(bridge.dossier, dossierJean, 'notes.json'), 'utf8')).toBe('[{')
  expect(existsSync(join(bridge.dossier, 'exports/conducteurs.json'))).toBe(false)
})

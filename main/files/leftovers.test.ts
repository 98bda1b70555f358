import { mkdir, readdir, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { removeUnfinishedWrites } from './leftovers'

it('removes what a killed program left half-written, and nothing else', async () => {
  const dossier = await creerDossierTest()
  const conducteur = join(dossier, 'exports', 'TEST0000000012')
  await mkdir(join(conducteur, 'backups'), { recursive: true })
  const ancien = '.notes.json.1b4e28ba-2fa1-41d2-883f-0016d3cca427.tmp'
  const enCours = '.notes.json.2b4e28ba-2fa1-41d2-883f-0016d3cca427.tmp'
  const copie = 'backups/.1b4e28ba-2fa1-41d2-883f-0016d3cca427.tmp'
  for (const nom of [ancien, copie, enCours, '.cache.tmp', 'notes.json']) {
    await writeFile(join(conducteur, nom), '')
    if (nom !== enCours) await utimes(join(conducteur, nom), 1, 1)
  }
  await removeUnfinishedWrites(dossier)
  expect((await readdir(conducteur, { recursive: true })).sort()).toEqual([
    '.cache.tmp',
    enCours,
    'backups',
    'notes.json',
  ])
})

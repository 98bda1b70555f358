import { mkdir, readdir, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { createRecordingShell } from '../../test/recorder'
import { removeUpdateLeftovers } from './leftovers'

it('removes the packages of an update that was killed, once nothing can be reading them', async () => {
  const dossier = await creerDossierTest()
  const hier = Date.now() / 1000 - 25 * 3600
  const creer = async (chemin: string, date?: number) => {
    await mkdir(join(dossier, chemin), { recursive: true })
    await writeFile(join(dossier, chemin, 'velmora-desktop.deb'), '')
    if (date) await utimes(join(dossier, chemin), date, date)
  }
  await creer('tmp/.velmora-update-ancien', hier)
  await creer('tmp/.velmora-update-recent')
  await creer('tmp/autre', hier)
  await creer('Applications/.velmora-update-ancien', hier)
  await creer('donnees/updates/download', hier)
  const { facts } = createRecordingShell({
    userData: join(dossier, 'donnees'),
    temporary: join(dossier, 'tmp'),
    environment: { APPIMAGE: join(dossier, 'Applications/Velmora.AppImage') },
  })
  const rester = () => Promise.all(['tmp', 'Applications', 'donnees/updates'].map((nom) => readdir(join(dossier, nom))))

  await removeUpdateLeftovers(facts)
  expect(await rester()).toEqual([['.velmora-update-recent', 'autre'], [], []])
  await creer('donnees/updates/download')
  await removeUpdateLeftovers(facts)
  expect((await rester())[2]).toEqual(['download'])
})

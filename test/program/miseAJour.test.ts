import { cp, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { it } from 'vitest'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, INSTALLATIONS } from '../installations'
import { demarrerProgramme } from '../programme'

it('every page still opens after another version has taken the place of the running one', async () => {
  const dossier = await creerDossierTest()
  const pages = join(dossier, 'pages')
  await cp('out/renderer', pages, { recursive: true })
  await ecrireFichiers(join(dossier, 'donnees'), INSTALLATIONS.unConducteur)
  const { page } = await demarrerProgramme({ dossier: join(dossier, 'donnees'), pages })
  await page.getByRole('link', { name: 'Tableau de bord' }).waitFor()
  await rm(pages, { recursive: true })
  await page.getByRole('link', { name: 'Paramètres' }).click()
  await page.getByRole('tab', { name: 'Apparence' }).waitFor()
})

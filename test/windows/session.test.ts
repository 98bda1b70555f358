import { once } from 'node:events'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'

it('keeps the colour that was chosen last when its user logs out', async () => {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, installation(JEAN))
  const { page, windows, processus } = await demarrerProgramme({ dossier })
  await page.getByRole('link', { name: 'Paramètres' }).click()
  await page.getByRole('tab', { name: 'Apparence' }).click()

  const fin = once(processus, 'exit')
  const deconnexion = windows!.fermerSession()
  // A driver who goes on until the page is gone: the colour never rests long enough to be stored by itself.
  let choisies = 0
  try {
    for (;;) {
      await page.getByLabel(/^Conduite/).fill(`#${String(choisies + 1).padStart(6, '0')}`)
      choisies++
    }
  } catch {
    // The page is gone.
  }
  // Windows ends a program as soon as it has said good-bye, if that one is not quicker: the exit code says nothing.
  await fin
  await deconnexion

  const parametres = join(dossier, 'exports', JEAN.NumeroCarteConduite, 'parametres.json')
  const { couleurs } = JSON.parse(await readFile(parametres, 'utf8'))
  // The page may have taken one more, and closed before it could say so.
  expect([choisies, choisies + 1]).toContain(Number(couleurs.conduite.slice(1)))
})

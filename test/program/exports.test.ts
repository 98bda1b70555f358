import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { cleDateCivile } from '../../renderer/period/periode'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { lireNotation } from '../notation'
import { demarrerProgramme } from '../programme'

it('writes the three reports of the home page where the driver wants them, and opens one', async () => {
  const [dossier, sortie] = await Promise.all([creerDossierTest(), creerDossierTest()])
  const matin = new Date(new Date().setHours(8, 0, 0, 0))
  await ecrireFichiers(dossier, {
    ...installation(JEAN),
    [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20240601_000000.json`]: {
      [cleDateCivile(matin)]: lireNotation('C2h R45 C1h', matin.toISOString()),
    },
  })
  const { page, bureau } = await demarrerProgramme({ dossier })
  const exporter = async (bouton: string) => {
    const clic = page.getByRole('button', { name: bouton, exact: true })
    await clic.click()
    await page.getByRole('dialog').getByRole('button', { name: 'Enregistrer' }).waitFor()
    expect(await clic.getAttribute('aria-busy')).toBe('true')
    bureau.repondre('zenity', { sortie: `${sortie}\n` })
    await page.getByRole('dialog').getByRole('button', { name: 'Enregistrer' }).click()
    await page.getByRole('heading', { name: 'Export réussi' }).waitFor()
    await page.locator('button:enabled', { hasText: bouton }).first().waitFor()
  }
  const fermer = (reponse: string) => page.getByRole('button', { name: reponse, exact: true }).last().click()

  await exporter('Excel')
  await fermer('Fermer')
  await exporter('PDF')
  await fermer('Fermer')
  await exporter('Timeline PDF Jour')
  await fermer('Ouvrir')

  const fichiers = (await readdir(sortie)).sort()
  expect(fichiers.map((fichier) => fichier.replace(/_[\d-]+\./, '.'))).toEqual([
    'Velmora_Resume_Semaine.pdf',
    'Velmora_Resume_Semaine.xlsx',
    'Velmora_Timeline_Jour_Semaine.pdf',
  ])
  const debuts = await Promise.all(fichiers.map(async (nom) => (await readFile(join(sortie, nom))).subarray(0, 2)))
  expect(debuts.map(String)).toEqual(['%P', 'PK', '%P'])
  await expect.poll(() => bureau.commandes.map(({ args }) => args.at(-1))).toContain(join(sortie, fichiers[2]!))
})

/** Prints how long a driver waits for the reports of a busy year, and how long the page stands still meanwhile. */
import { mkdtemp, readdir, rm, stat } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { historiqueVille } from '../test/demo/historiqueVille'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerProgramme } from '../test/programme'

const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const sortie = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const historique = historiqueVille(1)
const jours = Object.keys(historique)
await ecrireFichiers(dossier, {
  ...installation(JEAN),
  [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20260628_000000.json`]: historique,
})
const { page, bureau, arreter } = await demarrerProgramme({ dossier, largeur: 1600, hauteur: 1000 })
// The score comes last: from then on the program has time for the driver.
await page.locator('text=/\\d XP/').first().waitFor()
await page.getByRole('button', { name: 'Période personnalisée' }).click()
await page.getByLabel('Début').fill(jours[0]!)
await page.getByLabel('Fin').fill(jours.at(-1)!)
await page.getByRole('button', { name: 'Appliquer' }).click()

async function mesurer(titre: string, bouton: string) {
  await page.getByRole('button', { name: bouton, exact: true }).click()
  const boite = page.getByRole('dialog')
  bureau.repondre('zenity', { sortie: `${sortie}\n` })
  await boite.getByRole('button', { name: 'Enregistrer' }).waitFor()
  // Measured inside the page, from the click to the toast.
  const { duree, arret } = await page.evaluate(async () => {
    const pause = () => new Promise((suite) => setTimeout(suite, 20))
    const enregistrer = document.querySelector<HTMLElement>('[role=dialog] [type=submit]')
    const debut = performance.now()
    enregistrer?.click()
    let [derniere, arret] = [debut, 0]
    while (!document.querySelector('section[role=status]')) {
      await pause()
      arret = Math.max(arret, performance.now() - derniere - 20)
      derniere = performance.now()
    }
    return { duree: derniere - debut, arret }
  })
  await page.getByRole('button', { name: 'Fermer', exact: true }).last().click()
  await page.getByRole('heading', { name: 'Export réussi' }).waitFor({ state: 'hidden' })
  const fichiers = await Promise.all((await readdir(sortie)).map((nom) => stat(join(sortie, nom))))
  const dernier = fichiers.sort((a, b) => b.mtimeMs - a.mtimeMs)[0]!
  const mega = (dernier.size / 1e6).toFixed(1)
  console.log(
    titre.padEnd(52),
    `${Math.round(duree)} ms, ${mega} MB, the page stands still for ${Math.round(arret)} ms`,
  )
}

await mesurer('summary workbook of a year', 'Excel')
await mesurer('summary report of a year', 'PDF')
await mesurer('week timeline of a year', 'Timeline PDF Jour')
await page.getByRole('link', { name: 'Activités', exact: true }).click()
await mesurer('activities workbook of a year', 'Excel')
await mesurer('activities report of a year', 'PDF')

await arreter()
await Promise.all([dossier, sortie].map((chemin) => rm(chemin, { recursive: true, force: true })))
process.exit()

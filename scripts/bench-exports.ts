/** Prints how long a driver waits for the reports of a busy year, and how long the page stands still meanwhile. */
import { execFileSync } from 'node:child_process'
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
const { page, bureau, processus, arreter } = await demarrerProgramme({ dossier, largeur: 1600, hauteur: 1000 })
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

/** Memory of the largest process that has to do with reports, in gigabytes: the main one, or one that prints. */
function mesurerProcessus(): number {
  const lignes = execFileSync('ps', ['-eo', 'pid=,ppid=,rss=,args='], { encoding: 'utf8' }).trim().split('\n')
  // The window's own browser keeps its files in the driver's folder; without it, its pages lead nowhere.
  const autres = lignes
    .filter((ligne) => !ligne.includes(dossier))
    .map((ligne) => ligne.trim().split(/ +/, 3).map(Number) as [pid: number, parent: number, ko: number])
  const parents = new Map(autres.map(([pid, parent]) => [pid, parent]))
  const estDesRapports = (pid = 0): boolean => pid === processus.pid || (pid > 0 && estDesRapports(parents.get(pid)))
  return Math.max(...autres.filter(([pid]) => estDesRapports(pid)).map(([, , ko]) => ko)) / 1e6
}

await mesurer('summary workbook of a year', 'Excel')
await mesurer('summary report of a year', 'PDF')
await mesurer('week timeline of a year', 'Timeline PDF Jour')
await page.getByRole('link', { name: 'Activités', exact: true }).click()
await mesurer('activities workbook of a year', 'Excel')
let memoire = 0
const surveillance = setInterval(() => (memoire = Math.max(memoire, mesurerProcessus())), 200)
await mesurer('activities report of a year', 'PDF')
clearInterval(surveillance)
console.log(`${'  its largest process'.padEnd(52)} ${memoire.toFixed(2)} GB`)

await arreter()
await Promise.all([dossier, sortie].map((chemin) => rm(chemin, { recursive: true, force: true })))
process.exit()

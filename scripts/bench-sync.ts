/**
 * Prints how long an exchange of four years with the account takes, and how long the page stands still in it:
 * node scripts/run.mjs scripts/bench-sync.ts
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { historiqueVille } from '../test/demo/historiqueVille'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerProgramme } from '../test/programme'
import { demarrerService } from '../test/service/ServiceVelmora'

const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const jours = historiqueVille(4)
for (const activite of Object.values(jours).flat()) activite.NumeroCarteConduite = JEAN.NumeroCarteConduite
const driver = `exports/${JEAN.NumeroCarteConduite}`
await ecrireFichiers(dossier, { ...installation(JEAN), [`${driver}/activites_traitees_20260628_200000.json`]: jours })

const service = await demarrerService()
service.comptes.ajouter({ email: 'paul.durand@example.org', password: 'Velmora-2026!', dataTransferEnabled: true })
const { page, arreter } = await demarrerProgramme({ dossier, env: service.env })
await page.evaluate(() => location.assign('#/synchronisation'))
await page.getByLabel('Email').fill('paul.durand@example.org')
await page.getByLabel('Mot de passe').fill('Velmora-2026!')
await page.keyboard.press('Enter')
const synchroniser = page
  .getByRole('button', { name: /^(Synchroniser maintenant|Réessayer)$/ })
  .and(page.locator(':enabled'))
await synchroniser.waitFor({ timeout: 100_000 })

/** From one picture to the next, the longest time so far. */
await page.evaluate(() => {
  let avant = performance.now()
  const mesure = Object.assign(window, { arret: 0 })
  const suivre = () => {
    const maintenant = performance.now()
    mesure.arret = Math.max(mesure.arret, maintenant - avant)
    avant = maintenant
    requestAnimationFrame(suivre)
  }
  suivre()
})

async function mesurer(titre: string, action: () => Promise<unknown>) {
  await page.evaluate(() => Object.assign(window, { arret: 0 }))
  const debut = performance.now()
  await action()
  const duree = Math.round(performance.now() - debut)
  const arret = await page.evaluate(() => Math.round((window as never as { arret: number }).arret))
  console.log(`${titre.padEnd(52)} ${duree} ms, the page stands still for ${arret} ms`)
}

const lancer = async () => {
  await synchroniser.click()
  await synchroniser.waitFor({ timeout: 100_000 })
}
await mesurer('four years go up, and are read again', lancer)
await mesurer('nothing has changed', lancer)
const envois = () => service.requetes.filter(({ demande }) => demande.startsWith('POST /api/sync/upload')).length
const avant = envois()
await mesurer('a note goes up by itself', async () => {
  await page.evaluate(async (carte) => {
    const notes = `${await hostBridge.getAppDataPath()}/exports/${carte}/notes.json`
    await hostBridge.writeJsonFile(notes, { '2026-06-01': 'Panne' })
    window.dispatchEvent(new CustomEvent('velmora:extras-changed', { detail: { numeroCarte: carte } }))
  }, JEAN.NumeroCarteConduite)
  while (envois() === avant) await page.waitForTimeout(20)
})
await arreter()
await rm(dossier, { recursive: true, force: true })
process.exit()

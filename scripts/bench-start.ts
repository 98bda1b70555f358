/** Prints how long a driver waits for the first page, beside what the bare browser needs for an empty one. */
import { spawn } from 'node:child_process'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { chromium } from 'playwright-core'
import { commonArguments, findChromium } from '../main/desktop/chromium/chromium'
import { demarrerEcran } from '../test/ecran'
import { ecrireFichiers, INSTALLATIONS } from '../test/installations'
import { demarrerProgramme } from '../test/programme'

const ESSAIS = 5

async function mesurer(essai: (dossier: string) => Promise<number>): Promise<number> {
  const durees: number[] = []
  for (let i = 0; i < ESSAIS; i++) {
    const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
    durees.push(await essai(dossier))
    await rm(dossier, { recursive: true, force: true, maxRetries: 5 })
  }
  return durees.sort((a, b) => a - b)[Math.floor(ESSAIS / 2)] ?? 0
}

const nu = await mesurer(async (dossier) => {
  const ecran = await demarrerEcran()
  const depart = Date.now()
  const args = [...commonArguments(dossier), '--remote-debugging-port=0', '--app=data:text/html,<h1>Velmora</h1>']
  const navigateur = spawn(findChromium(process.env), args, { env: { ...process.env, ...ecran.env }, stdio: 'ignore' })
  let port = ''
  while (!port) {
    await attendre(5)
    port = (await readFile(join(dossier, 'DevToolsActivePort'), 'utf8').catch(() => '')).split('\n')[0] ?? ''
  }
  const connexion = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
  const page = connexion.contexts()[0]!.pages()[0]!
  await page.locator('h1').waitFor()
  const duree = Date.now() - depart
  await connexion.close()
  navigateur.kill()
  await ecran.arreter()
  return duree
})

const programme = await mesurer(async (dossier) => {
  await ecrireFichiers(dossier, INSTALLATIONS.unConducteur)
  let depart = 0
  const { page, arreter } = await demarrerProgramme({ dossier, avantDepart: () => (depart = Date.now()) })
  await page.locator('h1').first().waitFor()
  const duree = Date.now() - depart
  await arreter()
  return duree
})

console.log(`${'an empty page in the bare browser'.padEnd(52)} ${Math.round(nu)} ms`)
console.log(`${'start to the first page'.padEnd(52)} ${Math.round(programme)} ms, ${(programme / nu).toFixed(1)} times`)

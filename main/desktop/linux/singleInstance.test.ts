import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, it, onTestFinished } from 'vitest'
import { creerDossierTest } from '../../../test/dossier'

const SCRIPT = fileURLToPath(new URL('../../../scripts/run.mjs', import.meta.url))
const INSTANCE = fileURLToPath(new URL('../../../test/instance.ts', import.meta.url))

/** Starts a process that wants to be the only one; answers what it says first. */
async function demarrer(dossier: string): Promise<{ reponse: string; processus: ChildProcess }> {
  const processus = spawn(process.execPath, [SCRIPT, INSTANCE, dossier], { stdio: ['ignore', 'pipe', 'inherit'] })
  onTestFinished(() => void processus.kill('SIGKILL'))
  const [texte] = await once(processus.stdout!, 'data')
  return { reponse: String(texte).trim(), processus }
}

it('lets one of several starts run, also after a crash and in a folder with a long name', async () => {
  const dossier = join(await creerDossierTest(), 'd'.repeat(150))
  await mkdir(dossier)
  for (let tour = 0; tour < 3; tour++) {
    const departs = await Promise.all([demarrer(dossier), demarrer(dossier), demarrer(dossier)])
    expect(departs.map(({ reponse }) => reponse).sort()).toEqual(['only', 'second', 'second'])
    const seul = departs.find(({ reponse }) => reponse === 'only')!.processus
    const fin = once(seul, 'exit')
    seul.kill('SIGKILL')
    await fin
  }
})

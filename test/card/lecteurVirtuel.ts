import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { arreterAvecLeTest } from '../finDeTest'
import { brancher, type CarteBranchee, type OptionsBranchement } from './brancher'
import type { CarteVirtuelle } from './CarteVirtuelle'

const SERVICE = fileURLToPath(new URL('serviceCarte.mjs', import.meta.url))

/** The system's real PC/SC service with two virtual readers, "Virtual PCD 00 00" and "Virtual PCD 00 01". */
export interface LecteurVirtuel {
  /** With it in its environment, a program talks to this service and no other. */
  env: { PCSCLITE_CSOCK_NAME: string }
  /** Puts a card into the first reader, in place of the one that is there. It is noticed within half a second. */
  inserer(carte: CarteVirtuelle, options?: OptionsBranchement): Promise<void>
  retirer(): void
  demarrerService(): Promise<void>
  arreterService(): Promise<void>
  arreter(): Promise<void>
}

export async function demarrerLecteurVirtuel(): Promise<LecteurVirtuel> {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-pcsc-'))
  let service: ChildProcess | undefined
  let carteInseree: CarteBranchee | undefined

  async function demarrerService() {
    // Root of its own namespace is all that it needs to be.
    const utilisateur = process.getuid?.() === 0 ? [] : ['--map-root-user']
    const args = [...utilisateur, '--mount', '--net', process.execPath, SERVICE, dossier]
    service = spawn('unshare', args, { stdio: ['pipe', 'pipe', 'inherit'] })
    const fin = once(service, 'exit').then(([code]) => {
      throw new Error(`The PC/SC service ended with code ${code}`)
    })
    await Promise.race([once(service.stdout!, 'data'), fin])
    fin.catch(() => {})
  }

  async function arreterService() {
    if (!service || service.exitCode !== null || service.signalCode) return
    const fin = once(service, 'exit')
    service.stdin?.end()
    await fin
  }

  const arreter = async () => {
    await arreterService()
    await rm(dossier, { recursive: true, force: true })
  }
  await arreterAvecLeTest(arreter)
  await demarrerService()
  return {
    env: { PCSCLITE_CSOCK_NAME: join(dossier, 'pcscd.comm') },
    async inserer(carte, options) {
      carteInseree?.retirer()
      carteInseree = await brancher(carte, join(dossier, 'emplacement0'), options)
    },
    retirer: () => carteInseree?.retirer(),
    demarrerService,
    arreterService,
    arreter,
  }
}

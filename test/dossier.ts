import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { onTestFinished } from 'vitest'

/** A fresh folder for one test, removed at its end. */
export async function creerDossierTest(): Promise<string> {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-'))
  onTestFinished(() => rm(dossier, { recursive: true, force: true, maxRetries: 5 }))
  return dossier
}

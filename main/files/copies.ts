import { randomUUID } from 'node:crypto'
import { copyFile, mkdir, open, rename, rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'

/** Copies a file; `atomique` never shows a half-written destination. */
export async function copyToPath(source: string, destination: string, atomique: boolean): Promise<void> {
  const dossier = dirname(destination)
  await mkdir(dossier, { recursive: true })
  if (!atomique) return copyToDisk(source, destination)

  const temporaire = join(dossier, `.${randomUUID()}.tmp`)
  const fichier = await open(temporaire, 'wx', 0o600)
  try {
    await fichier.close()
    await copyToDisk(source, temporaire)
    await rename(temporaire, destination)
  } finally {
    await rm(temporaire, { force: true })
  }
}

/** The original may be deleted right after: a copy that only the system's cache holds could be lost with the power. */
async function copyToDisk(source: string, destination: string): Promise<void> {
  await copyFile(source, destination)
  // Only Windows refuses to flush what was opened for reading; elsewhere a copy can be read-only like its source.
  const copie = await open(destination, process.platform === 'win32' ? 'r+' : 'r')
  try {
    await copie.sync()
  } finally {
    await copie.close()
  }
}

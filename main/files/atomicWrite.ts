import { randomUUID } from 'node:crypto'
import { open, rename, rm } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { errorCode } from './errorCode'

/**
 * Writes beside the file and renames: it then holds its old content or the complete new one, whatever happens in
 * between, and a failed write leaves nothing behind. The caller keeps other writers of that file away.
 */
export async function ecrireSansVerrou(
  chemin: string,
  contenu: string | Uint8Array,
  permissions?: number,
): Promise<void> {
  const temporaire = join(dirname(chemin), `.${basename(chemin)}.${randomUUID()}.tmp`)
  const fichier = await open(temporaire, 'wx', permissions)
  try {
    try {
      await fichier.writeFile(contenu)
      await fichier.sync()
    } finally {
      await fichier.close()
    }
    await renommerAvecPatience(temporaire, chemin)
  } finally {
    await rm(temporaire, { force: true })
  }
}

const CODES_PASSAGERS = ['EPERM', 'EACCES', 'EBUSY']
const TENTATIVES = 7

/** A virus scanner or an indexer may hold the target for a moment. */
async function renommerAvecPatience(source: string, cible: string): Promise<void> {
  for (let echecs = 0; ; echecs++) {
    try {
      return await rename(source, cible)
    } catch (erreur) {
      if (echecs === TENTATIVES - 1 || !CODES_PASSAGERS.includes(errorCode(erreur) ?? '')) throw erreur
      await attendre(10 * 2 ** echecs)
    }
  }
}

import type { Stats } from 'node:fs'
import { readdir, stat } from 'node:fs/promises'
import { join, sep } from 'node:path'
import type { DirectoryEntry } from '../../shared/bridge/contract'
import { errorCode } from './errorCode'
import { pathKey } from './order'

/** What stands at the path, or null when nothing does. */
export async function statPath(chemin: string): Promise<Stats | null> {
  try {
    return await stat(chemin)
  } catch (erreur) {
    if (errorCode(erreur) === 'ENOENT' || errorCode(erreur) === 'ENOTDIR') return null
    throw erreur
  }
}

/** The folder's entries as the system lists them; none when the folder is missing. */
async function listEntries(dossier: string) {
  return (await statPath(dossier)) ? readdir(dossier, { withFileTypes: true }) : []
}

export async function readFolder(dossier: string): Promise<DirectoryEntry[]> {
  const entrees = await listEntries(dossier)
  return Promise.all(
    entrees.map(async (entree) => {
      const path = join(dossier, entree.name)
      const isDirectory = entree.isDirectory()
      return { name: entree.name, isDirectory, path, ...(!isDirectory && { version: await readVersion(path) }) }
    }),
  )
}

/** A file replaced by another is a new one, whatever its dates; none when it is gone meanwhile. */
async function readVersion(chemin: string): Promise<string | undefined> {
  const etat = await statPath(chemin).catch(() => null)
  return etat ? `${etat.ino} ${etat.size} ${etat.ctimeMs}` : undefined
}

/** Names of the files that match a pattern in which "*" stands for any characters and "?" for one. */
export async function listFiles(dossier: string, motif: string): Promise<string[]> {
  const expression = toRegExp(motif)
  const entrees = await listEntries(dossier)
  return entrees.filter((entree) => !entree.isDirectory() && expression.test(entree.name)).map(({ name }) => name)
}

function toRegExp(motif: string): RegExp {
  const texte = motif
    .replace(/[\\^$.+()[\]{}|/]/g, '\\$&')
    .replaceAll('*', '.*')
    .replaceAll('?', '.')
  return new RegExp(`^${texte}$`, 'su')
}

export const isInside = (dossier: string, chemin: string): boolean => pathKey(chemin).startsWith(pathKey(dossier) + sep)

import type { Stats } from 'node:fs'
import { readdir, stat } from 'node:fs/promises'
import { join, sep } from 'node:path'
import type { DirectoryEntry } from '../../shared/bridge/contract'
import { codeErreur } from './erreurs'
import { cleChemin } from './ordre'

/** What stands at the path, or null when nothing does. */
export async function etatChemin(chemin: string): Promise<Stats | null> {
  try {
    return await stat(chemin)
  } catch (erreur) {
    if (codeErreur(erreur) === 'ENOENT' || codeErreur(erreur) === 'ENOTDIR') return null
    throw erreur
  }
}

/** The folder's entries as the system lists them; none when the folder is missing. */
async function lireEntrees(dossier: string) {
  return (await etatChemin(dossier)) ? readdir(dossier, { withFileTypes: true }) : []
}

export async function lireDossier(dossier: string): Promise<DirectoryEntry[]> {
  const entrees = await lireEntrees(dossier)
  return Promise.all(
    entrees.map(async (entree) => {
      const path = join(dossier, entree.name)
      const isDirectory = entree.isDirectory()
      return { name: entree.name, isDirectory, path, ...(!isDirectory && { version: await lireVersion(path) }) }
    }),
  )
}

/** A file replaced by another is a new one, whatever its dates; none when it is gone meanwhile. */
async function lireVersion(chemin: string): Promise<string | undefined> {
  const etat = await etatChemin(chemin).catch(() => null)
  return etat ? `${etat.ino} ${etat.size} ${etat.ctimeMs}` : undefined
}

/** Names of the files that match a pattern in which "*" stands for any characters and "?" for one. */
export async function listerFichiers(dossier: string, motif: string): Promise<string[]> {
  const expression = construireExpression(motif)
  const entrees = await lireEntrees(dossier)
  return entrees.filter((entree) => !entree.isDirectory() && expression.test(entree.name)).map(({ name }) => name)
}

function construireExpression(motif: string): RegExp {
  const texte = motif
    .replace(/[\\^$.+()[\]{}|/]/g, '\\$&')
    .replaceAll('*', '.*')
    .replaceAll('?', '.')
  return new RegExp(`^${texte}$`, 'su')
}

export const estDans = (dossier: string, chemin: string): boolean =>
  cleChemin(chemin).startsWith(cleChemin(dossier) + sep)

import { randomUUID } from 'node:crypto'
import { mkdir, open, readFile, rename, rm, stat } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { JsonFile } from '../desktop/JsonFile'
import { errorCode } from './errorCode'
import { ordonner } from './order'
import { pendingWrites } from './pendingWork'

/** The parsed value, or null when the file is missing. */
export const lireJson = (chemin: string): Promise<unknown> => ordonner(chemin, () => lireJsonSansVerrou(chemin))

/** The same for a page, which reads a long file by itself. */
export const lireJsonPourPage = (chemin: string): Promise<unknown> =>
  new Promise((repondre, echouer) => {
    ordonner(chemin, async () => {
      const etat = await stat(chemin).catch(() => null)
      if (!etat?.isFile() || etat.size <= FICHIER_LONG) return repondre(await lireJsonSansVerrou(chemin))
      // Writes that come later wait until the page has read.
      await new Promise<void>((liberer) => {
        repondre(new JsonFile(chemin, decrireInvalide(chemin, etat.size), liberer))
      })
    }).catch(echouer)
  })

const FICHIER_LONG = 1_000_000

/** The file then holds its old content or the complete new text, whatever happens in between. */
export const ecrireJsonAtomique = (chemin: string, valeur: unknown, permissions?: number): Promise<void> =>
  pendingWrites.track(ordonner(chemin, () => ecrireJsonSansVerrou(chemin, valeur, permissions)))

async function lireJsonSansVerrou(chemin: string): Promise<unknown> {
  let texte: string
  try {
    texte = await readFile(chemin, 'utf8')
  } catch (erreur) {
    if (errorCode(erreur) === 'ENOENT') return null
    // Only the message reaches the pages, which tell a failing disk from a file that is busy.
    throw new Error(`Lecture JSON impossible : ${chemin} (${errorCode(erreur)})`, { cause: erreur })
  }
  try {
    return JSON.parse(texte)
  } catch (erreur) {
    throw new Error(decrireInvalide(chemin, Buffer.byteLength(texte)), { cause: erreur })
  }
}

const decrireInvalide = (chemin: string, octets: number) => `JSON invalide : ${chemin} (${octets} octets)`

async function ecrireJsonSansVerrou(chemin: string, valeur: unknown, permissions?: number): Promise<void> {
  const texte: string | undefined = JSON.stringify(valeur, null, 2)
  if (texte === undefined) throw new Error(`Valeur JSON non sérialisable : ${chemin}`)

  await mkdir(dirname(chemin), { recursive: true })
  const temporaire = join(dirname(chemin), `.${basename(chemin)}.${randomUUID()}.tmp`)
  const fichier = await open(temporaire, 'wx', permissions)
  try {
    try {
      await fichier.writeFile(texte)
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

import { mkdir, readFile, stat } from 'node:fs/promises'
import { dirname } from 'node:path'
import { JsonFile } from '../desktop/JsonFile'
import { ecrireSansVerrou } from './atomicWrite'
import { errorCode } from './errorCode'
import { ordonner } from './order'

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
  ordonner(chemin, () => ecrireJsonSansVerrou(chemin, valeur, permissions))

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
  await ecrireSansVerrou(chemin, texte, permissions)
}

import { randomUUID } from 'node:crypto'
import { mkdir, open, readFile, rename, rm } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { JsonText } from '../../shared/bridge/packing'
import { ecritures } from '../travaux'
import { codeErreur } from './erreurs'
import { ordonner } from './ordre'

/** The parsed value, or null when the file is missing. */
export async function lireJson(chemin: string): Promise<unknown> {
  const octets = await lireOctets(chemin)
  return octets && analyser(chemin, octets)
}

/** The same for a page. A long history would be parsed, written and parsed again on its way: it goes as it stands. */
export async function lireJsonPourPage(chemin: string): Promise<unknown> {
  const octets = await lireOctets(chemin)
  if (octets && octets.length > 1_000_000) return new JsonText(octets.toString(), decrireInvalide(chemin, octets))
  return octets && analyser(chemin, octets)
}

/** The file then holds its old content or the complete new text, whatever happens in between. */
export const ecrireJsonAtomique = (chemin: string, valeur: unknown, permissions?: number): Promise<void> =>
  ecritures.suivre(ordonner(chemin, () => ecrireJsonSansVerrou(chemin, valeur, permissions)))

const lireOctets = (chemin: string): Promise<Buffer | null> =>
  ordonner(chemin, async () => {
    try {
      return await readFile(chemin)
    } catch (erreur) {
      if (codeErreur(erreur) === 'ENOENT') return null
      throw new Error(`Lecture JSON impossible : ${chemin}`, { cause: erreur })
    }
  })

function analyser(chemin: string, octets: Buffer): unknown {
  try {
    return JSON.parse(octets.toString())
  } catch (erreur) {
    throw new Error(decrireInvalide(chemin, octets), { cause: erreur })
  }
}

const decrireInvalide = (chemin: string, octets: Buffer) => `JSON invalide : ${chemin} (${octets.length} octets)`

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
      if (echecs === TENTATIVES - 1 || !CODES_PASSAGERS.includes(codeErreur(erreur) ?? '')) throw erreur
      await attendre(10 * 2 ** echecs)
    }
  }
}

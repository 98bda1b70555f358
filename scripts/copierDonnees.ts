import { cp, mkdtemp, readdir, readFile, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'

/** A copy of a prepared user-data folder, for one start of the program: every driver's pages in this theme. */
export async function copierDonnees(donnees: string, theme: string): Promise<string> {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  await cp(resolve(donnees), dossier, { recursive: true })
  const exports = join(dossier, 'exports')
  for (const carte of await readdir(exports)) {
    const fichier = join(exports, carte, 'parametres.json')
    const parametres = await readFile(fichier, 'utf8').catch(() => null)
    if (parametres) await writeFile(fichier, JSON.stringify({ ...JSON.parse(parametres), theme }))
  }
  return dossier
}

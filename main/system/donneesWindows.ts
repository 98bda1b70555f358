import { join } from 'node:path'
import type { ShellFacts } from '../desktop/shell'
import { etatChemin } from '../files/dossiers'

/** The data folder of the earlier Windows application, when there is something in it to take over. */
export async function trouverDonneesWindows({ platform, environment }: ShellFacts): Promise<string | null> {
  if (platform !== 'win32' || !environment.LOCALAPPDATA) return null
  const dossier = join(environment.LOCALAPPDATA, 'Ostrevane')
  const exports = await etatChemin(join(dossier, 'exports'))
  const parametres = await etatChemin(join(dossier, 'parametres.json'))
  return exports?.isDirectory() || parametres?.isFile() ? dossier : null
}

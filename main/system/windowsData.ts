import { join } from 'node:path'
import type { ShellFacts } from '../desktop/shell'
import { statPath } from '../files/folders'

/** The data folder of the earlier Windows application, when there is something in it to take over. */
export async function findWindowsData({ platform, environment }: ShellFacts): Promise<string | null> {
  if (platform !== 'win32' || !environment.LOCALAPPDATA) return null
  const dossier = join(environment.LOCALAPPDATA, 'Ostrevane')
  const exports = await statPath(join(dossier, 'exports'))
  const parametres = await statPath(join(dossier, 'parametres.json'))
  return exports?.isDirectory() || parametres?.isFile() ? dossier : null
}

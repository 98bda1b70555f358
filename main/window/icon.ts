import { readFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import type { ShellFacts } from '../desktop/shell'

/** The program's icon: of the window, the notifications and the tray. */
export const applicationIcon = ({ programFolder }: ShellFacts): string => join(programFolder, '../../build/icon.png')

/** The icon as a data address, for the headers of the reports; empty when no file of it can be read. */
export async function readIcon(facts: ShellFacts): Promise<string> {
  const candidats = iconPaths(facts)
  for (const chemin of candidats) {
    try {
      return `data:image/png;base64,${await readFile(chemin, 'base64')}`
    } catch {
      // The next place may have it.
    }
  }
  const { programFolder, resourcesFolder, applicationFolder, isPackaged } = facts
  console.warn('Icône non trouvée. Chemins testés:', candidats)
  console.warn({ programFolder, resourcesFolder, applicationFolder, isPackaged })
  return ''
}

/** Where the icon lies, from the usual place to those of other ways of packaging. */
function iconPaths(facts: ShellFacts): string[] {
  const { programFolder, resourcesFolder, applicationFolder, isPackaged } = facts
  return [
    applicationIcon(facts),
    join(programFolder, '../build/icon.png'),
    join(programFolder, '../../icon.png'),
    ...(resourcesFolder ? [join(resourcesFolder, 'build/icon.png'), join(resourcesFolder, 'icon.png')] : []),
    ...(isPackaged ? [join(applicationFolder, 'build/icon.png'), join(applicationFolder, 'icon.png')] : []),
    join(programFolder, '../../../src/renderer/public/assets/icon.png'),
    join(programFolder, '../../../build/icon.png'),
    join(programFolder, '../../../src/renderer/assets/icon.png'),
    resolve('build/icon.png'),
    resolve('src/renderer/public/assets/icon.png'),
  ]
}

import { mkdir, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { instanceName } from '../programFacts'
import type { LoginItem, ShellFacts } from '../shell'
import { configurationFolder } from './facts'
import { ownCommand } from './relaunch'

/** Adds the program to what the desktop starts at login, or removes it. */
export async function setLoginItem({ name, openAtLogin }: LoginItem, facts: ShellFacts): Promise<void> {
  const folder = join(configurationFolder(facts.environment), 'autostart')
  const file = join(folder, `${instanceName(facts)}.desktop`)
  if (!openAtLogin) return rm(file, { force: true })

  const { VELMORA_USER_DATA } = facts.environment
  const setting = VELMORA_USER_DATA ? ['env', `VELMORA_USER_DATA=${facts.userData}`] : []
  const entry = [
    '[Desktop Entry]',
    'Type=Application',
    `Name=${name}`,
    `Icon=${join(facts.applicationFolder, 'build', 'icon.png')}`,
    // Once the program was removed, the desktop leaves the entry alone.
    `TryExec=${process.execPath}`,
    `Exec=${[...setting, ...ownCommand()].map(quote).join(' ')}`,
    'Terminal=false',
  ]
  await mkdir(folder, { recursive: true })
  await writeFile(file, `${entry.join('\n')}\n`)
}

/** One argument of `Exec`, whose text is read twice: as a value of the file, then as a command line. */
const quote = (argument: string) =>
  `"${argument
    .replace(/["`$\\]/g, '\\$&')
    .replaceAll('\\', '\\\\')
    .replaceAll('%', '%%')}"`

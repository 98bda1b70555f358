import { instanceName } from '../programFacts'
import type { LoginItem, ShellFacts } from '../shell'
import { ownCommand } from './relaunch'
import { HKEY_CURRENT_USER, regDeleteKeyValue, regSetKeyValue } from './win32'

const RUN = 'Software\\Microsoft\\Windows\\CurrentVersion\\Run'
const TEXT = 1
const DONE = 0
const NOT_THERE = 2

/** Adds the program to what Windows starts at login, or removes it. */
export async function setLoginItem({ openAtLogin }: LoginItem, facts: ShellFacts): Promise<void> {
  const entry = instanceName(facts)
  const command = toCommandLine(ownCommand(facts))
  const result = openAtLogin
    ? regSetKeyValue(HKEY_CURRENT_USER, RUN, entry, TEXT, command, (command.length + 1) * 2)
    : regDeleteKeyValue(HKEY_CURRENT_USER, RUN, entry)
  if (result !== DONE && (openAtLogin || result !== NOT_THERE)) {
    throw new Error(`Windows refused the change of what starts at login: ${result}`)
  }
}

/** No path of Windows contains a quotation mark. */
export const toCommandLine = (command: readonly string[]): string => command.map((part) => `"${part}"`).join(' ')

import { instanceName } from '../programFacts'
import type { LoginItem, ShellFacts } from '../shell'
import { writeRegistry } from './registry'
import { ownCommand, toCommandLine } from './relaunch'

const RUN = 'Software\\Microsoft\\Windows\\CurrentVersion\\Run'

/** Adds the program to what Windows starts at login, or removes it. */
export async function setLoginItem({ openAtLogin }: LoginItem, facts: ShellFacts): Promise<void> {
  writeRegistry(RUN, instanceName(facts), openAtLogin ? toCommandLine(ownCommand(facts)) : null)
}

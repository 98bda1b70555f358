import { spawn } from 'node:child_process'
import type { ShellFacts } from '../shell'

/** What started this process: the executable with its arguments. The installed one carries its script in itself. */
export const ownCommand = ({ isPackaged }: Pick<ShellFacts, 'isPackaged'>): string[] =>
  isPackaged ? [process.execPath] : [process.execPath, ...process.execArgv, ...process.argv.slice(1)]

/** Starts a program at the very end of this process; Velmora itself waits there until this one is gone. */
export function startAfterEnd([program = '', ...args]: readonly string[]): void {
  process.once('exit', () => spawn(program, args, { detached: true, stdio: 'ignore' }))
}

/** No path of Windows contains a quotation mark. */
export const toCommandLine = (command: readonly string[]): string => command.map((part) => `"${part}"`).join(' ')

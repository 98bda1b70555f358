import { spawn } from 'node:child_process'

/** What started this process: the executable with its arguments. */
export const ownCommand = (): string[] => [process.execPath, ...process.execArgv, ...process.argv.slice(1)]

/** Reading ends when this process does, however it ends; the new program then takes over as if the user had started it. */
const WAIT_AND_START = 'cat >/dev/null; exec "$@" </dev/null'

/** Starts the program, or another executable, as soon as this process has ended. */
export function startAfterEnd(executable?: string): void {
  const command = executable ? [executable] : ownCommand()
  const helper = spawn('/bin/sh', ['-c', WAIT_AND_START, 'sh', ...command], {
    detached: true,
    stdio: ['pipe', 'ignore', 'ignore'],
  })
  helper.unref()
}

import { execFile, spawn } from 'node:child_process'
import { once } from 'node:events'

/** Starts other programs: always with a list of arguments, never through a shell. */
export interface ProgramRunner {
  /** Waits for the program's end. It fails only when the program could not be started or outlived its time. */
  run(program: string, args: readonly string[], options?: { timeoutMs?: number }): Promise<ProgramEnd>
  /** Starts a program that lives on when this one ends; settled as soon as it runs. */
  start(program: string, args: readonly string[]): Promise<void>
}

export interface ProgramEnd {
  status: number
  output: string
  errors: string
}

const OUTPUT_LIMIT = 16 * 1024 * 1024

export const programRunner: ProgramRunner = {
  run: (program, args, { timeoutMs = 0 } = {}) =>
    new Promise((resolve, reject) => {
      const options = { timeout: timeoutMs, windowsHide: true, maxBuffer: OUTPUT_LIMIT }
      execFile(program, args, options, (error, output, errors) => {
        if (!error) resolve({ status: 0, output, errors })
        else if (typeof error.code === 'number') resolve({ status: error.code, output, errors })
        else reject(error)
      })
    }),

  async start(program, args) {
    const child = spawn(program, args, { detached: true, stdio: 'ignore' })
    await once(child, 'spawn')
    child.unref()
  },
}

import { spawn } from 'node:child_process'
import type { Environment } from './sessionBus'

interface Answer {
  /** False when the user dismissed the dialog, or chose a button other than the accepting one. */
  accepted: boolean
  output: string
}

/** Zenity's own failures; a dismissed dialog ends with 1. */
const FAILED = 255

/** Shows a dialog, and waits for the user. */
export async function runZenity(args: string[], environment: Environment): Promise<Answer> {
  const first = await run(args, environment)
  // Where the language of the system is not installed, accents are understood in this one only.
  const { code, output, errors } =
    first.code === FAILED ? await run(args, { ...environment, LC_ALL: 'C.UTF-8' }) : first
  if (code !== 0 && code !== 1) throw new Error(`Le dialogue n’a pas pu être affiché. ${errors}`.trim())
  return { accepted: code === 0, output: output.replace(/\n$/, '') }
}

function run(args: string[], env: Environment): Promise<{ code: number | null; output: string; errors: string }> {
  return new Promise((resolve, reject) => {
    const child = spawn('zenity', args, { env, stdio: ['ignore', 'pipe', 'pipe'] })
    const endWithProgram = () => child.kill()
    process.once('exit', endWithProgram)
    let output = ''
    let errors = ''
    child.stdout.setEncoding('utf8').on('data', (text: string) => {
      output += text
    })
    child.stderr.setEncoding('utf8').on('data', (text: string) => {
      errors += text
    })
    child.once('error', (cause) =>
      reject(new Error('Les dialogues ont besoin du programme « zenity ». Installez-le, puis réessayez.', { cause })),
    )
    child.once('close', (code) => {
      process.removeListener('exit', endWithProgram)
      resolve({ code, output, errors })
    })
  })
}

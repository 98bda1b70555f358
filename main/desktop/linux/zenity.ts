import { type ChildProcess, spawn } from 'node:child_process'
import { setTimeout as sleep } from 'node:timers/promises'
import type { Environment } from './sessionBus'
import { XServer } from './xServer'

interface Answer {
  /** False when the user dismissed the dialog, or chose a button other than the accepting one. */
  accepted: boolean
  output: string
}

/** Zenity's own failures; a dismissed dialog ends with 1. */
const FAILED = 255

/** Shows a dialog, in front of a window if there is one, and waits for the user. */
export async function runZenity(args: string[], environment: Environment, parent?: number): Promise<Answer> {
  const first = await run(args, environment, parent)
  // Where the language of the system is not installed, accents are understood in this one only.
  const { code, output, errors } =
    first.code === FAILED ? await run(args, { ...environment, LC_ALL: 'C.UTF-8' }, parent) : first
  if (code !== 0 && code !== 1) throw new Error(`Le dialogue n’a pas pu être affiché. ${errors}`.trim())
  return { accepted: code === 0, output: output.replace(/\n$/, '') }
}

function run(
  args: string[],
  environment: Environment,
  parent?: number,
): Promise<{ code: number | null; output: string; errors: string }> {
  return new Promise((resolve, reject) => {
    const inFront = parent ? ['--modal', `--attach=${parent}`] : []
    // Our window is one of the X server's under Wayland too, and only another of those can stay in front of it.
    const env = { ...environment, GDK_BACKEND: 'x11,*' }
    const child = spawn('zenity', [...args, ...inFront], { env, stdio: ['ignore', 'pipe', 'pipe'] })
    if (parent && child.pid) keepInFront(child, parent, env).catch(() => {}) // the dialog can go meanwhile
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

/**
 * Zenity attaches its messages to a window, but not its choice of files, and from version 4 on nothing. One click beside
 * the dialog would lay it behind a window that takes no input meanwhile: the program would seem to hang.
 */
async function keepInFront(dialog: ChildProcess, parent: number, { DISPLAY }: Environment): Promise<void> {
  const server = await XServer.open(DISPLAY)
  try {
    while (dialog.exitCode === null && dialog.signalCode === null) {
      for (const window of await server.readNumbers(server.root, '_NET_CLIENT_LIST')) {
        const [owner] = await server.readNumbers(window, '_NET_WM_PID').catch(() => [])
        if (owner === dialog.pid) return await server.writeNumbers(window, 'WM_TRANSIENT_FOR', 'WINDOW', [parent])
      }
      await sleep(50)
    }
  } finally {
    server.close()
  }
}

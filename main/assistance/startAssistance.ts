import { dirname, join } from 'node:path'
import { type AssistanceHost, execute } from './host'
import { prepareMacAssistance } from './macTool'
import { configureAssistancePermissions } from './optionsFile'
import { providePinnedFile } from './pinnedFile'

const ID_TRIES = 8
const ID_INTERVAL_MS = 1500

/**
 * Starts the tool through which the support sees the driver's screen, once he accepts it there; it runs on by itself.
 * Answers the ID under which the support finds it, or null when it shows none in time.
 */
export async function startAssistance(host: AssistanceHost): Promise<string | null> {
  const executable = await prepare(host)
  await configureAssistancePermissions(host)
  await launch(host, executable)
  for (let attempt = 0; attempt < ID_TRIES; attempt++) {
    await host.wait(ID_INTERVAL_MS)
    const id = await readId(host, executable)
    if (id) return id
  }
  return null
}

/** Calls at the same time share one start. */
export function createAssistance(host: AssistanceHost): () => Promise<string | null> {
  let starting: Promise<string | null> | null = null
  return () => {
    starting ??= startAssistance(host).finally(() => {
      starting = null
    })
    return starting
  }
}

/** The tool's executable, ready to run. */
async function prepare(host: AssistanceHost): Promise<string> {
  const { facts, settings } = host
  if (facts.platform === 'darwin') return prepareMacAssistance(host)
  if (facts.platform !== 'win32' || facts.arch !== 'x64') {
    throw new Error('L’assistance intégrée est disponible sur Windows 64 bits.')
  }
  const { version, relayHost, relayKey } = settings
  // The tool reads from its own name where to go.
  const executable = join(facts.userData, 'assistance', version, `rustdesk-host=${relayHost},key=${relayKey},.exe`)
  await providePinnedFile(
    {
      asset: `rustdesk-${version}-x86_64.exe`,
      file: executable,
      unavailable: 'Téléchargement de l’outil d’assistance impossible. Réessayez.',
      refused: 'Le fichier d’assistance n’a pas pu être vérifié.',
    },
    settings,
  )
  return executable
}

async function launch(host: AssistanceHost, executable: string): Promise<void> {
  if (host.facts.platform !== 'darwin') return host.runner.start(executable, [])
  const bundle = dirname(dirname(dirname(executable)))
  await execute(host, '/usr/bin/open', ['-a', bundle], 15_000)
}

async function readId({ runner }: AssistanceHost, executable: string): Promise<string | undefined> {
  // While it starts, the tool may answer nothing or fail: the next try counts.
  const answer = await runner.run(executable, ['--get-id'], { timeoutMs: 4000 }).catch(() => null)
  if (answer?.status !== 0) return undefined
  const lines = answer.output.split('\n').map((line) => line.trim())
  return lines.find((line) => /^\d{6,16}$/.test(line))
}

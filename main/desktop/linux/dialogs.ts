import { homedir } from 'node:os'
import { dirname, resolve } from 'node:path'
import type {
  FileFilter,
  MessageBoxOptions,
  MessageBoxResult,
  OpenFileOptions,
  OpenFileResult,
  SaveFileOptions,
  SaveFileResult,
} from '../../../shared/bridge/contract'
import type { Environment } from './sessionBus'
import { runZenity } from './zenity'

/** The window that a dialog stands in front of, and that takes no input meanwhile. */
export interface Parent {
  readonly frameId: number
}

const ICONS = { none: 'information', info: 'information', question: 'question', warning: 'warning', error: 'error' }

export async function showErrorBox(title: string, text: string, environment: Environment): Promise<void> {
  try {
    await runZenity(['--error', `--title=${title}`, `--text=${escapeText(text)}`], environment)
  } catch {
    console.error(`${title}\n${text}`)
  }
}

export async function showMessageBox(
  parent: Parent,
  { type = 'none', title = 'Velmora', message, detail, buttons = ['OK'], ...options }: MessageBoxOptions,
  environment: Environment,
): Promise<MessageBoxResult> {
  const { defaultId = 0, cancelId = buttons.length - 1 } = options
  const text = detail ? `<b>${escapeText(message)}</b>\n\n${escapeText(detail)}` : escapeText(message)
  const args = [`--icon-name=dialog-${ICONS[type]}`, `--title=${title}`, `--text=${text}`]
  const label = (index: number) => escapeLabel(buttons[index] ?? 'OK')
  if (buttons.length === 1) {
    await runZenity(['--info', `--ok-label=${label(0)}`, ...args], environment, parent.frameId)
    return { response: 0 }
  }

  // One button accepts, one dismisses like the Escape key; of any other Zenity prints the label.
  const [acceptId = 0, ...otherIds] = [...buttons.keys()]
    .filter((id) => id !== cancelId)
    .sort((a, b) => Number(b === defaultId) - Number(a === defaultId))
  const { accepted, output } = await runZenity(
    [
      '--question',
      `--ok-label=${label(acceptId)}`,
      `--cancel-label=${label(cancelId)}`,
      ...otherIds.map((id) => `--extra-button=${label(id)}`),
      ...(defaultId === cancelId ? ['--default-cancel'] : []),
      ...args,
    ],
    environment,
    parent.frameId,
  )
  return { response: accepted ? acceptId : (otherIds.find((id) => label(id) === output) ?? cancelId) }
}

export async function showSaveDialog(
  parent: Parent,
  options: SaveFileOptions,
  environment: Environment,
): Promise<SaveFileResult> {
  const filePath = await chooseFile(parent, options, ['--save', '--confirm-overwrite'], environment)
  return filePath ? { canceled: false, filePath } : { canceled: true }
}

export async function showOpenDialog(
  parent: Parent,
  options: OpenFileOptions,
  environment: Environment,
): Promise<OpenFileResult> {
  const wanted = options.properties?.includes('openDirectory') ? ['--directory'] : []
  const filePath = await chooseFile(parent, options, wanted, environment)
  return filePath ? { canceled: false, filePaths: [filePath] } : { canceled: true, filePaths: [] }
}

/** The next dialog starts where the user chose last. */
let lastFolder = homedir()

async function chooseFile(
  parent: Parent,
  { title = 'Velmora', defaultPath, filters = [] }: SaveFileOptions,
  wanted: string[],
  environment: Environment,
): Promise<string | null> {
  const place = defaultPath ? resolve(lastFolder, defaultPath) : `${lastFolder}/`
  const args = [`--title=${title}`, `--filename=${place}`, ...filters.map(describeFilter)]
  const { accepted, output } = await runZenity(['--file-selection', ...wanted, ...args], environment, parent.frameId)
  if (!accepted) return null
  lastFolder = wanted.includes('--directory') ? output : dirname(output)
  return output
}

/** Card files come from many programs, some of which write their extension in capitals. */
function describeFilter({ name, extensions }: FileFilter): string {
  const eitherCase = (letter: string) => `[${letter.toLowerCase()}${letter.toUpperCase()}]`
  const patterns = extensions.map((extension) => `*.${extension.replace(/[a-z]/gi, eitherCase)}`.replace('*.*', '*'))
  return `--file-filter=${name.replaceAll('|', '/')} | ${patterns.join(' ')}`
}

/** Texts are read as markup, in which a backslash begins a control character. */
const escapeText = (text: string) => text.replace(/[&<>\\]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A single underline would mark the next letter as the button's key. */
const escapeLabel = (label: string) => label.replaceAll('_', '__')

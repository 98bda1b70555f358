import { once } from 'node:events'
import { homedir } from 'node:os'
import { basename, dirname, join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { Worker } from 'node:worker_threads'
import type {
  MessageBoxOptions,
  MessageBoxResult,
  OpenFileOptions,
  OpenFileResult,
  SaveFileOptions,
  SaveFileResult,
} from '../../../shared/bridge/contract'
import { guid, takeText } from './com'
import type { DialogRequest } from './dialogThread'
import { getKnownFolder, messageBox } from './win32'

const ERROR_IN_FRONT = 0x10 | 0x10000
const DOCUMENTS = 'FDD39AD0-238F-46AF-ADB4-6C85480369C7'
/** A company's server that is out of reach would hold up the whole program. */
const WITHOUT_LOOKING = 0x4000

/** The plainest box there is, so that it appears whatever else fails. */
export async function showErrorBox(title: string, text: string): Promise<void> {
  console.error(`${title}\n${text}`)
  await promisify(messageBox.async)(0, text, title, ERROR_IN_FRONT)
}

export class Dialogs {
  /** The next dialog starts where the user chose last. */
  private lastFolder: string | undefined

  constructor(private readonly programFolder: string) {}

  async showMessageBox(parent: number, options: MessageBoxOptions): Promise<MessageBoxResult> {
    return { response: await this.show<number>({ kind: 'message', parent, options }) }
  }

  async showSaveDialog(parent: number, options: SaveFileOptions): Promise<SaveFileResult> {
    const filePath = await this.chooseFile('save', parent, options)
    return filePath ? { canceled: false, filePath } : { canceled: true }
  }

  async showOpenDialog(parent: number, options: OpenFileOptions): Promise<OpenFileResult> {
    const filePath = await this.chooseFile('open', parent, options)
    return filePath ? { canceled: false, filePaths: [filePath] } : { canceled: true, filePaths: [] }
  }

  private async chooseFile(kind: 'save' | 'open', parent: number, options: OpenFileOptions): Promise<string | null> {
    const place = resolve(this.lastFolder ?? documentsFolder(), options.defaultPath ?? '')
    const [folder, name] = options.defaultPath ? [dirname(place), basename(place)] : [place, '']
    const path = await this.show<string | null>({ kind, parent, options, folder, name })
    if (path) this.lastFolder = options.properties?.includes('openDirectory') ? path : dirname(path)
    return path
  }

  private async show<T>(request: DialogRequest): Promise<T> {
    const thread = new Worker(join(this.programFolder, 'dialog.js'), { workerData: request })
    const [answer] = await once(thread, 'message')
    return answer
  }
}

/** Where Explorer shows the user's documents: many keep them in OneDrive. */
function documentsFolder(): string {
  const path = [null]
  return getKnownFolder(guid(DOCUMENTS), WITHOUT_LOOKING, 0, path) < 0 ? homedir() : takeText(path[0])
}

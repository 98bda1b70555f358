import { randomInt } from 'node:crypto'
import { appendFile, mkdir, readFile, stat, unlink } from 'node:fs/promises'
import { join } from 'node:path'
import type { ApduResult, CardReadingLogFile } from '../../shared/bridge/lecteur'
import type { ShellFacts } from '../desktop/shell'
import { listFiles } from '../files/folders'

type Level = 'INFO' | 'SUCCESS' | 'WARN' | 'ERROR' | 'DEBUG'
type Details = Readonly<Record<string, unknown>>

const MAX_LOG_SIZE = 10 * 1024 * 1024
const MAX_LOG_FILES = 5
const MAX_LOGGED_BYTES = 64
const RULE = '='.repeat(80)

/**
 * The diagnostic log of the card reader: one text file for each run of the program, begun with its first line.
 *
 * Lines reach the file one after another, in the order in which they were asked for. A failure costs lines of the log,
 * never a card operation.
 */
export class CardReadingLogger {
  private logFilePath: string | null = null
  private currentSessionId: string | null = null
  private lastWrite = Promise.resolve()

  constructor(private readonly facts: Pick<ShellFacts, 'userData' | 'platform' | 'arch' | 'versions'>) {}

  info(message: string, details?: Details): void {
    this.writeLog(message + detailsSuffix(details))
  }

  success(message: string, details?: Details): void {
    this.writeLog(message + detailsSuffix(details), 'SUCCESS')
  }

  warn(message: string, details?: Details): void {
    this.writeLog(message + detailsSuffix(details), 'WARN')
  }

  debug(message: string, details?: Details): void {
    this.writeLog(message + detailsSuffix(details), 'DEBUG')
  }

  error(message: string, error?: unknown, details?: Details): void {
    this.writeLog(message + errorSuffix(error) + detailsSuffix(details), 'ERROR')
  }

  startOperation(operation: string, parameters?: Details): void {
    this.info(`>>> DÉBUT: ${operation}`, parameters)
  }

  endOperation(operation: string, result?: Details): void {
    this.info(`<<< FIN: ${operation}`, result)
  }

  logAPDUSent(command: Uint8Array): void {
    const [cla = 0, ins = 0, p1 = 0, p2 = 0, length] = command
    const data = command.length > 5 ? command.subarray(5, 5 + (length ?? 0)) : new Uint8Array()
    const le = command.length > 5 ? command[5 + data.length] : length
    this.debug('APDU ENVOYÉE', {
      CLA: hexByte(cla),
      INS: hexByte(ins),
      P1: hexByte(p1),
      P2: hexByte(p2),
      Data: data.length > 0 ? Array.from(data, (byte) => hex([byte])).join(' ') : 'Aucune',
      Le: le === undefined ? 'Aucune' : String(le),
    })
  }

  logAPDUResponse({ sw1, sw2, data, success }: ApduResult): void {
    const response = {
      SW1: hexByte(sw1),
      SW2: hexByte(sw2),
      Status: success ? 'SUCCESS' : 'ERROR',
      DataLength: data.length,
      Data: data.length > 0 ? hex(data.subarray(0, MAX_LOGGED_BYTES)) : 'Aucune',
      Truncated: data.length > MAX_LOGGED_BYTES ? ` (tronqué, affichage des ${MAX_LOGGED_BYTES} premiers bytes)` : '',
    }
    if (success) this.debug('APDU RÉPONSE (SUCCESS)', response)
    else this.warn('APDU RÉPONSE (ERROR)', response)
  }

  logSystemInfo(): void {
    const { platform, arch, versions } = this.facts
    this.info('Informations système', {
      platform,
      arch,
      runtimeVersion: versions.node,
      shellVersion: versions.shell,
      engineVersion: versions.chromium,
    })
  }

  /** Closes one reading run of a page; the file goes on. */
  endSession(): void {
    this.write(() => [RULE, 'FIN DE LA SESSION DE LECTURE DE CARTE', ...this.sessionLines(), RULE])
  }

  /** Resolves once all lines so far have reached the file. */
  written(): Promise<void> {
    return this.lastWrite
  }

  getLogFilePath(): string | null {
    return this.logFilePath
  }

  getSessionId(): string | null {
    return this.currentSessionId
  }

  getLogsDirectoryPath(): string {
    return join(this.facts.userData, 'logs', 'card-reading')
  }

  writeLog(message: string, level: Level = 'INFO'): void {
    this.write(() => [message], level)
  }

  /** Leaves the five newest logs of at most 10 MiB. */
  async cleanupOldLogs(folder = this.getLogsDirectoryPath()): Promise<void> {
    const logs = await listLogs(folder).catch(() => [])
    const tooLarge = logs.filter(({ size }) => size > MAX_LOG_SIZE)
    const tooOld = logs.filter(({ size }) => size <= MAX_LOG_SIZE).slice(MAX_LOG_FILES)
    await Promise.allSettled([...tooLarge, ...tooOld].map(({ path }) => unlink(path)))
  }

  /** The log of this run, else the newest earlier one. */
  async readLogFile(): Promise<CardReadingLogFile | null> {
    await this.lastWrite
    const [newest] = await listLogs(this.getLogsDirectoryPath())
    const own = this.logFilePath && (await stat(this.logFilePath).catch(() => null)) ? this.logFilePath : null
    const path = own ?? newest?.path
    if (!path) return null
    const content = await readFile(path, 'utf8')
    const { size, mtime } = await stat(path)
    return { path, content, size, modified: mtime.toISOString() }
  }

  private write(lines: () => readonly string[], level: Level = 'INFO'): void {
    this.lastWrite = this.lastWrite.then(async () => {
      try {
        await this.initialize()
        await this.append(lines(), level)
      } catch {
        // Without its log a card can still be read; the next line tries again.
      }
    })
  }

  private async initialize(): Promise<void> {
    if (this.logFilePath) return
    const folder = this.getLogsDirectoryPath()
    await mkdir(folder, { recursive: true })
    const now = new Date()
    const random = Array.from({ length: 9 }, () => randomInt(36).toString(36)).join('')
    this.currentSessionId = `session_${now.getTime()}_${random}`
    this.logFilePath = join(folder, `card-reading_${now.toISOString().slice(0, 10)}_${now.getTime()}.log`)
    await this.cleanupOldLogs(folder)

    const { platform, arch, versions } = this.facts
    await this.append([
      RULE,
      'DÉMARRAGE DE LA SESSION DE LECTURE DE CARTE',
      ...this.sessionLines(),
      `Plateforme: ${platform} ${arch}`,
      `Version shell: ${versions.shell}`,
      `Version runtime: ${versions.node}`,
      RULE,
    ])
  }

  private sessionLines(): string[] {
    return [`Session ID: ${this.currentSessionId}`, `Date/Heure: ${new Date().toISOString()}`]
  }

  private async append(lines: readonly string[], level: Level = 'INFO'): Promise<void> {
    if (!this.logFilePath) return
    const start = `[${new Date().toISOString()}] [${level}] `
    await appendFile(this.logFilePath, lines.map((line) => `${start}${line}\n`).join(''))
  }
}

/** Newest first. */
async function listLogs(folder: string) {
  const names = await listFiles(folder, 'card-reading_*.log')
  const logs = await Promise.all(
    names.map(async (name) => {
      const path = join(folder, name)
      const facts = await stat(path).catch(() => null)
      return facts ? [{ path, size: facts.size, modified: facts.mtimeMs }] : []
    }),
  )
  return logs.flat().sort((a, b) => b.modified - a.modified)
}

const detailsSuffix = (details?: Details) => (details ? ` | Détails: ${JSON.stringify(details, null, 2)}` : '')

function errorSuffix(error: unknown): string {
  if (error === undefined) return ''
  if (!(error instanceof Error)) return ` | Erreur: ${JSON.stringify(error)}`
  return ` | Erreur: ${error.message}${error.stack ? ` | Stack: ${error.stack}` : ''}`
}

const hex = (bytes: ArrayLike<number>) => Buffer.from(Uint8Array.from(bytes)).toString('hex').toUpperCase()
const hexByte = (byte: number) => `0x${hex([byte])}`

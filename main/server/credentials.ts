import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { rename } from 'node:fs/promises'
import { join } from 'node:path'
import { estObjet } from '../../shared/estObjet'
import { creerFilesAttente } from '../../shared/filesAttente'
import type { ChannelTable } from '../bridge/channels'
import type { Sender, Shell } from '../desktop/shell'
import { ecrireJsonAtomique, lireJson } from '../files/json'
import { libelleNatif } from '../texts'

/** The encrypted texts as they lie on the disk, and where their key is. */
interface Vault {
  key: KeyPlace
  iv: string
  tag: string
  data: string
}

type KeyPlace = 'system' | 'file'
type Key = { place: KeyPlace; text: string }

const SECRET_NAME = 'credentials'
const KEY_BYTES = 32
const OWNER_ONLY = 0o600

/**
 * Secrets of the pages, by name: the sign-in and the keys of the encrypted history.
 *
 * They lie in one encrypted file. Its key is in the system's secret store, or in a second file where no store answers.
 */
export class CredentialStore {
  private opened: { secrets: Map<string, string>; key: Key } | null = null
  private readonly inOrder = creerFilesAttente()

  constructor(private readonly shell: Shell) {}

  get(name: string): Promise<string | null> {
    return this.inOrder('', async () => (await this.open()).secrets.get(name) ?? null)
  }

  set(name: string, value: string): Promise<void> {
    return this.change((secrets) => secrets.set(name, value))
  }

  remove(name: string): Promise<void> {
    return this.change((secrets) => secrets.delete(name))
  }

  private change(edit: (secrets: Map<string, string>) => void): Promise<void> {
    return this.inOrder('', async () => {
      const { secrets: former, key } = await this.open()
      const secrets = new Map(former)
      edit(secrets)
      await ecrireJsonAtomique(this.path('credentials.json'), encrypt(secrets, key), OWNER_ONLY)
      this.opened = { secrets, key }
    })
  }

  private async open() {
    this.opened ??= (await this.read()) ?? { secrets: new Map(), key: await this.chooseKey() }
    return this.opened
  }

  /** Null when nothing was stored yet, or when it can never be read again. */
  private async read() {
    const vault = await this.load('credentials', isVault)
    if (!vault) return null
    const text = await this.readKey(vault.key)
    try {
      if (!text) throw new Error('The key of the secrets is gone')
      const key = { place: vault.key, text }
      return { secrets: decrypt(vault, key), key }
    } catch (failure) {
      // The driver signs in again; the file stays aside, should its key come back.
      console.error('[CredentialStore]', failure)
      await this.setAside('credentials')
      return null
    }
  }

  /** Null also for a damaged file, which goes aside: it would keep the driver out for good. One that is only busy raises. */
  private async load<T>(name: string, isSound: (content: unknown) => content is T): Promise<T | null> {
    const content = await lireJson(this.path(`${name}.json`)).catch((failure) => {
      if (!(failure.cause instanceof SyntaxError)) throw failure
    })
    if (content === null || isSound(content)) return content
    console.error('[CredentialStore] Damaged:', name)
    await this.setAside(name)
    return null
  }

  private setAside(name: string): Promise<void> {
    return rename(this.path(`${name}.json`), this.path(`${name}-${Date.now()}.json`))
  }

  private async readKey(place: KeyPlace): Promise<string | null> {
    if (place === 'file') return this.load('credentials-key', isKey)
    try {
      return await this.shell.readSecret(SECRET_NAME)
    } catch (failure) {
      throw new Error(libelleNatif('keyringLocked'), { cause: failure })
    }
  }

  private async chooseKey(): Promise<Key> {
    const created = randomBytes(KEY_BYTES).toString('base64')
    try {
      const known = await this.shell.readSecret(SECRET_NAME)
      if (!known) await this.shell.writeSecret(SECRET_NAME, created)
      return { place: 'system', text: known ?? created }
    } catch {
      const known = await this.readKey('file')
      if (!known) await ecrireJsonAtomique(this.path('credentials-key.json'), created, OWNER_ONLY)
      return { place: 'file', text: known ?? created }
    }
  }

  private path(name: string): string {
    return join(this.shell.facts.userData, name)
  }
}

const isVault = (content: unknown): content is Vault =>
  estObjet(content) && (content.key === 'system' || content.key === 'file')

const isKey = (content: unknown): content is string =>
  typeof content === 'string' && Buffer.from(content, 'base64').length === KEY_BYTES

function encrypt(secrets: Map<string, string>, key: Key): Vault {
  const iv = randomBytes(12)
  const cipher = createCipheriv('aes-256-gcm', Buffer.from(key.text, 'base64'), iv)
  const data = Buffer.concat([cipher.update(JSON.stringify([...secrets])), cipher.final()])
  const [ivText, tag, dataText] = [iv, cipher.getAuthTag(), data].map((bytes) => bytes.toString('base64'))
  return { key: key.place, iv: ivText!, tag: tag!, data: dataText! }
}

function decrypt(vault: Vault, key: Key): Map<string, string> {
  const [iv, tag, data] = [vault.iv, vault.tag, vault.data].map((text) => Buffer.from(text, 'base64'))
  const decipher = createDecipheriv('aes-256-gcm', Buffer.from(key.text, 'base64'), iv!, { authTagLength: 16 })
  decipher.setAuthTag(tag!)
  return new Map(JSON.parse(Buffer.concat([decipher.update(data!), decipher.final()]).toString()))
}

/** Only the page that the user sees may ask for secrets. */
export function registerCredentialChannels(
  channels: ChannelTable,
  credentials: CredentialStore,
  isMainPage: (sender: Sender) => boolean,
): void {
  const checked = (sender: Sender) => {
    if (!isMainPage(sender)) throw new Error('Accès aux identifiants non autorisé.')
    return credentials
  }
  channels.handle('credentials:get', async (sender, name) => checked(sender).get(name))
  channels.handle('credentials:set', async (sender, name, value) => checked(sender).set(name, value))
  channels.handle('credentials:remove', async (sender, name) => checked(sender).remove(name))
}

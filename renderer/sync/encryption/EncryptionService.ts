import { creerFilesAttente } from '../../../shared/filesAttente'
import { estObjet } from '../../store/fichiers'
import { account, accountId, emailId, type KeyOwner, sameAccount } from './account'
import { decodeKey, decrypt, deriveKey, encodeKey, encrypt, importAesKey } from './cipher'

const STORAGE_KEY = 'velmora_e2e_key'
const OWNER_KEY = 'velmora_e2e_key_owner'
const ACCOUNT_KEYS = 'velmora_e2e_account_keys_v1'
const LEGACY_UNASSIGNED = 'velmora_e2e_legacy_unassigned'
/** The sign-in record, which the synchronisation writes. */
export const SIGN_IN = 'sync_auth'
export const IMPORTED_KEY_REFUSED = 'IMPORTED_KEY_REFUSED'

interface AccountKeyEntry extends KeyOwner {
  key: string
  /** It was typed while no copy was at hand to try it on: the first that comes down decides. */
  untried?: true
  /** Keys that an imported one replaced: copies on the server may still need them. */
  formerKeys?: string[]
}

type Vault = Record<string, AccountKeyEntry>

/**
 * The end-to-end keys of the accounts that signed in on this computer.
 *
 * A key is derived from the password once and then kept, also when the password changes: a new one could not read what
 * is on the server. Keys lie in the protected store only, and never in a log.
 */
export class EncryptionService {
  private currentKey: CryptoKey | null = null
  private currentOwner: KeyOwner | null = null
  /** The current key as long as it has opened nothing and may be wrong. */
  private untriedKey: CryptoKey | null = null
  /** One operation after another: each reads slots and writes them again. */
  private readonly queue = creerFilesAttente()

  /** After the server accepted the password. */
  unlockAccount(password: string, answer: { email: string; userId?: string }): Promise<void> {
    return this.inOrder(async () => {
      const owner = account(answer)
      if (!owner) throw new Error('Compte de chiffrement invalide.')
      await this.migrateLegacyKey()
      await this.clearActiveKey()
      const known = await this.savedKey(owner)
      await this.activateKey(known?.key ?? (await deriveKey(password, answer.email)), owner, known?.untried)
    })
  }

  /** Makes the key of the signed-in account the active one; false when this computer has none. */
  loadKey(): Promise<boolean> {
    return this.inOrder(async () => {
      try {
        const selected = await this.selectedAccount()
        if (!selected) return false
        await this.migrateLegacyKey()
        if (this.currentKey && sameAccount(this.currentOwner, selected)) return true
        await this.clearActiveKey()
        const known = await this.savedKey(selected)
        if (known) await this.activateKey(known.key, selected, known.untried)
        return known !== undefined
      } catch (failure) {
        console.error('[Encryption] Impossible de charger la clé du compte.', failure)
        return false
      }
    })
  }

  /** Whether the key in use was typed without a copy at hand and may still be a wrong one. */
  async isKeyUntried(): Promise<boolean> {
    return (await this.loadKey()) && this.untriedKey !== null
  }

  /** Long texts come as bytes: the page would stand still while it writes them. */
  async encryptData(text: string | Uint8Array, expected?: object): Promise<Blob> {
    return encrypt(text, await this.inOrder(() => this.activeKey(expected)))
  }

  async decryptData(payload: Uint8Array, expected?: object): Promise<string> {
    return new TextDecoder().decode(await this.decryptBytes(payload, expected))
  }

  async decryptBytes(payload: Uint8Array, expected?: object): Promise<Uint8Array> {
    const key = await this.inOrder(() => this.activeKey(expected))
    const bytes = await decrypt(payload, key)
    if (key === this.untriedKey) await this.inOrder(() => this.settleKey(key))
    return bytes
  }

  /**
   * With the keys that an import replaced; null when none of them opens it either.
   *
   * Where the imported key had opened nothing yet, it is a wrong one: the key that opens this is active again, and the
   * answer fails with IMPORTED_KEY_REFUSED.
   */
  async decryptWithFormerKeys(payload: Uint8Array, expected: object): Promise<Uint8Array | null> {
    const formerKeys = await this.inOrder(async () => {
      await this.activeKey(expected)
      return (await this.savedKey(this.currentOwner!))?.formerKeys ?? []
    })
    for (const key of formerKeys) {
      const bytes = await decryptWith(key, payload)
      if (!bytes) continue
      if (await this.inOrder(() => this.replaceUntriedKey(key, expected))) throw new Error(IMPORTED_KEY_REFUSED)
      return bytes
    }
    return null
  }

  private async replaceUntriedKey(key: string, expected: object): Promise<boolean> {
    if ((await this.activeKey(expected)) !== this.untriedKey) return false
    await this.activateKey(key, this.currentOwner!)
    return true
  }

  /** The active key has opened a copy: it is the right one. */
  private async settleKey(key: CryptoKey): Promise<void> {
    if (key !== this.untriedKey) return
    try {
      const known = await this.savedKey(this.currentOwner!)
      if (known) await this.activateKey(known.key, this.currentOwner!)
    } catch (failure) {
      // The next copy tells it again.
      console.error('[Encryption] Clé vérifiée, mais non notée.', failure)
    }
  }

  /** The recovery key that the driver keeps; null when nobody is signed in, or without a key of his. */
  getExportableKey(): Promise<string | null> {
    return this.inOrder(async () => {
      const owner = await this.storedAccount(OWNER_KEY)
      const isOwn = sameAccount(owner, await this.selectedAccount().catch(() => null))
      return isOwn ? read(STORAGE_KEY) : null
    }).catch(() => null)
  }

  /**
   * Takes a typed recovery key for the signed-in account; false, and nothing changed, when it cannot be one. `untried`
   * when there was no copy to try it on.
   */
  importKey(typed: string, untried = false): Promise<boolean> {
    return this.inOrder(async () => {
      try {
        const selected = await this.selectedAccount()
        if (!selected) return false
        const known = await this.savedKey(selected)
        const isActive = known?.key === encodeKey(decodeKey(typed))
        await this.activateKey(typed, selected, isActive ? known?.untried : untried)
        return true
      } catch (failure) {
        console.error('[Encryption] Impossible d’importer la clé du compte.', failure)
        return false
      }
    })
  }

  /** At sign-out. The account's key stays in the vault for the next time. */
  clearKey(): Promise<void> {
    return this.inOrder(async () => {
      await this.migrateLegacyKey()
      await this.clearActiveKey()
    })
  }

  private inOrder<T>(operation: () => Promise<T>): Promise<T> {
    return this.queue('', operation)
  }

  private async activeKey(expected?: object): Promise<CryptoKey> {
    if (!this.currentKey) throw new Error('EARLY_ENCRYPTION_CALL_NO_KEY')
    const isExpected = !expected || sameAccount(this.currentOwner, account(expected))
    if (!isExpected || !sameAccount(this.currentOwner, await this.selectedAccount())) {
      throw new Error('ENCRYPTION_ACCOUNT_MISMATCH')
    }
    return this.currentKey
  }

  /** The signed-in account; between the server's answer and the sign-in record, the one just unlocked. */
  private async selectedAccount(): Promise<KeyOwner | null> {
    return (await read(SIGN_IN)) === null ? this.currentOwner : this.storedAccount(SIGN_IN)
  }

  private async storedAccount(slot: string): Promise<KeyOwner | null> {
    return account(parse((await read(slot)) ?? 'null'))
  }

  private async activateKey(text: string, owner: KeyOwner, untried = false): Promise<void> {
    const canonical = encodeKey(decodeKey(text))
    const key = await importAesKey(canonical)
    const slots = [OWNER_KEY, STORAGE_KEY, ACCOUNT_KEYS]
    const former = await Promise.all(slots.map(read))
    try {
      await hostBridge.credentials.set(OWNER_KEY, JSON.stringify(owner))
      await hostBridge.credentials.set(STORAGE_KEY, canonical)
      await this.saveAccountKey(owner, canonical, untried)
    } catch (failure) {
      for (const index of [2, 1, 0]) await restore(slots[index]!, former[index]!)
      throw failure
    }
    this.currentKey = key
    this.currentOwner = owner
    this.untriedKey = untried ? key : null
  }

  private async clearActiveKey(): Promise<void> {
    this.currentKey = null
    this.currentOwner = null
    this.untriedKey = null
    await hostBridge.credentials.remove(STORAGE_KEY)
    await hostBridge.credentials.remove(OWNER_KEY)
  }

  private async savedKeys(): Promise<Vault> {
    const vault = parse((await read(ACCOUNT_KEYS)) ?? '{}')
    if (!estObjet(vault)) throw new Error('Le stockage des clés de récupération est invalide.')
    return vault as unknown as Vault
  }

  private savedKey = async (owner: KeyOwner) => findKey(await this.savedKeys(), owner)

  private async saveAccountKey(owner: KeyOwner, key: string, untried = false): Promise<void> {
    const vault = await this.savedKeys()
    const known = findKey(vault, owner)
    const formerKeys = [...new Set([known?.key, ...(known?.formerKeys ?? [])])].filter((old) => old && old !== key)
    // An account first known by its address alone now has its id: one entry remains.
    if (owner.userId && !vault[emailId(owner.email)]?.userId) delete vault[emailId(owner.email)]
    vault[accountId(owner)] = {
      ...owner,
      key,
      ...(untried && { untried }),
      ...(formerKeys.length > 0 && { formerKeys: formerKeys as string[] }),
    }
    await hostBridge.credentials.set(ACCOUNT_KEYS, JSON.stringify(vault))
  }

  /** Earlier versions kept the key in the active slot alone. */
  private async migrateLegacyKey(): Promise<void> {
    const text = await read(STORAGE_KEY)
    if (!text || !isKey(text)) return
    const owner = await this.storedAccount((await read(OWNER_KEY)) === null ? SIGN_IN : OWNER_KEY)
    if (owner) {
      if (!(await this.savedKey(owner))) await this.saveAccountKey(owner, text)
    } else if ((await read(LEGACY_UNASSIGNED)) === null) {
      await hostBridge.credentials.set(LEGACY_UNASSIGNED, text)
    }
  }
}

export const encryptionService = new EncryptionService()

const read = (slot: string): Promise<string | null> => hostBridge.credentials.get(slot)

/** Null for what is no JSON. The reader's own message would quote the text, and a key with it. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

async function restore(slot: string, text: string | null): Promise<void> {
  try {
    await (text === null ? hostBridge.credentials.remove(slot) : hostBridge.credentials.set(slot, text))
  } catch (failure) {
    console.error('[Encryption] Impossible de rétablir le stockage local.', failure)
  }
}

function findKey(vault: Vault, owner: KeyOwner): AccountKeyEntry | undefined {
  const entry = vault[accountId(owner)]
  if (entry && sameAccount(account(entry), owner)) return entry
  const byEmail = vault[emailId(owner.email)]
  return owner.userId && byEmail && !byEmail.userId && account(byEmail)?.email === owner.email ? byEmail : undefined
}

function isKey(text: string): boolean {
  try {
    return decodeKey(text).length > 0
  } catch {
    return false
  }
}

/** Null when this key does not open it. */
export async function decryptWith(key: string, payload: Uint8Array): Promise<Uint8Array | null> {
  return decrypt(payload, await importAesKey(key)).catch(() => null)
}

/**
 * The keys and bytes of the end-to-end encryption. The mobile application reads and writes the same ones.
 *
 * A payload is 12 random bytes, then the AES-256-GCM ciphertext of the text with its tag.
 */
const KEY_BYTES = 32
const IV_BYTES = 12
const ITERATIONS = 100_000

type Bytes = Uint8Array<ArrayBuffer>

export async function deriveKey(password: string, email: string): Promise<string> {
  const encoder = new TextEncoder()
  const material = await crypto.subtle.importKey('raw', encoder.encode(password), 'PBKDF2', false, ['deriveBits'])
  const salt = encoder.encode(email.toLowerCase())
  const settings = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: ITERATIONS }
  return encodeKey(new Uint8Array(await crypto.subtle.deriveBits(settings, material, KEY_BYTES * 8)))
}

/**
 * The bytes of a key as somebody typed or stored it: white space and a missing "=" at the end do no harm, nor does what
 * stands around it in the recovery file.
 */
export function decodeKey(text: string): Bytes {
  const typed = text.replace(/\s/g, '')
  // No key holds a colon: without one, every character counts.
  const compact = /:([\w+/]{43})(=|$)/.exec(typed)?.[1] ?? typed
  // The platform's own reader lets more pass than a key that was copied wrong.
  const isBase64 = /^[A-Za-z0-9+/]*={0,2}$/.test(compact)
  const bytes = isBase64 && Uint8Array.from(atob(compact.replace(/=+$/, '')), (character) => character.charCodeAt(0))
  if (!bytes || bytes.length !== KEY_BYTES) throw new Error('INVALID_AES_256_KEY')
  return bytes
}

export const encodeKey = (bytes: Uint8Array): string => btoa(String.fromCharCode(...bytes))

export const importAesKey = (text: string): Promise<CryptoKey> =>
  crypto.subtle.importKey('raw', decodeKey(text), 'AES-GCM', false, ['encrypt', 'decrypt'])

export async function encrypt(text: string | Uint8Array, key: CryptoKey): Promise<Blob> {
  const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES))
  const bytes = typeof text === 'string' ? new TextEncoder().encode(text) : (text as Bytes)
  const ciphertext = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, bytes)
  return new Blob([iv, ciphertext], { type: 'application/octet-stream' })
}

/** The text as its bytes. Fails for any other key and for any changed byte. */
export async function decrypt(payload: Uint8Array, key: CryptoKey): Promise<Uint8Array> {
  if (payload.length < IV_BYTES) throw new Error('INVALID_ENCRYPTED_DATA_TOO_SHORT')
  const [iv, ciphertext] = [payload.subarray(0, IV_BYTES), payload.subarray(IV_BYTES)] as [Bytes, Bytes]
  return new Uint8Array(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, ciphertext))
}

import type { Base64 } from '../../../shared/bridge/packing'

/** Newer versions of Chromium do it themselves, thirty times as fast. */
type Native = { toBase64?(): string }
const { fromBase64 } = Uint8Array as { fromBase64?(text: string): Uint8Array }

/** A function takes only so many arguments at once. */
const CHUNK = 0x8000

export const base64: Base64 = {
  encode: (bytes) => (bytes as Native).toBase64?.() ?? encode(bytes),
  decode: (text) => fromBase64?.(text) ?? Uint8Array.from(atob(text), (character) => character.charCodeAt(0)),
}

function encode(bytes: Uint8Array): string {
  let text = ''
  for (let start = 0; start < bytes.length; start += CHUNK) {
    text += String.fromCharCode(...bytes.subarray(start, start + CHUNK))
  }
  return btoa(text)
}

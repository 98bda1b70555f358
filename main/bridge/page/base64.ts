import type { Base64 } from '../../../shared/bridge/packing'

/** A function takes only so many arguments at once. */
const CHUNK = 0x8000

export const base64: Base64 = {
  encode: (bytes) => {
    let text = ''
    for (let start = 0; start < bytes.length; start += CHUNK) {
      text += String.fromCharCode(...bytes.subarray(start, start + CHUNK))
    }
    return btoa(text)
  },
  decode: (encoded) => {
    const text = atob(encoded)
    const bytes = new Uint8Array(text.length)
    for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index)
    return bytes
  },
}

/**
 * Values cross the bridge as JSON, and bytes beside it: in Base64, each with the way to its place.
 *
 * JSON alone would turn bytes into records of numbers, and its own hooks for that cost more than a second for a long
 * history; a walk that looks for bytes costs a few hundredths.
 */
interface Packed {
  value: unknown
  bytes?: { path: (string | number)[]; base64: string }[]
}

export interface Base64 {
  encode(bytes: Uint8Array): string
  decode(text: string): Uint8Array
}

/** From here on bytes are no part of the text: on its way Base64 takes seconds. */
const LONG_BYTES = 1_000_000

/** Keeps long bytes beside the text, in `long`, which goes its own way; the text names their place in it. */
export const besideLongBytes = (base64: Base64, long: Uint8Array[]): Base64 => ({
  encode: (bytes) => (bytes.length < LONG_BYTES ? base64.encode(bytes) : `#${long.push(bytes) - 1}`),
  decode: (text) => (text.startsWith('#') ? long[Number(text.slice(1))]! : base64.decode(text)),
})

/** Stands before a JSON text that nobody has read yet: where it can't be read, `unpack` fails with the message. */
export const announceJson = (invalid: string) => `${JSON.stringify(invalid)}\n`

export function pack(value: unknown, base64: Base64): string {
  const bytes: NonNullable<Packed['bytes']> = []
  const path: (string | number)[] = []

  /** The value itself, or a copy without its bytes. */
  const takeBytesOut = (value: object): unknown => {
    if (ArrayBuffer.isView(value)) {
      const found = new Uint8Array(value.buffer, value.byteOffset, value.byteLength)
      bytes.push({ path: [...path], base64: base64.encode(found) })
      return null
    }
    const source = value as Record<string | number, unknown>
    let copy: Record<string | number, unknown> | undefined
    const visit = (key: string | number) => {
      const member = source[key]
      if (typeof member !== 'object' || member === null) return
      path.push(key)
      const kept = takeBytesOut(member)
      path.pop()
      if (kept === member) return
      copy ??= (Array.isArray(value) ? [...value] : { ...value }) as Record<string | number, unknown>
      copy[key] = kept
    }
    if (Array.isArray(value)) for (let index = 0; index < value.length; index++) visit(index)
    else for (const key in value) visit(key)
    return copy ?? value
  }

  const kept = typeof value === 'object' && value !== null ? takeBytesOut(value) : value
  return JSON.stringify({ value: kept, bytes: bytes.length > 0 ? bytes : undefined } satisfies Packed)
}

export function unpack(text: string, base64: Base64): unknown {
  if (text.startsWith('"')) return readAnnounced(text)
  const packed = JSON.parse(text) as Packed
  for (const { path, base64: encoded } of packed.bytes ?? []) {
    let place: Record<string | number, unknown> = packed as never
    let key: string | number = 'value'
    for (const next of path) {
      place = place[key] as Record<string | number, unknown>
      key = next
    }
    place[key] = base64.decode(encoded)
  }
  return packed.value
}

function readAnnounced(packed: string): unknown {
  const end = packed.indexOf('\n')
  try {
    return JSON.parse(packed.slice(end + 1))
  } catch (cause) {
    throw new Error(JSON.parse(packed.slice(0, end)) as string, { cause })
  }
}

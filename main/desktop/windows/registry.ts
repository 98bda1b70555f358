import { advapi32 } from './win32'

const CURRENT_USER = 0x80000001
const TYPES = { text: 1, number: 4 }
const TEXT_OR_NUMBER = 0x12
const LONGEST = 4096
const DONE = 0
const NOT_THERE = 2

const getValue = advapi32.func(
  'long __stdcall RegGetValueW(HANDLE, str16, str16, uint32_t, _Out_ uint32_t *, _Out_ uint8_t *, _Inout_ uint32_t *)',
)
const setKeyValue = advapi32.func('long __stdcall RegSetKeyValueW(HANDLE, str16, str16, uint32_t, str16, uint32_t)')
const deleteKeyValue = advapi32.func('long __stdcall RegDeleteKeyValueW(HANDLE, str16, str16)')

/** A value of the current user; null when there is none, or none that is a text or a number. */
export function readRegistry(key: string, name: string): string | number | null {
  const [type, bytes, size] = [[0], Buffer.alloc(LONGEST), [LONGEST]]
  if (getValue(CURRENT_USER, key, name, TEXT_OR_NUMBER, type, bytes, size) !== DONE) return null
  if (type[0] === TYPES.number) return bytes.readUInt32LE()
  return bytes.toString('utf16le', 0, size[0]! - 2) // a zero ends it
}

/** Null removes the value. */
export function writeRegistry(key: string, name: string, text: string | null): void {
  const result =
    text === null
      ? deleteKeyValue(CURRENT_USER, key, name)
      : setKeyValue(CURRENT_USER, key, name, TYPES.text, text, (text.length + 1) * 2)
  if (result === DONE || (text === null && result === NOT_THERE)) return
  throw new Error(`Windows refused to change ${key}\\${name}: ${result}`)
}

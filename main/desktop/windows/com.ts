import koffi from 'koffi'

/** Type of an argument in which a method answers an address. */
export const OUT = 'out'

/** Calls a method of one of Windows' own objects, by its place in the object's table. Below zero it has failed. */
export function callMethod(object: unknown, method: number, types: readonly string[], ...args: unknown[]): number {
  const table = koffi.decode(object, 'void *')
  const parameters = types.map((type) => (type === OUT ? koffi.out('void **') : type))
  const address = koffi.decode(table, method * koffi.sizeof('void *'), 'void *')
  return koffi.call(address, koffi.proto('long', ['void *', ...parameters]), object, ...args)
}

export const RELEASE = 2

const free = koffi.load('ole32.dll').func('void __stdcall CoTaskMemFree(void *)')

/** A text that Windows has made for its caller, who has to give it back. */
export function takeText(address: unknown): string {
  const text: string = koffi.decode.string16(address)
  free(address)
  return text
}

/** The first three groups are numbers, lowest byte first; the rest are bytes. */
export function guid(text: string): Buffer {
  const [a = '', b = '', c = '', ...rest] = text.split('-')
  const number = (hex: string) => Buffer.from(hex, 'hex').reverse()
  return Buffer.concat([number(a), number(b), number(c), Buffer.from(rest.join(''), 'hex')])
}

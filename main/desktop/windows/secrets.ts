import koffi from 'koffi'
import { credFree, credRead, credWrite, getLastError } from './win32'

const GENERIC = 1
const THIS_COMPUTER = 2
const NOT_FOUND = 1168

const target = (name: string) => `Velmora/${name}`

/** A text that Windows' credential store keeps for the program; null when it has none of that name. */
export async function readSecret(name: string): Promise<string | null> {
  const found = [null]
  if (!credRead(target(name), GENERIC, 0, found)) {
    const error = getLastError()
    if (error === NOT_FOUND) return null
    throw new Error(`Windows' credential store does not answer: ${error}`)
  }
  try {
    const { blob, size } = koffi.decode(found[0], 'CREDENTIALW')
    return Buffer.from(koffi.view(blob, size)).toString()
  } finally {
    credFree(found[0])
  }
}

export async function writeSecret(name: string, value: string): Promise<void> {
  const blob = Buffer.from(value)
  const credential = {
    flags: 0,
    type: GENERIC,
    target: target(name),
    comment: null,
    written: 0,
    size: blob.length,
    blob,
    persist: THIS_COMPUTER,
    attributeCount: 0,
    attributes: null,
    alias: null,
    user: 'Velmora',
  }
  if (!credWrite(credential, 0)) throw new Error(`Windows' credential store refused: ${getLastError()}`)
}

import { readFileSync } from 'node:fs'
import { decodePng, type Image, scaleToArgb } from '../image'

const HEADER = 40

/** A picture as the resources of Windows' programs hold it: a header, the pixels from below, and an empty mask. */
export function toIconResource(image: Image, size: number): Buffer {
  const argb = scaleToArgb(image, size)
  const maskRow = Math.ceil(size / 32) * 4
  const bytes = Buffer.alloc(HEADER + argb.length + maskRow * size)
  bytes.writeUInt32LE(HEADER, 0)
  bytes.writeInt32LE(size, 4)
  bytes.writeInt32LE(size * 2, 8) // picture and mask
  bytes.writeUInt16LE(1, 12)
  bytes.writeUInt16LE(32, 14)
  for (let row = 0; row < size; row++) {
    const above = argb.subarray((size - 1 - row) * size * 4, (size - row) * size * 4)
    bytes.set(Buffer.from(above).swap32(), HEADER + row * size * 4)
  }
  return bytes
}

const FILE_HEADER = 6
const ENTRY = 16
const FILE_SIZES = [16, 32, 48, 256]

/** The picture in all usual sizes as an .ico file, for the installer and the program's own executable. */
export function toIconFile(png: string): Buffer {
  const image = decodePng(readFileSync(png))
  const icons = FILE_SIZES.map((size) => ({ size, bytes: toIconResource(image, size) }))
  const directory = Buffer.alloc(FILE_HEADER + ENTRY * icons.length)
  directory.writeUInt16LE(1, 2)
  directory.writeUInt16LE(icons.length, 4)
  let offset = directory.length
  for (const [index, { size, bytes }] of icons.entries()) {
    const at = FILE_HEADER + ENTRY * index
    directory.writeUInt8(size % 256, at) // 0 stands for 256
    directory.writeUInt8(size % 256, at + 1)
    directory.writeUInt16LE(1, at + 4)
    directory.writeUInt16LE(32, at + 6)
    directory.writeUInt32LE(bytes.length, at + 8)
    directory.writeUInt32LE(offset, at + 12)
    offset += bytes.length
  }
  return Buffer.concat([directory, ...icons.map(({ bytes }) => bytes)])
}

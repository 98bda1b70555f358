/** The commands with which the pages read a card. */

export const createSelectDFByAIDCommand = (aid: ArrayLike<number>): Uint8Array =>
  Uint8Array.from([0x00, 0xa4, 0x04, 0x0c, aid.length, ...Array.from(aid)])

export const createSelectEFCommand = (file: number): Uint8Array =>
  Uint8Array.from([0x00, 0xa4, 0x02, 0x0c, 0x02, file >> 8, file])

export function createReadBinaryCommand(offset: number, length: number): Uint8Array {
  // With its highest bit set, the card takes the offset for the number of another file.
  if (offset > 0x7fff) throw new RangeError(`READ BINARY: offset ${offset}`)
  return Uint8Array.from([0x00, 0xb0, offset >> 8, offset, length])
}

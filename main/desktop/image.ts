import { inflateSync } from 'node:zlib'

/** A decoded picture: red, green, blue and opacity of each pixel, row by row. */
export interface Image {
  width: number
  height: number
  rgba: Uint8Array
}

const SIGNATURE = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1')
const CHANNELS: Record<number, number> = { 2: 3, 6: 4 }

/** Reads a PNG file as the program's own icons are saved: true colours of 8 bits, not interlaced. */
export function decodePng(file: Uint8Array): Image {
  const bytes = Buffer.from(file.buffer, file.byteOffset, file.byteLength)
  if (!bytes.subarray(0, 8).equals(SIGNATURE)) throw new Error('Not a PNG file')

  const data: Buffer[] = []
  for (let at = 8; at < bytes.length; at += bytes.readUInt32BE(at) + 12) {
    if (bytes.toString('latin1', at + 4, at + 8) === 'IDAT') {
      data.push(bytes.subarray(at + 8, at + 8 + bytes.readUInt32BE(at)))
    }
  }
  const [width, height] = [bytes.readUInt32BE(16), bytes.readUInt32BE(20)]
  const [depth, colours, interlaced] = [bytes[24], bytes[25], bytes[28]]
  const channels = CHANNELS[colours ?? -1]
  if (depth !== 8 || !channels || interlaced) throw new Error('Only true-colour PNG files of 8 bits can be read')

  const samples = undoFilters(inflateSync(Buffer.concat(data)), width * channels, height, channels)
  const rgba = new Uint8Array(width * height * 4).fill(255)
  for (let pixel = 0; pixel < width * height; pixel++) {
    rgba.set(samples.subarray(pixel * channels, (pixel + 1) * channels), pixel * 4)
  }
  return { width, height, rgba }
}

/** Each row begins with the way in which its bytes were predicted from those to the left (a), above (b) and both (c). */
function undoFilters(filtered: Uint8Array, rowLength: number, height: number, channels: number) {
  const samples = new Uint8Array(rowLength * height)
  for (let row = 0; row < height; row++) {
    const filter = filtered[row * (rowLength + 1)]
    for (let column = 0; column < rowLength; column++) {
      const at = row * rowLength + column
      const a = column >= channels ? samples[at - channels]! : 0
      const b = row > 0 ? samples[at - rowLength]! : 0
      const c = column >= channels && row > 0 ? samples[at - rowLength - channels]! : 0
      samples[at] = filtered[row * (rowLength + 1) + 1 + column]! + predict(filter, a, b, c)
    }
  }
  return samples
}

function predict(filter: number | undefined, a: number, b: number, c: number) {
  if (filter === 1) return a
  if (filter === 2) return b
  if (filter === 3) return (a + b) >> 1
  return filter === 4 ? closest(a, b, c) : 0
}

/** The neighbour that lies nearest to a + b - c. */
function closest(a: number, b: number, c: number) {
  const [toA, toB, toC] = [Math.abs(b - c), Math.abs(a - c), Math.abs(a + b - 2 * c)]
  if (toA <= toB && toA <= toC) return a
  return toB <= toC ? b : c
}

/** The picture as a square of that size, in ARGB order; each pixel is the average of those that it replaces. */
export function scaleToArgb(image: Image, size: number): Buffer {
  const argb = Buffer.alloc(size * size * 4)
  const range = (index: number, length: number): [number, number] => {
    const start = Math.floor((index * length) / size)
    return [start, Math.max(start + 1, Math.floor(((index + 1) * length) / size))]
  }
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      argb.set(average(image, range(x, image.width), range(y, image.height)), (y * size + x) * 4)
    }
  }
  return argb
}

function average({ width, rgba }: Image, [left, right]: [number, number], [top, bottom]: [number, number]) {
  const sum = [0, 0, 0]
  let opacity = 0
  for (let y = top; y < bottom; y++) {
    for (let x = left; x < right; x++) {
      const at = (y * width + x) * 4
      // A transparent pixel has a colour too, which must not show at the edges.
      const weight = rgba[at + 3]!
      opacity += weight
      for (let channel = 0; channel < 3; channel++) sum[channel]! += rgba[at + channel]! * weight
    }
  }
  const pixels = (right - left) * (bottom - top)
  return [Math.round(opacity / pixels), ...sum.map((value) => (opacity ? Math.round(value / opacity) : 0))]
}

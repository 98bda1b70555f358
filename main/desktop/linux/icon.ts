import { readFileSync } from 'node:fs'
import { decodePng, scaleToArgb } from '../image'

/** Those of panels, task bars and lists of windows, also on screens drawn two or three times as dense. */
const SIZES = [16, 32, 48, 128]

const icons = new Map<string, ReadonlyMap<number, Buffer>>()

/** The picture by its size, as ARGB. Scaling it takes a tenth of a second, so it is done once. */
export function readIcon(file: string): ReadonlyMap<number, Buffer> {
  const known = icons.get(file)
  if (known) return known
  const image = decodePng(readFileSync(file))
  const icon = new Map(SIZES.map((size) => [size, scaleToArgb(image, size)]))
  icons.set(file, icon)
  return icon
}

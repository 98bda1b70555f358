import { execFileSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { decodePng, scaleToArgb } from './image'

let folder: string
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'velmora-image-'))
})
afterAll(() => rm(folder, { recursive: true }))

/** ImageMagick draws the picture, and reads its pixels back for comparison. */
function draw(name: string, ...drawing: string[]) {
  const file = join(folder, name)
  execFileSync('convert', [...drawing, `PNG32:${file}`])
  return { png: readFileSync(file), pixels: execFileSync('convert', [file, '-depth', '8', 'rgba:-']) }
}

it.each([0, 1, 2, 3, 4])('reads the pixels of a PNG file whose rows use filter %i', (filter) => {
  const { png, pixels } = draw(
    `filter-${filter}.png`,
    ...['-size', '37x23', 'plasma:#2E5FA3-#F5A623', '-alpha', 'set', '-channel', 'A', '-fx', 'i/w'],
    ...['-define', `png:compression-filter=${filter}`],
  )
  const { width, height, rgba } = decodePng(png)
  expect([width, height]).toEqual([37, 23])
  expect(Buffer.from(rgba).equals(pixels)).toBe(true)
})

it('scales without the colour of transparent pixels', () => {
  // Left half opaque red, right half transparent green, in columns of one pixel.
  const rgba = Uint8Array.from({ length: 4 * 4 * 4 }, (_, at) => [255, 0, 0, 255, 0, 255, 0, 0][at % 8]!)
  expect([...scaleToArgb({ width: 4, height: 4, rgba }, 1)]).toEqual([128, 255, 0, 0])
})

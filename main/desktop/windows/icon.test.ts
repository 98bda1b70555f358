import { execFileSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { expect, it } from 'vitest'
import { decodePng, scaleToArgb } from '../image'
import { toIconFile } from './icon'

const PNG = fileURLToPath(new URL('../../../build/icon.png', import.meta.url))

it('holds the picture in every usual size, the right way up and in its colours', () => {
  const icon = toIconFile(PNG)
  const convert = (...args: string[]) => execFileSync('convert', args, { input: icon, maxBuffer: 1e7 })
  expect(convert('ico:-', '-format', '%w ', 'info:-').toString()).toBe('16 32 48 256 ')
  for (const [index, size] of [16, 32, 48, 256].entries()) {
    const argb = scaleToArgb(decodePng(readFileSync(PNG)), size)
    const pixels = convert(`ico:-[${index}]`, '-depth', '8', 'rgba:-')
    for (let at = 0; at < argb.length; at += 4) {
      if (argb[at] === 255) expect([...pixels.subarray(at, at + 3)]).toEqual([...argb.subarray(at + 1, at + 4)])
    }
  }
})

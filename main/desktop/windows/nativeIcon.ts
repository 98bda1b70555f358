import { readFileSync } from 'node:fs'
import { decodePng } from '../image'
import { toIconResource } from './icon'
import { user32 } from './win32'

const createIcon = user32.func(
  'HANDLE __stdcall CreateIconFromResourceEx(uint8_t *, uint32_t, bool, uint32_t, int, int, uint32_t)',
)
const getSystemMetrics = user32.func('int __stdcall GetSystemMetrics(int)')

/** Widths that Windows draws without scaling on this screen. */
export const iconSizes = { large: getSystemMetrics(11), small: getSystemMetrics(49) }

const VERSION = 0x30000
const icons = new Map<string, number>()

/** A picture as one of Windows' own icons, which stays until the program ends; 0 when the file holds none. */
export function loadIcon(file: string, size: number): number {
  const key = `${size} ${file}`
  if (!icons.has(key)) icons.set(key, createFrom(file, size))
  return icons.get(key)!
}

function createFrom(file: string, size: number): number {
  try {
    const bytes = toIconResource(decodePng(readFileSync(file)), size)
    return createIcon(bytes, bytes.length, true, VERSION, size, size, 0)
  } catch {
    return 0
  }
}

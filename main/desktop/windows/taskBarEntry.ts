import koffi from 'koffi'
import { callMethod, guid, RELEASE } from './com'
import { iconSizes, loadIcon } from './nativeIcon'
import { postMessage } from './win32'

const SET_ICON = 0x80
const [SMALL, LARGE] = [0, 1]

const PROPERTY_STORE = '886D8EEB-8CF2-4446-8D02-CDBA1DBDCF99'
const SET_VALUE = 6
const COMMIT = 7
const TEXT = 31
/** What Windows knows of a window's entry on the task bar. */
const ENTRY = '9F4C2855-9F79-4B39-A8D0-E1D42DE1D5F3'
const PROPERTY = { command: 2, icon: 3, name: 4, program: 5 }

koffi.struct('PROPVARIANT', {
  type: 'uint16_t',
  reserved: koffi.array('uint16_t', 3),
  text: 'str16',
  rest: 'uintptr_t',
})
const getPropertyStore = koffi
  .load('shell32.dll')
  .func('long __stdcall SHGetPropertyStoreForWindow(HANDLE, uint8_t *, _Out_ void **)')

/**
 * Makes a window of the browser one of Velmora on the task bar: with its icon, apart from the browser's own windows. Who
 * pins it there pins `command`, which starts the program.
 */
export function dressWindow(window: number, icon: string, command: string | null): void {
  postMessage(window, SET_ICON, SMALL, loadIcon(icon, iconSizes.small))
  postMessage(window, SET_ICON, LARGE, loadIcon(icon, iconSizes.large))

  const store = [null]
  if (getPropertyStore(window, guid(PROPERTY_STORE), store) < 0) return
  const write = (property: number, text: string) => {
    const key = Buffer.concat([guid(ENTRY), Buffer.from([property, 0, 0, 0])])
    const value = { type: TEXT, reserved: [0, 0, 0], text, rest: 0 }
    callMethod(store[0], SET_VALUE, ['uint8_t *', 'PROPVARIANT *'], key, value)
  }
  if (command) {
    write(PROPERTY.command, command)
    write(PROPERTY.name, 'Velmora')
    write(PROPERTY.icon, `${process.execPath},0`)
  }
  write(PROPERTY.program, 'Velmora')
  callMethod(store[0], COMMIT, [])
  callMethod(store[0], RELEASE, [])
}

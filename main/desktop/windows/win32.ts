import koffi from 'koffi'

/** The functions of Windows that the program calls. Texts are wide, handles are numbers. */
export const user32 = koffi.load('user32.dll')
const kernel32 = koffi.load('kernel32.dll')
const shell32 = koffi.load('shell32.dll')
export const advapi32 = koffi.load('advapi32.dll')

koffi.alias('HANDLE', 'uintptr_t')
koffi.struct('POINT', { x: 'int32_t', y: 'int32_t' })
koffi.struct('RECT', { left: 'int32_t', top: 'int32_t', right: 'int32_t', bottom: 'int32_t' })
export interface Rect {
  left: number
  top: number
  right: number
  bottom: number
}

export const postMessage: (window: number, message: number, wParam: number, lParam: number) => boolean = user32.func(
  'bool __stdcall PostMessageW(HANDLE, uint32_t, uintptr_t, intptr_t)',
)

export const createMutex = kernel32.func('HANDLE __stdcall CreateMutexW(void *, bool, str16)')
export const releaseMutex = kernel32.func('bool __stdcall ReleaseMutex(HANDLE)')
export const waitForSingleObject = kernel32.func('uint32_t __stdcall WaitForSingleObject(HANDLE, uint32_t)')
export const closeHandle = kernel32.func('bool __stdcall CloseHandle(HANDLE)')
export const getLastError = kernel32.func('uint32_t __stdcall GetLastError()')
const allowSetForegroundWindow = user32.func('bool __stdcall AllowSetForegroundWindow(uint32_t)')

const sendInput = user32.func('uint32_t __stdcall SendInput(uint32_t, uint8_t *, int)')
const MOUSE_THAT_RESTS = Buffer.alloc(40)
const ANY_PROCESS = 0xffffffff

/**
 * From now on this program may bring a window forward, and others may do so. Windows allows that only to whoever has had
 * the last input: a click on the page has gone to the browser, and a card is none.
 */
export function claimForeground(): void {
  sendInput(1, MOUSE_THAT_RESTS, MOUSE_THAT_RESTS.length)
  allowSetForegroundWindow(ANY_PROCESS)
}

export const messageBox = user32.func('int __stdcall MessageBoxW(HANDLE, str16, str16, uint32_t)')
export const shellExecute = shell32.func('intptr_t __stdcall ShellExecuteW(HANDLE, str16, str16, str16, str16, int)')
export const getKnownFolder = shell32.func(
  'long __stdcall SHGetKnownFolderPath(uint8_t *, uint32_t, HANDLE, _Out_ void **)',
)

koffi.struct('CREDENTIALW', {
  flags: 'uint32_t',
  type: 'uint32_t',
  target: 'str16',
  comment: 'str16',
  written: 'uint64_t',
  size: 'uint32_t',
  blob: 'void *',
  persist: 'uint32_t',
  attributeCount: 'uint32_t',
  attributes: 'void *',
  alias: 'str16',
  user: 'str16',
})
export const credRead = advapi32.func('bool __stdcall CredReadW(str16, uint32_t, uint32_t, _Out_ CREDENTIALW **)')
export const credWrite = advapi32.func('bool __stdcall CredWriteW(CREDENTIALW *, uint32_t)')
export const credFree = advapi32.func('void __stdcall CredFree(void *)')

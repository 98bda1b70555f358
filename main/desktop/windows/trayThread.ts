/**
 * The icon beside the clock with its menu and notifications, the window's icon, and the end of the user's session.
 *
 * An open menu of Windows blocks the thread that shows it, so this one does nothing else: it sleeps until Windows or the
 * program sends its window a message.
 */
import { parentPort, receiveMessageOnPort, workerData } from 'node:worker_threads'
import koffi from 'koffi'
import { errorMessage } from '../../../shared/errorMessage'
import { iconSizes, loadIcon } from './nativeIcon'
import { dressWindow } from './taskBarEntry'
import {
  Farewell,
  type FromTray,
  type MenuLine,
  type ToTray,
  type TrayThreadData,
  WM_FROM_PROGRAM,
} from './trayMessages'
import { postMessage, user32 } from './win32'

const WM = { nothing: 0x0, destroy: 0x2, close: 0x10, queryEndSession: 0x11, endSession: 0x16, fromIcon: 0x8002 }
/** What the icon tells of. */
const FROM_ICON = { leftButton: 0x202, rightButton: 0x205, notificationClicked: 0x405 }
const CHANGE = { add: 0, modify: 1, remove: 2 }
const WITH = { message: 0x1, icon: 0x2, tip: 0x4, notification: 0x10 }
const OWN_LARGE_ICON = 0x24
const MENU = { checked: 0x8, separator: 0x800 }
const ANSWER_CHOICE_OF_EITHER_BUTTON = 0x102
/** Windows ends whoever takes longer than five seconds to say good-bye. */
const GOODBYE_LIMIT_MS = 4500
/** Windows asks those with a high number first: the pages must still be there when the program says good-bye. */
const BEFORE_THE_BROWSER = 0x300

koffi.proto('intptr_t __stdcall WindowProcedure(uintptr_t, uint32_t, uintptr_t, intptr_t)')
koffi.struct('WNDCLASSEXW', {
  size: 'uint32_t',
  style: 'uint32_t',
  procedure: 'WindowProcedure *',
  classExtra: 'int',
  windowExtra: 'int',
  instance: 'HANDLE',
  icon: 'HANDLE',
  cursor: 'HANDLE',
  background: 'HANDLE',
  menuName: 'str16',
  className: 'str16',
  smallIcon: 'HANDLE',
})
koffi.struct('MSG', {
  window: 'HANDLE',
  message: 'uint32_t',
  wParam: 'uintptr_t',
  lParam: 'intptr_t',
  time: 'uint32_t',
  point: 'POINT',
  extra: 'uint32_t',
})
const text = (length: number) => koffi.array('char16_t', length, 'String')
koffi.struct('NOTIFYICONDATAW', {
  size: 'uint32_t',
  window: 'HANDLE',
  id: 'uint32_t',
  flags: 'uint32_t',
  message: 'uint32_t',
  icon: 'HANDLE',
  tip: text(128),
  state: 'uint32_t',
  stateMask: 'uint32_t',
  info: text(256),
  timeout: 'uint32_t',
  infoTitle: text(64),
  infoFlags: 'uint32_t',
  guid: koffi.array('uint8_t', 16),
  notificationIcon: 'HANDLE',
})
const registerClass = user32.func('uint16_t __stdcall RegisterClassExW(WNDCLASSEXW *)')
const createWindow = user32.func(
  'HANDLE __stdcall CreateWindowExW(uint32_t, str16, str16, uint32_t, int, int, int, int, HANDLE, HANDLE, HANDLE, void *)',
)
const defaultProcedure = user32.func('intptr_t __stdcall DefWindowProcW(HANDLE, uint32_t, uintptr_t, intptr_t)')
const getMessage = user32.func('int __stdcall GetMessageW(_Out_ MSG *, HANDLE, uint32_t, uint32_t)')
const dispatchMessage = user32.func('intptr_t __stdcall DispatchMessageW(MSG *)')
const postQuitMessage = user32.func('void __stdcall PostQuitMessage(int)')
const destroyWindow = user32.func('bool __stdcall DestroyWindow(HANDLE)')
const registerWindowMessage = user32.func('uint32_t __stdcall RegisterWindowMessageW(str16)')
const createPopupMenu = user32.func('HANDLE __stdcall CreatePopupMenu()')
const appendMenu = user32.func('bool __stdcall AppendMenuW(HANDLE, uint32_t, uintptr_t, str16)')
const trackPopupMenu = user32.func('int __stdcall TrackPopupMenu(HANDLE, uint32_t, int, int, int, HANDLE, void *)')
const destroyMenu = user32.func('bool __stdcall DestroyMenu(HANDLE)')
const getCursorPos = user32.func('bool __stdcall GetCursorPos(_Out_ POINT *)')
const setForegroundWindow = user32.func('bool __stdcall SetForegroundWindow(HANDLE)')
const notifyIcon = koffi.load('shell32.dll').func('bool __stdcall Shell_NotifyIconW(uint32_t, NOTIFYICONDATAW *)')
const setShutdownOrder = koffi
  .load('kernel32.dll')
  .func('bool __stdcall SetProcessShutdownParameters(uint32_t, uint32_t)')

const port = parentPort!
const tell = (message: FromTray) => port.postMessage(message)
const { farewell, name } = workerData as TrayThreadData
const taskBarRestarted = registerWindowMessage('TaskbarCreated')

let lines: readonly MenuLine[] = []
let shown: { icon: number; tip: string } | null = null
/** Came before the icon from which Windows lets them appear. */
const waiting: Extract<ToTray, { type: 'notify' }>[] = []

const describe = (flags: number, changes = {}) => ({
  size: koffi.sizeof('NOTIFYICONDATAW'),
  window,
  id: 1,
  flags,
  message: WM.fromIcon,
  icon: 0,
  tip: '',
  state: 0,
  stateMask: 0,
  info: '',
  timeout: 0,
  infoTitle: '',
  infoFlags: 0,
  guid: new Array(16).fill(0),
  notificationIcon: 0,
  ...shown,
  ...changes,
})

function addIcon(): void {
  notifyIcon(CHANGE.add, describe(WITH.message | WITH.icon | WITH.tip))
}

function obey(message: ToTray): void {
  switch (message.type) {
    case 'show':
      shown = { icon: message.image ? loadIcon(message.image, iconSizes.small) : 0, tip: message.tooltip }
      addIcon()
      for (const notification of waiting.splice(0)) obey(notification)
      return
    case 'menu':
      lines = message.lines
      return
    case 'notify': {
      if (!shown) {
        waiting.push(message)
        return
      }
      const { title, body, icon } = message
      const info = { infoTitle: title.slice(0, 63), info: body.slice(0, 255), infoFlags: OWN_LARGE_ICON }
      notifyIcon(
        CHANGE.modify,
        describe(WITH.notification, { ...info, notificationIcon: loadIcon(icon, iconSizes.large) }),
      )
      return
    }
    case 'adopt':
      dressWindow(message.window, message.icon, message.command)
      return
    case 'hide':
      if (shown) notifyIcon(CHANGE.remove, describe(0))
      shown = null
      return
    case 'end':
      destroyWindow(window)
      return
    default:
      message satisfies never
  }
}

function openMenu(): void {
  const menu = createPopupMenu()
  for (const [index, { label, checked }] of lines.entries()) {
    const kind = label === null ? MENU.separator : checked ? MENU.checked : 0
    appendMenu(menu, kind, index + 1, label?.replaceAll('&', '&&') ?? null)
  }
  const pointer = { x: 0, y: 0 }
  getCursorPos(pointer)
  setForegroundWindow(window) // else the menu would stay open after a click elsewhere
  const choice = trackPopupMenu(menu, ANSWER_CHOICE_OF_EITHER_BUTTON, pointer.x, pointer.y, 0, window, null)
  postMessage(window, WM.nothing, 0, 0) // else the next menu would close as soon as it opens
  destroyMenu(menu)
  if (choice > 0) tell({ type: 'choice', line: choice - 1 })
}

/** Answers Windows; null leaves the message to it. */
function receive(message: number, wParam: number, lParam: number): number | null {
  switch (message) {
    case WM_FROM_PROGRAM:
      for (let next = receiveMessageOnPort(port); next; next = receiveMessageOnPort(port)) obey(next.message)
      return 0
    case WM.fromIcon:
      if (lParam === FROM_ICON.leftButton) tell({ type: 'click' })
      if (lParam === FROM_ICON.rightButton) openMenu()
      if (lParam === FROM_ICON.notificationClicked) tell({ type: 'notificationClick' })
      return 0
    case WM.close:
      tell({ type: 'sessionEnd' })
      return 0
    case WM.queryEndSession:
      return 1
    case WM.endSession:
      if (!wParam) return 0 // another program has kept the user from it
      tell({ type: 'sessionEnd' })
      // Whoever has answered may be ended at once.
      Atomics.wait(farewell, Farewell.programEnds, 0, GOODBYE_LIMIT_MS)
      return 0
    case WM.destroy:
      postQuitMessage(0)
      return 0
    case taskBarRestarted:
      if (shown) addIcon()
      return 0
    default:
      return null
  }
}

const procedure = koffi.register((handle: number, message: number, wParam: number, lParam: number) => {
  try {
    return receive(message, wParam, lParam) ?? defaultProcedure(handle, message, wParam, lParam)
  } catch (failure) {
    tell({ type: 'failure', text: errorMessage(failure) })
    return 0
  }
}, 'WindowProcedure *')

/** The installer looks for a window of this class. */
const className = 'VelmoraTray'
registerClass({
  size: koffi.sizeof('WNDCLASSEXW'),
  style: 0,
  procedure,
  classExtra: 0,
  windowExtra: 0,
  instance: 0,
  icon: 0,
  cursor: 0,
  background: 0,
  menuName: null,
  className,
  smallIcon: 0,
})
const window: number = createWindow(0, className, name, 0, 0, 0, 0, 0, 0, 0, 0, null)
setShutdownOrder(BEFORE_THE_BROWSER, 0)
port.postMessage(window)

const message = {}
while (getMessage(message, 0, 0, 0) > 0) dispatchMessage(message)
Atomics.store(farewell, Farewell.threadEnded, 1)
Atomics.notify(farewell, Farewell.threadEnded)

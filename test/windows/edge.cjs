/**
 * Stands in for Edge where Windows itself is only imitated: it opens a window as Edge does, and passes the pipe on which
 * it is driven to a real Chromium outside.
 */
const { createReadStream, createWriteStream } = require('node:fs')
const { createRequire } = require('node:module')
const { connect } = require('node:net')

const args = process.argv.slice(2)
const outside = connectTo({ args })
createReadStream('', { fd: 3 })
  .on('end', () => process.exit())
  .pipe(outside)
outside.pipe(createWriteStream('', { fd: 4 }))

if (!args.includes('--headless')) openWindow()

/** One connection for the pipe, one on which the window tells of itself. */
function connectTo(purpose) {
  const socket = connect(Number(process.env.VELMORA_OUTSIDE), '127.0.0.1')
  socket.write(`${JSON.stringify(purpose)}\0`)
  socket.on('close', () => process.exit())
  socket.on('error', () => process.exit(1))
  return socket
}

function openWindow() {
  const koffi = createRequire(process.env.VELMORA_MODULES)('koffi')
  const user32 = koffi.load('user32.dll')
  const HANDLE = 'uintptr_t'
  koffi.proto('intptr_t __stdcall Procedure(uintptr_t, uint32_t, uintptr_t, intptr_t)')
  koffi.struct('WNDCLASSW', {
    style: 'uint32_t',
    procedure: 'Procedure *',
    extra: koffi.array('int', 2),
    handles: koffi.array(HANDLE, 4),
    menu: 'str16',
    name: 'str16',
  })
  koffi.struct('RECT', { left: 'int32_t', top: 'int32_t', right: 'int32_t', bottom: 'int32_t' })
  const register = user32.func('uint16_t __stdcall RegisterClassW(WNDCLASSW *)')
  const create = user32.func(
    'uintptr_t __stdcall CreateWindowExW(uint32_t, str16, str16, uint32_t, int, int, int, int, uintptr_t, uintptr_t, uintptr_t, void *)',
  )
  const byDefault = user32.func('intptr_t __stdcall DefWindowProcW(uintptr_t, uint32_t, uintptr_t, intptr_t)')
  const peek = user32.func('bool __stdcall PeekMessageW(uint8_t *, uintptr_t, uint32_t, uint32_t, uint32_t)')
  const dispatch = user32.func('intptr_t __stdcall DispatchMessageW(uint8_t *)')
  const ask = (name) => user32.func(`bool __stdcall ${name}(uintptr_t)`)
  const [isVisible, isMinimised, isMaximised] = ['IsWindowVisible', 'IsIconic', 'IsZoomed'].map(ask)
  const getRect = user32.func('bool __stdcall GetWindowRect(uintptr_t, _Out_ RECT *)')
  const send = user32.func('intptr_t __stdcall SendMessageW(uintptr_t, uint32_t, uintptr_t, intptr_t)')

  const report = connectTo({ window: true })
  const WM_CLOSE = 0x10
  const procedure = koffi.register((window, message, wParam, lParam) => {
    if (message !== WM_CLOSE) return byDefault(window, message, wParam, lParam)
    report.write('"close"\0') // the page is asked first
    return 0
  }, 'Procedure *')
  const name = 'Chrome_WidgetWin_1'
  register({ style: 0, procedure, extra: [0, 0], handles: [0, 0, 0, 0], menu: null, name })
  const numbers = (option) =>
    args
      .find((arg) => arg.startsWith(option))
      .split('=')[1]
      .split(',')
      .map(Number)
  const place = [...numbers('--window-position'), ...numbers('--window-size')]
  const OVERLAPPED_VISIBLE = 0x10cf0000
  const window = create(0, name, 'Velmora', OVERLAPPED_VISIBLE, ...place, 0, 0, 0, null)

  const message = Buffer.alloc(64)
  let told = ''
  setInterval(() => {
    while (peek(message, 0, 0, 0, 1)) dispatch(message)
    const rect = {}
    getRect(window, rect)
    const WM_GETICON = 0x7f
    const state = JSON.stringify({
      visible: isVisible(window),
      minimised: isMinimised(window),
      maximised: isMaximised(window),
      hasIcon: send(window, WM_GETICON, 1, 0) !== 0,
      ...rect,
    })
    if (state !== told) report.write(`${state}\0`)
    told = state
  }, 10)
}

/** Shows one dialog of Windows and ends. A dialog blocks the thread that opens it, so each has its own. */
import { parentPort, workerData } from 'node:worker_threads'
import koffi from 'koffi'
import type { MessageBoxOptions, OpenFileOptions } from '../../../shared/bridge/contract'
import { callMethod, guid, OUT, RELEASE, takeText } from './com'
import './win32'

/** `parent` is the window that the dialog stands in front of. */
export type DialogRequest = { parent: number } & (MessageRequest | FileRequest)
interface MessageRequest {
  kind: 'message'
  options: MessageBoxOptions
}
interface FileRequest {
  kind: 'save' | 'open'
  options: OpenFileOptions
  /** Where the dialog starts, and the name that it proposes. */
  folder: string
  name: string
}

const request = workerData as DialogRequest
parentPort!.postMessage(
  request.kind === 'message' ? showMessage(request.parent, request.options) : chooseFile(request.parent, request),
)

/** Answers the number of the button. */
function showMessage(parent: number, options: MessageBoxOptions): number {
  const { type = 'none', title = 'Velmora', message, detail, buttons = ['OK'] } = options
  const { defaultId = 0, cancelId = buttons.length - 1 } = options
  koffi.pack('TASKDIALOG_BUTTON', { id: 'int', text: 'str16' })
  koffi.pack('TASKDIALOGCONFIG', {
    size: 'uint32_t',
    parent: 'HANDLE',
    instance: 'HANDLE',
    flags: 'int',
    commonButtons: 'int',
    title: 'str16',
    icon: 'uintptr_t',
    instruction: 'str16',
    content: 'str16',
    buttonCount: 'uint32_t',
    buttons: 'TASKDIALOG_BUTTON *',
    defaultButton: 'int',
    radioCount: 'uint32_t',
    radios: 'void *',
    defaultRadio: 'int',
    moreTexts: koffi.array('uintptr_t', 6),
    callback: 'void *',
    data: 'intptr_t',
    width: 'uint32_t',
  })
  /** Numbers below belong to Windows' own buttons, such as that of the title bar. */
  const FIRST = 100
  const CANCELLABLE_OVER_WINDOW_FITTING = 0x8 | 0x1000 | 0x1000000
  const ICONS = { none: 0, question: 0, warning: 0xffff, error: 0xfffe, info: 0xfffd }
  const taskDialog = koffi
    .load('comctl32.dll')
    .func('long __stdcall TaskDialogIndirect(TASKDIALOGCONFIG *, _Out_ int *, void *, void *)')
  const pressed = [0]
  const dialog = {
    size: koffi.sizeof('TASKDIALOGCONFIG'),
    parent,
    instance: 0,
    flags: CANCELLABLE_OVER_WINDOW_FITTING,
    commonButtons: 0,
    title,
    icon: ICONS[type],
    instruction: detail ? message : null,
    content: detail || message,
    buttonCount: buttons.length,
    buttons: buttons.map((label, index) => ({ id: FIRST + index, text: label.replaceAll('&', '&&') })),
    defaultButton: FIRST + defaultId,
    radioCount: 0,
    radios: null,
    defaultRadio: 0,
    moreTexts: [0, 0, 0, 0, 0, 0],
    callback: null,
    data: 0,
    width: 0,
  }
  check(taskDialog(dialog, pressed, null, null))
  return pressed[0]! >= FIRST ? pressed[0]! - FIRST : cancelId
}

/** Answers the path, or null when the user has dismissed the dialog. */
function chooseFile(parent: number, { kind, options, folder, name }: FileRequest): string | null {
  koffi.struct('COMDLG_FILTERSPEC', { name: 'str16', pattern: 'str16' })
  const ole = koffi.load('ole32.dll')
  const initialise = ole.func('long __stdcall CoInitializeEx(void *, uint32_t)')
  const create = ole.func('long __stdcall CoCreateInstance(uint8_t *, void *, uint32_t, uint8_t *, _Out_ void **)')
  const itemOf = koffi
    .load('shell32.dll')
    .func('long __stdcall SHCreateItemFromParsingName(str16, void *, uint8_t *, _Out_ void **)')

  const APARTMENT = 2
  const IN_PROCESS = 1
  const CLASSES = { save: 'C0B4E2F3-BA21-4773-8DBA-335EC946EB8B', open: 'DC1C5A9C-E88A-4DDE-A5A1-60F82A20AEF7' }
  const FILE_DIALOG = '42F85136-DB7E-439C-85F1-E4075D135FC8'
  const SHELL_ITEM = '43826D1E-E718-42EE-BC55-A1E261C37BFE'
  const OF_DIALOG = {
    show: 3,
    types: 4,
    setOptions: 9,
    getOptions: 10,
    folder: 12,
    name: 15,
    title: 17,
    result: 20,
    extension: 22,
  }
  const GET_NAME_OF_ITEM = 5
  const FOLDERS = 0x20
  const REAL_FILES = 0x40
  const PATH = 0x80058000 | 0
  const DISMISSED = 0x800704c7 | 0

  initialise(null, APARTMENT)
  const dialog = [null]
  check(create(guid(CLASSES[kind]), null, IN_PROCESS, guid(FILE_DIALOG), dialog))
  const ask = (method: keyof typeof OF_DIALOG, type: string, ...values: unknown[]) =>
    callMethod(dialog[0], OF_DIALOG[method], type.split(', '), ...values)

  const wantsFolder = options.properties?.includes('openDirectory')
  // Windows' own stay: an opened file must be there, a replaced one is asked about, and no memory stick stays in use.
  const own = new Uint32Array(1)
  check(ask('getOptions', 'uint32_t *', own))
  ask('setOptions', 'uint32_t', own[0]! | REAL_FILES | (wantsFolder ? FOLDERS : 0))
  if (options.title) ask('title', 'str16', options.title)
  if (name) ask('name', 'str16', name)
  const filters = wantsFolder ? [] : (options.filters ?? [])
  if (filters.length > 0) {
    const types = filters.map(({ name, extensions }) => ({
      name,
      pattern: extensions.map((extension) => `*.${extension}`).join(';'),
    }))
    ask('types', 'uint32_t, COMDLG_FILTERSPEC *', types.length, types)
    const [extension] = filters[0]!.extensions
    if (extension && extension !== '*') ask('extension', 'str16', extension)
  }
  const start = [null]
  if (itemOf(folder, null, guid(SHELL_ITEM), start) >= 0) ask('folder', 'void *', start[0])

  const shown = ask('show', 'HANDLE', parent)
  const item = [null]
  const text = [null]
  if (shown !== DISMISSED) {
    check(shown)
    check(ask('result', OUT, item))
    check(callMethod(item[0], GET_NAME_OF_ITEM, ['int', OUT], PATH, text))
  }
  for (const object of [item, start, dialog]) if (object[0]) callMethod(object[0], RELEASE, [])
  return text[0] ? takeText(text[0]) : null
}

function check(result: number): void {
  if (result < 0) throw new Error(`Le dialogue n’a pas pu être affiché (0x${(result >>> 0).toString(16)}).`)
}

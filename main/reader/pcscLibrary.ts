/** The system's own PC/SC library, as the helper process calls it. Without that library this file does not load. */
import { promisify } from 'node:util'
import koffi from 'koffi'
import type { ReaderReport } from './pcsc'

/** Windows has the same functions, but its numbers are narrower and its texts wider. */
const WINDOWS = process.platform === 'win32'
const [LIBRARY, DWORD, TEXT, WIDE] = WINDOWS
  ? ['winscard.dll', 'uint32_t', 'str16', 'W']
  : ['libpcsclite.so.1', 'ulong', 'str', '']
const LONGEST_ATR = WINDOWS ? 36 : 33
/** Of all names together, in characters. */
const LONGEST_LIST = 16_384

const SCARD_SCOPE_SYSTEM = 2
const SCARD_PROTOCOL_ANY = 3
const SCARD_STATE_CHANGED = 0x02
const SCARD_E_UNKNOWN_READER = 0x80100009
const SCARD_E_TIMEOUT = 0x8010000a
const SCARD_E_NO_READERS_AVAILABLE = 0x8010002e

/** Waiting on it tells of readers that are plugged in. */
const NEW_READERS = '\\\\?PnP?\\Notification'

/** Windows fills all eight bytes of a handle: more than a number can hold. */
type Handle = number | bigint

interface ReaderState {
  name: string
  userData: null
  currentState: number
  eventState: number
  atrLength: number
  atr: Uint8Array
}

const library = koffi.load(LIBRARY)
koffi.alias('DWORD', DWORD)
koffi.alias('HANDLE', 'uintptr_t')
koffi.struct('ReaderState', {
  name: TEXT,
  userData: 'void *',
  currentState: 'DWORD',
  eventState: 'DWORD',
  atrLength: 'DWORD',
  atr: koffi.array('uint8_t', LONGEST_ATR, 'Typed'),
})
koffi.struct('Protocol', { number: 'DWORD', size: 'DWORD' })

type Call = (...values: unknown[]) => Promise<number>
const declare = (name: string, parameters: string) =>
  promisify(library.func(`long ${name}(${parameters})`).async) as Call
const establishContext = declare('SCardEstablishContext', 'DWORD, void *, void *, _Out_ HANDLE *')
const listReaders = declare(`SCardListReaders${WIDE}`, 'HANDLE, void *, _Out_ uint8_t *, _Inout_ DWORD *')
const getStatusChange = declare(`SCardGetStatusChange${WIDE}`, 'HANDLE, DWORD, _Inout_ ReaderState *, DWORD')
const connect = declare(`SCardConnect${WIDE}`, `HANDLE, ${TEXT}, DWORD, DWORD, _Out_ HANDLE *, _Out_ DWORD *`)
const transmit = declare(
  'SCardTransmit',
  'HANDLE, Protocol *, uint8_t *, DWORD, void *, _Out_ uint8_t *, _Inout_ DWORD *',
)
const disconnect = declare('SCardDisconnect', 'HANDLE, DWORD')

/** A connection to the PC/SC service. It does one thing at a time: another call waits for the one that runs. */
export class PcscService {
  /** What the last wait said of the list of readers; on Windows it counts them, and only another count ends a wait. */
  private newReaders = 0

  private constructor(private readonly context: Handle) {}

  static async open(): Promise<PcscService> {
    const context: Handle[] = [0]
    check(await establishContext(SCARD_SCOPE_SYSTEM, null, null, context))
    return new PcscService(context[0]!)
  }

  async listReaders(): Promise<ReaderReport[]> {
    for (;;) {
      const names = await this.listNames()
      const states = names.map((name) => readerState(name, 0))
      if (states.length === 0) return []
      const result = await getStatusChange(this.context, 0, states, states.length)
      // One of them has just been unplugged: then the library tells the state of none.
      if (result >>> 0 === SCARD_E_UNKNOWN_READER) continue
      check(result)
      return states.map(({ name, eventState, atr, atrLength }) => ({
        name,
        state: eventState,
        atr: atr.slice(0, atrLength),
      }))
    }
  }

  /** Until a reader is no longer as it was, or one arrives or goes; at most that long. */
  async waitForChange(readers: readonly ReaderReport[], limitMs: number): Promise<void> {
    const newReaders = readerState(NEW_READERS, this.newReaders)
    const states = [...readers.map(({ name, state }) => readerState(name, state)), newReaders]
    const result = await getStatusChange(this.context, limitMs, states, states.length)
    if (![SCARD_E_TIMEOUT, SCARD_E_UNKNOWN_READER].includes(result >>> 0)) check(result)
    this.newReaders = states.at(-1)!.eventState
  }

  async connect(reader: string, mode: 'shared' | 'exclusive'): Promise<PcscCard> {
    const card: Handle[] = [0]
    const protocol = [0]
    const sharing = mode === 'exclusive' ? 1 : 2
    check(await connect(this.context, reader, sharing, SCARD_PROTOCOL_ANY, card, protocol))
    return new PcscCard(card[0]!, protocol[0]!)
  }

  private async listNames(): Promise<string[]> {
    const names = Buffer.alloc(WINDOWS ? 2 * LONGEST_LIST : LONGEST_LIST)
    const result = await listReaders(this.context, null, names, [LONGEST_LIST])
    if (result >>> 0 === SCARD_E_NO_READERS_AVAILABLE) return []
    check(result)
    const [list = ''] = names.toString(WINDOWS ? 'utf16le' : 'utf8').split('\0\0', 1)
    return list.split('\0').filter(Boolean)
  }
}

export class PcscCard {
  constructor(
    private readonly handle: Handle,
    readonly protocol: number,
  ) {}

  async transmit(command: Uint8Array, bufferSize: number): Promise<Uint8Array> {
    const protocol = { number: this.protocol, size: koffi.sizeof('Protocol') }
    const answer = new Uint8Array(bufferSize)
    const length = [bufferSize]
    check(await transmit(this.handle, protocol, command, command.length, null, answer, length))
    return answer.slice(0, length[0])
  }

  async disconnect(disposition: 'leave' | 'reset'): Promise<void> {
    check(await disconnect(this.handle, disposition === 'reset' ? 1 : 0))
  }
}

const readerState = (name: string, state: number): ReaderState => ({
  name,
  userData: null,
  currentState: (state & ~SCARD_STATE_CHANGED) >>> 0,
  eventState: 0,
  atrLength: 0,
  atr: new Uint8Array(LONGEST_ATR),
})

function check(result: number): void {
  if (result !== 0) throw pcscFailure(result >>> 0)
}

export const pcscFailure = (code: number): Error =>
  Object.assign(new Error(FAILURES.get(code) ?? 'Unknown PC/SC error'), { code })

/** For the log of a reading, which the support reads. */
const FAILURES = new Map([
  [0x80100003, 'Invalid handle'],
  [0x80100008, 'Insufficient buffer'],
  [0x80100009, 'Unknown reader'],
  [0x8010000a, 'Operation timed out'],
  [0x8010000b, 'Sharing violation'],
  [0x8010000c, 'No smart card present'],
  [0x8010000f, 'Protocol mismatch'],
  [0x80100010, 'Reader not ready'],
  [0x80100013, 'Communication error'],
  [0x80100016, 'Transaction failed'],
  [0x80100017, 'Reader unavailable'],
  [0x8010001d, 'PC/SC service not running'],
  [0x8010001e, 'PC/SC service stopped'],
  [0x8010002f, 'Communication data lost'],
  [0x80100065, 'Card is not supported'],
  [0x80100066, 'Card is unresponsive'],
  [0x80100067, 'Card is unpowered'],
  [0x80100068, 'Card was reset'],
  [0x80100069, 'Card was removed'],
  [0x8010006a, 'Access denied'],
])

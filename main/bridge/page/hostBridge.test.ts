/*
 * Tests the bridge object over a fake link: `request` records what would go to the main process,
 * and `push` plays the events that come from it. The cases cover the order of the members, the
 * cutting of surplus arguments, and when listeners are called and removed.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { EventName } from '../../../shared/bridge/contract'
import { createHostBridge } from './hostBridge'

const request = vi.fn<(channel: string, args: unknown[]) => Promise<unknown>>()
/**
 * Set by `openBridge`, when the new bridge calls `listen`; a test must open a bridge before it
 * pushes, and reaches the one opened last.
 */
let push: (event: EventName, payload?: unknown) => void

const openBridge = () =>
  createHostBridge(
    {
      request,
      message: () => {},
      listen: (receive) => {
        push = receive
      },
    },
    { versions: { shell: '1' }, arch: 'x64', platform: 'linux' },
  )

beforeEach(() => {
  // Also drops an implementation that a test has put in, so the failing download below does not
  // reach the next test.
  request.mockReset().mockResolvedValue(undefined)
})

it('holds its members in the order of the contract', () => {
  const members = Object.keys(openBridge())
  expect(members.slice(0, 5)).toEqual([
    'startRemoteAssistance',
    'inspectHistoryRepair',
    'applyHistoryRepair',
    'restoreHistoryRepair',
    'readJsonFile',
  ])
  // Twenty-five members come before `platform`: 22 functions, then `cardReader`, `ddd` and
  // `cardReading`. One more among them shifts this slice.
  expect(members.slice(25)).toEqual([
    'platform',
    'arch',
    'versions',
    'window',
    'showSystemNotification',
    'generatePdfFromHtml',
    'getIconBase64',
    'setInterfaceLanguage',
    'tray',
    'update',
    'credentials',
    'service',
  ])
})

it('passes on only the arguments that a member knows, so that it can serve as an event handler', async () => {
  const { window, cardReader } = openBridge()
  // `window:close` takes no arguments, so the click event is cut off. The block reader takes
  // three, so its two undefined ones stay and keep 4000 in third place.
  await (window.close as (event: Event) => Promise<void>)(new Event('click'))
  await cardReader.readFileByBlocks(undefined, undefined, 4000)
  expect(request.mock.calls).toEqual([
    ['window:close', []],
    ['card-reader:read-file-by-blocks', [undefined, undefined, 4000]],
  ])
})

it('tells a download its own progress only, also when it fails', async () => {
  const { ddd } = openBridge()
  const progress = vi.fn()
  // The first push falls while the request is running and is heard. The second comes after the
  // failure has removed the listener, so the count stays at 1.
  request.mockImplementation(async () => {
    push('ddd-progress', { step: 'lecture' })
    throw new Error('Aucun lecteur connecté')
  })
  await expect(ddd.download('FR', 'Lecteur', progress)).rejects.toThrow('Aucun lecteur connecté')
  push('ddd-progress', { step: 'lecture' })
  expect(progress).toHaveBeenCalledTimes(1)
})

it('filters download progress by its source and removes exactly one listener', () => {
  const { update } = openBridge()
  const [manual, all] = [vi.fn(), vi.fn()]
  const remove = update.onDownloadProgress(manual, 'manual')
  update.onDownloadProgress(all)
  push('update:download-progress', { source: 'native' })
  push('update:download-progress', { source: 'manual' })
  remove()
  push('update:download-progress', { source: 'manual' })
  // `manual` misses the native event and is gone before the last one: 1. `all` has no filter and
  // hears all three.
  expect([manual, all].map(({ mock }) => mock.calls.length)).toEqual([1, 3])
  update.removeAllListeners()
  push('update:download-progress', { source: 'manual' })
  expect(all).toHaveBeenCalledTimes(3)
})

it('calls a listener as often as it was added, until all are removed', () => {
  const { tray } = openBridge()
  const listener = vi.fn()
  tray.onCardInserted(listener)
  tray.onCardInserted(listener)
  push('tray:card-inserted')
  // One push, two calls: the bridge does not merge equal listeners.
  expect(listener).toHaveBeenCalledTimes(2)
  tray.removeCardInsertedListener()
  push('tray:card-inserted')
  expect(listener).toHaveBeenCalledTimes(2)
})

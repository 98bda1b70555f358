import { expect, it } from 'vitest'
import { demarrerEcran } from '../../../test/ecran'
import type { WindowOptions } from '../shell'
import { openFrameCatcher } from './frame'
import { XServer } from './xServer'

const options = { title: 'Velmora', width: 1200, height: 800, minWidth: 800, minHeight: 600 } as WindowOptions

it('catches the window of a Chromium that is faster than the program', async () => {
  const ecran = await demarrerEcran()
  const catcher = await openFrameCatcher(ecran.env.DISPLAY)
  const chromium = await XServer.open(ecran.env.DISPLAY)
  try {
    const id = chromium.newId()
    const [, windowClass] = catcher.args[0]!.split('=')
    const created = chromium.request('CreateWindow', id, chromium.root, 0, 0, 1200, 800, 0, 0, 0, 0, {})
    const named = chromium.writeText(id, 'WM_CLASS', `${windowClass}\0${windowClass}\0`)
    const caught = catcher.catch(options, AbortSignal.timeout(10_000), Promise.resolve({ pid: 0 }))
    const [frame] = await Promise.all([caught, created, named])
    expect(frame.id).toBe(id)
  } finally {
    catcher.close()
    chromium.close()
    await ecran.arreter()
  }
})

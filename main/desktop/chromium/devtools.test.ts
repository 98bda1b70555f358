import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it, onTestFinished, vi } from 'vitest'
import { creerDossierTest } from '../../../test/dossier'
import { launchChromium } from './devtools'

it('gives up on a browser that has said nothing for a minute, and ends it', async () => {
  const browser = join(await creerDossierTest(), 'chromium')
  await writeFile(browser, '#!/bin/sh\nexec sleep 600\n', { mode: 0o755 })
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const launching = launchChromium({ executable: browser, args: [] })
  await vi.advanceTimersByTimeAsync(59_000)
  expect(await Promise.race([launching, 'waiting'])).toBe('waiting')
  await vi.advanceTimersByTimeAsync(1000)
  await expect(launching).rejects.toMatchObject({ reason: 'browserSilent', values: { browser } })
})

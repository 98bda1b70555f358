/*
 * Connects the page's "assistance:start" request to the start of the tool, with the real program
 * runner, timer and folders of this computer.
 */
import { homedir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import { programRunner } from '../desktop/ProgramRunner'
import type { ShellFacts } from '../desktop/shell'
import { ASSISTANCE } from './settings'
import { createAssistance } from './startAssistance'

export function registerAssistanceChannel(channels: ChannelTable, facts: ShellFacts): void {
  const { platform, arch, userData, environment } = facts
  const home = homedir()
  // An empty APPDATA falls back to the usual folder too, as || is used.
  const roamingData = environment.APPDATA || join(home, 'AppData', 'Roaming')
  // Created once at registration, so that overlapping requests share one start.
  const start = createAssistance({
    facts: { platform, arch, userData, home, roamingData },
    runner: programRunner,
    settings: ASSISTANCE,
    wait,
  })
  channels.handle('assistance:start', () => logFailure('Remote assistance:', start))
}

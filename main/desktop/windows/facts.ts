import { homedir } from 'node:os'
import { join } from 'node:path'
import { fingerprint, readProgramFacts } from '../programFacts'
import type { ShellFacts } from '../shell'

export const readFacts = (environment: ShellFacts['environment']): ShellFacts =>
  readProgramFacts({
    platform: 'win32',
    locale: Intl.DateTimeFormat().resolvedOptions().locale,
    configurationFolder: environment.APPDATA || join(homedir(), 'AppData', 'Roaming'),
    environment,
  })

/** Windows' pipes are common to all users of the computer: the folder, which lies in the user's own, tells them apart. */
export const systemWideName = ({ userData }: Pick<ShellFacts, 'userData'>): string =>
  `Velmora-${fingerprint(userData.toLowerCase())}`

import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { ShellFacts } from './shell'

const NAME = 'Velmora'

/** What only the system itself knows. */
export interface SystemFacts extends Pick<ShellFacts, 'platform' | 'locale' | 'environment'> {
  /** Where the programs of this user keep their settings. */
  configurationFolder: string
}

export function readProgramFacts({ configurationFolder, environment, platform, locale }: SystemFacts): ShellFacts {
  const applicationFolder = findApplicationFolder(dirname(fileURLToPath(import.meta.url)))
  const manifest = JSON.parse(readFileSync(join(applicationFolder, 'package.json'), 'utf8')) as { version: string }
  // Packages lay the program out as resources/app beside its executable; a copy of the sources lies elsewhere.
  const resourcesFolder = /[\\/]resources[\\/]app$/.test(applicationFolder) ? dirname(applicationFolder) : null
  // What the program does on other systems only can be tried here, in development.
  const pretended = resourcesFolder ? undefined : environment.VELMORA_PLATFORM
  return {
    platform: (pretended || platform) as ShellFacts['platform'],
    arch: process.arch,
    isPackaged: resourcesFolder !== null,
    locale,
    versions: { shell: manifest.version, node: process.versions.node },
    applicationVersion: manifest.version,
    userData: environment.VELMORA_USER_DATA ? resolve(environment.VELMORA_USER_DATA) : join(configurationFolder, NAME),
    temporary: tmpdir(),
    applicationFolder,
    programFolder: join(applicationFolder, 'out', 'main'),
    resourcesFolder,
    executable: process.execPath,
    environment,
  }
}

function findApplicationFolder(folder: string): string {
  return existsSync(join(folder, 'package.json')) ? folder : findApplicationFolder(dirname(folder))
}

/** Tests and demonstrations run on a user-data folder of their own, and must not meet the program that the user runs. */
export function instanceName({ environment, userData }: Pick<ShellFacts, 'environment' | 'userData'>): string {
  return environment.VELMORA_USER_DATA ? `${NAME}-${fingerprint(userData)}` : NAME
}

export const fingerprint = (text: string): string => createHash('sha256').update(text).digest('hex').slice(0, 12)

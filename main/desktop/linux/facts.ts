import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { homedir, tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { ShellFacts } from '../shell'

const NAME = 'Velmora'

export function readFacts(environment: ShellFacts['environment']): ShellFacts {
  const applicationFolder = findApplicationFolder(dirname(fileURLToPath(import.meta.url)))
  const manifest = JSON.parse(readFileSync(join(applicationFolder, 'package.json'), 'utf8')) as { version: string }
  // Packages lay the program out as resources/app beside its executable; a copy of the sources lies elsewhere.
  const resourcesFolder = applicationFolder.endsWith('/resources/app') ? dirname(applicationFolder) : null
  // What the program does on other systems only can be tried here, in development.
  const pretended = resourcesFolder ? undefined : environment.VELMORA_PLATFORM
  return {
    platform: (pretended || 'linux') as ShellFacts['platform'],
    arch: process.arch,
    isPackaged: resourcesFolder !== null,
    locale: readLocale(environment),
    versions: { shell: manifest.version, node: process.versions.node },
    applicationVersion: manifest.version,
    userData: environment.VELMORA_USER_DATA
      ? resolve(environment.VELMORA_USER_DATA)
      : join(configurationFolder(environment), NAME),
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

/** "fr_FR.UTF-8" is "fr-FR"; a system without language speaks English. */
function readLocale({ LC_ALL, LC_MESSAGES, LANG }: ShellFacts['environment']): string {
  const [locale = ''] = (LC_ALL || LC_MESSAGES || LANG || '').split(/[.@]/)
  return ['', 'C', 'POSIX'].includes(locale) ? 'en-US' : locale.replace('_', '-')
}

/** Where the programs of this user keep their settings. */
export const configurationFolder = ({ XDG_CONFIG_HOME }: ShellFacts['environment']): string =>
  XDG_CONFIG_HOME || join(homedir(), '.config')

/** Tests and demonstrations run on a user-data folder of their own, and must not meet the program that the user runs. */
export function instanceName({ environment, userData }: ShellFacts): string {
  if (!environment.VELMORA_USER_DATA) return NAME
  return `${NAME}-${createHash('sha256').update(userData).digest('hex').slice(0, 12)}`
}

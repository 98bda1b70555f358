import { homedir } from 'node:os'
import { join } from 'node:path'
import { readProgramFacts } from '../programFacts'
import type { ShellFacts } from '../shell'

export const readFacts = (environment: ShellFacts['environment']): ShellFacts =>
  readProgramFacts({
    platform: 'linux',
    locale: readLocale(environment),
    configurationFolder: configurationFolder(environment),
    environment,
  })

/** "fr_FR.UTF-8" is "fr-FR"; a system without language speaks English. */
function readLocale({ LC_ALL, LC_MESSAGES, LANG }: ShellFacts['environment']): string {
  const [locale = ''] = (LC_ALL || LC_MESSAGES || LANG || '').split(/[.@]/)
  return ['', 'C', 'POSIX'].includes(locale) ? 'en-US' : locale.replace('_', '-')
}

/** Where the programs of this user keep their settings. */
export const configurationFolder = ({ XDG_CONFIG_HOME }: ShellFacts['environment']): string =>
  XDG_CONFIG_HOME || join(homedir(), '.config')

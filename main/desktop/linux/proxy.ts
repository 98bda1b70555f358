import { execFile } from 'node:child_process'
import type { Environment } from './sessionBus'

const SCHEMA = 'org.gnome.system.proxy'
const LIMIT_MS = 2000

/** The proxy that the user or his company has entered in the desktop's settings; undefined when there is none. */
export function readDesktopProxy(env: Environment): Promise<string | undefined> {
  return new Promise((resolve) => {
    execFile('gsettings', ['list-recursively', SCHEMA], { env, timeout: LIMIT_MS }, (_error, settings) => {
      const read = (key: string) => settings.split(`${SCHEMA}${key} `)[1]?.split('\n')[0]?.replaceAll("'", '')
      const host = read('.https host')
      resolve(read(' mode') === 'manual' && host ? `http://${host}:${read('.https port')}` : undefined)
    })
  })
}

import type { AssistanceSettings } from './settings'

/**
 * The tool's options file. It belongs to the driver, who may use the tool for himself: only lines of the section
 * "[options]" change, and every other byte stays.
 */

interface Parts {
  before: string
  section: string
  after: string
}

const HEADER = /^\[options\][ \t]*\r?$/m

function split(text: string): Parts {
  const header = HEADER.exec(text)
  if (!header) return { before: `${text}\n[options]`, section: '', after: '' }
  const start = header.index + header[0].length
  const next = /\n\s*\[/.exec(text.slice(start))
  const end = next ? start + next.index + 1 : text.length
  return { before: text.slice(0, start), section: text.slice(start, end), after: text.slice(end) }
}

const join = ({ before, section, after }: Parts) => `${before}${section.trimEnd()}\n${after}`

const line = (key: string, value: string) => `${key} = ${JSON.stringify(value)}`

const lineOf = (key: string) => new RegExp(`^[ \\t]*(?:${key}|"${key}"|'${key}')[ \\t]*=.*$`, 'm')

/** Replaces the key's line, or adds one at the end of the section. */
function write(section: string, key: string, value: string): string {
  const found = lineOf(key).exec(section)
  if (!found) return `${section.trimEnd()}\n${line(key, value)}`
  const end = found.index + found[0].length
  return section.slice(0, found.index) + line(key, value) + section.slice(end)
}

export type RelaySettings = Pick<AssistanceSettings, 'relayHost' | 'relayPort' | 'relayKey'>

const relayOptions = ({ relayHost, relayPort, relayKey }: RelaySettings): [key: string, value: string][] => [
  ['custom-rendezvous-server', relayHost],
  ['relay-server', `${relayHost}:${relayPort}`],
  ['key', relayKey],
  ['api-server', ''],
  ['stop-service', ''],
]

/** Leads the tool to our relay. */
export function configureMacOptions(text: string, relay: RelaySettings): string {
  const parts = split(text)
  const section = relayOptions(relay).reduce((section, [key, value]) => write(section, key, value), parts.section)
  return join({ ...parts, section })
}

/** Whether the tool would already go to our relay, however the values are written. */
export function hasRelayOptions(text: string, relay: RelaySettings): boolean {
  const { section } = split(text)
  return relayOptions(relay).every(([key, value]) => readValue(section, key) === value)
}

function readValue(section: string, key: string): string | undefined {
  const [found = ''] = lineOf(key).exec(section) ?? []
  return /=[ \t]*(["'])(.*?)\1/.exec(found)?.[2]
}

const AUDIO_OFF = /^[ \t]*(?:enable-audio|"enable-audio"|'enable-audio')[ \t]*=[ \t]*(["'])N\1[ \t]*(?:#.*)?\r?$/m

/** Switches the computer's sound off, and asks the driver again before each right that "full" would give away. */
export function withoutAssistanceAudio(text: string): string {
  const parts = split(text)
  const section =
    readValue(parts.section, 'access-mode') === 'full' ? write(parts.section, 'access-mode', 'custom') : parts.section
  if (AUDIO_OFF.test(section)) return parts.before + section + parts.after
  return join({ ...parts, section: write(section, 'enable-audio', 'N') })
}

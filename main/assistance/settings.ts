/**
 * The remote-desktop tool with which the support helps a driver: settings of the build.
 *
 * The tool is fetched from its public releases, and runs only when it is the file whose digest stands here: without a
 * digest nothing is fetched.
 */
export const ASSISTANCE = {
  version: '1.5.0',
  releaseHost: 'https://releases.velmora.example',
  relayHost: 'relais.velmora.example',
  relayPort: 21117,
  /** Base64 without "/": it becomes part of a file name. */
  relayKey: '',
  /** SHA-256 in lower-case hexadecimal digits, by the asset's file name. */
  digests: {} as Readonly<Record<string, string>>,
}

export type AssistanceSettings = typeof ASSISTANCE

export const DOWNLOAD_LIMIT_MS = 120_000

import { EventEmitter } from 'node:events'
import { mkdir, rm } from 'node:fs/promises'
import { basename, join } from 'node:path'
import type { ExpectedFile } from '../../shared/bridge/misesAJour'
import { compareVersions } from '../../shared/versions'
import type { ShellFacts } from '../desktop/shell'
import { downloadFile } from '../server/download'
import { readAnswer, serviceAddress } from '../server/service'
import { libelleNatif } from '../texts'
import { type ManifestFile, manifestName, readManifest, UPDATES_FOLDER, type UpdateManifest } from './manifest'

const CHECK_LIMIT_MS = 30_000

export const downloadFolder = ({ userData }: ShellFacts): string => join(userData, 'updates', 'download')

interface UpdaterEvents {
  checking: []
  available: [UpdateManifest]
  notAvailable: []
  failed: [Error]
  progress: [received: number, total: number]
  downloaded: [UpdateManifest]
}

/** Looks for new versions in the site's folder of updates; downloads one only when it is told to. */
export class NativeUpdater extends EventEmitter<UpdaterEvents> {
  /** The last download, whole and unchanged; null when there is none. */
  downloaded: { path: string; expected: ExpectedFile } | null = null

  constructor(private readonly facts: ShellFacts) {
    super()
  }

  /** The manifest of a newer version, or null. */
  async checkForUpdates(): Promise<UpdateManifest | null> {
    this.emit('checking')
    try {
      const { platform, arch, applicationVersion } = this.facts
      const signal = AbortSignal.timeout(CHECK_LIMIT_MS)
      const address = this.address(manifestName(platform, arch))
      const answer = await fetch(address, { signal })
      if (!answer.ok) throw new Error(`${answer.status} ${answer.statusText}`.trim())
      // It vouches for a package that root installs: only our own site may send it.
      const { origin } = new URL(answer.url)
      if (origin !== new URL(address).origin) throw new Error(`Redirection refusée : ${origin}`)
      const manifest = readManifest(JSON.parse(new TextDecoder().decode(await readAnswer(answer))))
      if (compareVersions(applicationVersion, manifest.version) < 0) {
        this.emit('available', manifest)
        return manifest
      }
      this.emit('notAvailable')
      return null
    } catch (error) {
      this.emit('failed', error as Error)
      throw error
    }
  }

  /** Answers the path of the file, which stays until the next download. */
  async downloadUpdate(manifest: UpdateManifest, file: ManifestFile): Promise<string> {
    const folder = downloadFolder(this.facts)
    this.downloaded = null
    await rm(folder, { recursive: true, force: true })
    await mkdir(folder, { recursive: true })
    const path = join(folder, basename(file.url))
    const { size, sha512Base64 } = await downloadFile(this.address(file.url), path, {
      maxSize: file.size,
      onProgress: (received, total) => this.emit('progress', received, total),
    }).catch((cause) => {
      throw new Error(libelleNatif('updatePackageFailed'), { cause })
    })
    if (size !== file.size || sha512Base64 !== file.sha512) {
      await rm(path, { force: true })
      throw new Error(libelleNatif('updateDamaged'))
    }
    this.downloaded = { path, expected: { sha512: file.sha512, sizeBytes: file.size } }
    this.emit('downloaded', manifest)
    return path
  }

  private address(name: string): string {
    return `${serviceAddress('site', this.facts.environment)}/${UPDATES_FOLDER}/${encodeURIComponent(name)}`
  }
}

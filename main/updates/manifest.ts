/** The updater's own list of what the site offers for one system and processor. */
export interface UpdateManifest {
  version: string
  files: ManifestFile[]
  releaseNotes?: unknown
  releaseDate?: string
}

export interface ManifestFile {
  /** The file's name, beside the manifest. */
  url: string
  size: number
  /** Digest in Base64. */
  sha512: string
}

export const UPDATES_FOLDER = 'updates'
export const manifestName = (platform: string, arch: string): string => `${platform}-${arch}.json`

export function readManifest(value: unknown): UpdateManifest {
  const { version, files } = (value ?? {}) as Partial<UpdateManifest>
  const isSound = typeof version === 'string' && Array.isArray(files) && files.every(isFile)
  if (!isSound) throw new Error('Manifeste de mise à jour illisible.')
  return value as UpdateManifest
}

const isFile = (value: Partial<ManifestFile> | null) => typeof value?.url === 'string'

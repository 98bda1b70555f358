import type { Langue } from '../texts/langues'
import { abregerRecu, LONGUEUR_RECUE } from '../texts/texteRecu'

/** What the feed says of one system. It comes from the network: only what has the right form counts as there. */
export interface DesktopVersionData {
  version: string
  downloadUrl?: string
  /** Addresses, sizes and digests by download, such as "linux_x64_deb". */
  downloadUrls?: Record<string, string>
  fileSizesBytes?: Record<string, number>
  /** As texts such as "12,3 MB", which say the size about. */
  fileSizes?: Record<string, string>
  fileSha512?: Record<string, string>
  hotUpdateUrl?: string
  hotUpdateSizeBytes?: number
  hotUpdateSha512?: string
  /** Version of the Node.js that the hot update was made for. */
  node?: string
  releaseNotes?: string | string[]
  releaseNotesByLanguage?: Partial<Record<Langue, string[]>>
  releaseDate?: string
}

export interface UpdateFile {
  url: string
  sizeBytes?: number
  approximateBytes?: number
  sha512?: string
}

/** An update that the maker offers to this installation. */
export interface UpdateInfo {
  version: string
  /** What the dialog downloads on Windows and macOS. */
  download?: UpdateFile
  releaseNotes?: string[]
  releaseNotesByLanguage?: Partial<Record<Langue, string[]>>
  releaseDate?: string
  hotUpdateUrl?: string
  linuxDeb?: UpdateFile
  linuxAppImage?: UpdateFile
}

/** The offer that an entry of the feed makes to a system, its processor and the Node.js of the installed program. */
export function construireUpdateInfo(
  entree: DesktopVersionData,
  platform: string,
  arch: string,
  node?: string,
): UpdateInfo {
  const cle = cleTelechargement(platform, arch)
  const estLinux = platform === 'linux'
  // A hot update leaves Node.js as it is: only the installer brings another one.
  const suffit = platform === 'win32' && (!entree.node || entree.node === node)
  const hotUpdateUrl = suffit ? lireTexte(entree.hotUpdateUrl) : undefined
  return {
    version: abregerRecu(entree.version),
    download: hotUpdateUrl
      ? {
          url: hotUpdateUrl,
          sizeBytes: lireTaille(entree.hotUpdateSizeBytes),
          sha512: lireEmpreinte(entree.hotUpdateSha512),
        }
      : installerFile(entree, cle, lireTexte(entree.downloadUrl)),
    releaseNotes: lireNotes(entree.releaseNotes),
    releaseNotesByLanguage: lireNotesParLangue(entree.releaseNotesByLanguage),
    releaseDate: lireTexte(entree.releaseDate),
    hotUpdateUrl,
    linuxDeb: estLinux ? installerFile(entree, `${cle}_deb`) : undefined,
    linuxAppImage: estLinux ? installerFile(entree, cle) : undefined,
  }
}

function cleTelechargement(platform: string, arch: string): string {
  if (platform === 'win32') return 'win_x64' // its installer serves every processor
  return `${platform}_${arch === 'arm64' ? 'arm64' : 'x64'}`
}

/** The file of a download; at the fallback address, what the feed says of the download with the same address holds. */
export function installerFile(
  entree: DesktopVersionData,
  cle: string,
  adresseDeRepli?: string,
): UpdateFile | undefined {
  const adresses = lireObjet(entree.downloadUrls)
  const propre = lireTexte(adresses[cle])
  const url = propre ?? adresseDeRepli
  if (!url) return undefined
  const cleTaille = propre ? cle : Object.keys(adresses).find((autre) => adresses[autre] === url)
  if (cleTaille === undefined) return { url }
  return {
    url,
    sizeBytes: lireTaille(lireObjet(entree.fileSizesBytes)[cleTaille]),
    approximateBytes: legacySize(lireObjet(entree.fileSizes)[cleTaille]),
    sha512: lireEmpreinte(lireObjet(entree.fileSha512)[cleTaille]),
  }
}

const UNITES = ['b', 'kb', 'mb', 'gb']

/** "1,5 MB" in bytes: these texts count in steps of 1024. */
export function legacySize(texte: unknown): number | undefined {
  if (typeof texte !== 'string') return undefined
  const [, nombre = '', unite = ''] = /^(\d+(?:[.,]\d+)?)\s*([kmg]?b)$/i.exec(texte.trim()) ?? []
  return lireTaille(Math.round(Number(nombre.replace(',', '.')) * 1024 ** UNITES.indexOf(unite.toLowerCase())))
}

/** A whole number of bytes; nothing for any other value. */
export const lireTaille = (valeur: unknown): number | undefined =>
  Number.isSafeInteger(valeur) && Number(valeur) > 0 ? Number(valeur) : undefined

const lireTexte = (valeur: unknown): string | undefined => (typeof valeur === 'string' && valeur ? valeur : undefined)

const lireEmpreinte = (valeur: unknown): string | undefined =>
  typeof valeur === 'string' && /^[A-Za-z0-9+/]{86}==$/.test(valeur) ? valeur : undefined

const lireObjet = (valeur: unknown): Record<string, unknown> =>
  typeof valeur === 'object' && valeur !== null ? (valeur as Record<string, unknown>) : {}

const estListeDeTextes = (valeur: unknown): valeur is string[] =>
  Array.isArray(valeur) &&
  valeur.every((note) => typeof note === 'string') &&
  valeur.join('\n').length <= LONGUEUR_RECUE

function lireNotes(notes: unknown): string[] {
  const liste = typeof notes === 'string' ? notes.split('\n').filter((ligne) => ligne.trim()) : notes
  return estListeDeTextes(liste) ? liste : []
}

function lireNotesParLangue(notes: unknown): UpdateInfo['releaseNotesByLanguage'] {
  const lisibles = Object.entries(lireObjet(notes)).filter(([, liste]) => estListeDeTextes(liste))
  return lisibles.length > 0 ? Object.fromEntries(lisibles) : undefined
}

/** Another offer has another version or another file. */
export const cleOffre = (offre: UpdateInfo | null): string => `${offre?.version}:${offre?.download?.url}`

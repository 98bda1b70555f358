import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { type ManifestFile, manifestName, UPDATES_FOLDER, type UpdateManifest } from '../main/updates/manifest'
import { version } from '../package.json'
import type { DesktopVersionData } from '../renderer/updates/feed'
import type { NotesPubliees } from '../renderer/updates/notesDeVersion'
import { ADRESSES } from '../shared/adresses'
import { langues } from '../shared/langues'

/** What was packed for one system and processor. */
export interface Publication {
  fichier: string
  platform: 'linux' | 'win32'
  arch: string
  /** Windows only: the program without Node.js, and the version of the one that it was packed with. */
  hotUpdate?: string
  node?: string
}

interface Feed {
  desktop_linux?: DesktopVersionData
  desktop_windows?: DesktopVersionData
}

/**
 * Adds the package to the folder that the update site serves: the file, the manifest of its processor, and its entry in
 * the feed. Files of other processors and systems stay in the feed.
 */
export async function publier(publication: Publication, site: string): Promise<void> {
  const { fichier, platform, arch } = publication
  await mkdir(join(site, UPDATES_FOLDER), { recursive: true })
  const paquet = await copierSurLeSite(fichier, site)
  const notes = await lireNotes()
  const releaseDate = new Date().toISOString()
  const manifeste: UpdateManifest = { version, files: [paquet], releaseNotes: notes.fr.join('\n'), releaseDate }
  await ecrireJson(join(site, UPDATES_FOLDER, manifestName(platform, arch)), manifeste)

  const feed = join(site, 'update_desktop.json')
  const ancien: Feed = existsSync(feed) ? JSON.parse(await readFile(feed, 'utf8')) : {}
  const systeme = platform === 'win32' ? 'desktop_windows' : 'desktop_linux'
  const cle = platform === 'win32' ? 'win_x64' : `linux_${arch}_deb`
  // Files of an earlier version are no part of this one.
  const entree: DesktopVersionData = ancien[systeme]?.version === version ? ancien[systeme] : { version }
  const nouvelle: DesktopVersionData = {
    ...entree,
    downloadUrls: { ...entree.downloadUrls, [cle]: adresse(paquet) },
    fileSizesBytes: { ...entree.fileSizesBytes, [cle]: paquet.size },
    fileSha512: { ...entree.fileSha512, [cle]: paquet.sha512 },
    ...(await publierHotUpdate(publication, ancien.desktop_windows, site)),
    releaseNotes: notes.fr,
    releaseNotesByLanguage: notes,
    releaseDate,
  }
  await ecrireJson(feed, { ...ancien, [systeme]: nouvelle })
}

/** It leaves Node.js as it is: a version that brings another one comes by its installer alone. */
async function publierHotUpdate({ hotUpdate, node }: Publication, ancien: Feed['desktop_windows'], site: string) {
  if (!hotUpdate) return {}
  const suffit = ancien?.version === version ? ancien.hotUpdateUrl : !ancien || ancien.node === node
  if (!suffit) return { node }
  const archive = await copierSurLeSite(hotUpdate, site)
  return {
    node,
    hotUpdateUrl: adresse(archive),
    hotUpdateSizeBytes: archive.size,
    hotUpdateSha512: archive.sha512,
  }
}

async function copierSurLeSite(fichier: string, site: string): Promise<ManifestFile> {
  const nom = basename(fichier)
  const contenu = await readFile(fichier)
  await writeFile(join(site, UPDATES_FOLDER, nom), contenu)
  return { url: nom, size: contenu.length, sha512: createHash('sha512').update(contenu).digest('base64') }
}

const adresse = ({ url }: ManifestFile) => `${process.env.VELMORA_SITE_URL || ADRESSES.site}/${UPDATES_FOLDER}/${url}`

/** The notes of this version as the feed has them: each point a text. */
async function lireNotes(): Promise<Record<(typeof langues)[number], string[]>> {
  const source = `build/notes/${version}.json`
  const notes: Partial<NotesPubliees> = existsSync(source) ? JSON.parse(await readFile(source, 'utf8')) : {}
  const textes = langues.map((langue) => [langue, (notes[langue] ?? []).flatMap(({ items }) => items)])
  return Object.fromEntries(textes)
}

const ecrireJson = (fichier: string, valeur: unknown) => writeFile(fichier, `${JSON.stringify(valeur, null, 2)}\n`)

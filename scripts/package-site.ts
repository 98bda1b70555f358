import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { copyFile, mkdir, readFile, writeFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { manifestName, UPDATES_FOLDER, type UpdateManifest } from '../main/updates/manifest'
import { version } from '../package.json'
import type { DesktopVersionData } from '../renderer/updates/feed'
import type { NotesPubliees } from '../renderer/updates/notesDeVersion'
import { ADRESSES } from '../shared/adresses'
import { langues } from '../shared/langues'

/**
 * Adds the package to the folder that the update site serves: the file, the manifest of its processor, and its entry in
 * the feed. Files of other processors and systems stay in the feed.
 */
export async function publier(paquet: string, site: string): Promise<void> {
  const nom = basename(paquet)
  const contenu = await readFile(paquet)
  const fichier = { url: nom, size: contenu.length, sha512: createHash('sha512').update(contenu).digest('base64') }
  const notes = await lireNotes()
  const releaseDate = new Date().toISOString()
  const manifeste: UpdateManifest = { version, files: [fichier], releaseNotes: notes.fr.join('\n'), releaseDate }

  await mkdir(join(site, UPDATES_FOLDER), { recursive: true })
  await copyFile(paquet, join(site, UPDATES_FOLDER, nom))
  await ecrireJson(join(site, UPDATES_FOLDER, manifestName('linux', process.arch)), manifeste)

  const feed = join(site, 'update_desktop.json')
  const ancien = existsSync(feed) ? JSON.parse(await readFile(feed, 'utf8')) : {}
  // Files of an earlier version are no part of this one.
  const entree: DesktopVersionData = ancien.desktop_linux?.version === version ? ancien.desktop_linux : { version }
  const cle = `linux_${process.arch}_deb`
  const adresse = process.env.VELMORA_SITE_URL || ADRESSES.site
  const desktop_linux: DesktopVersionData = {
    ...entree,
    downloadUrls: { ...entree.downloadUrls, [cle]: `${adresse}/${UPDATES_FOLDER}/${nom}` },
    fileSizesBytes: { ...entree.fileSizesBytes, [cle]: fichier.size },
    fileSha512: { ...entree.fileSha512, [cle]: fichier.sha512 },
    releaseNotes: notes.fr,
    releaseNotesByLanguage: notes,
    releaseDate,
  }
  await ecrireJson(feed, { ...ancien, desktop_linux })
}

/** The notes of this version as the feed has them: each point a text. */
async function lireNotes(): Promise<Record<(typeof langues)[number], string[]>> {
  const source = `build/notes/${version}.json`
  const notes: Partial<NotesPubliees> = existsSync(source) ? JSON.parse(await readFile(source, 'utf8')) : {}
  const textes = langues.map((langue) => [langue, (notes[langue] ?? []).flatMap(({ items }) => items)])
  return Object.fromEntries(textes)
}

const ecrireJson = (fichier: string, valeur: unknown) => writeFile(fichier, `${JSON.stringify(valeur, null, 2)}\n`)

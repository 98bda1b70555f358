import { mkdir, readFile, rm, unlink } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import type { Sender } from '../desktop/shell'
import { ecrireSansVerrou } from './atomicWrite'
import { copyToPath } from './copies'
import { isInside, listFiles, readFolder, statPath } from './folders'
import { ecrireJsonAtomique, lireJsonPourPage } from './json'
import { mutationFichier, ordonner, pathKey } from './order'
import { pendingWrites } from './pendingWork'
import { StatisticsConsentSettings } from './reglagesGlobaux'

/** The pages' access to files. They own the content of what they keep; here it only reaches the disk, whole. */
export function registerFileChannels(
  channels: ChannelTable,
  dataFolder: string,
  isMainPage: (sender: Sender) => boolean,
): void {
  const reglagesGlobaux = new StatisticsConsentSettings(() => dataFolder)

  channels.handle('read-json-file', (_sender, chemin) =>
    logFailure('Error reading JSON file:', () => lireJsonPourPage(chemin)),
  )

  channels.handle('write-json-file', async (_sender, chemin, valeur) => {
    const estReglagesGlobaux = pathKey(chemin) === pathKey(reglagesGlobaux.file)
    await logFailure(`Error writing JSON file: ${chemin}`, () =>
      mutationFichier(() =>
        estReglagesGlobaux ? reglagesGlobaux.writeSnapshot(valeur) : ecrireJsonAtomique(chemin, valeur),
      ),
    )
    return true
  })

  channels.handle('statistics:set-consent', async (sender, autorise) => {
    if (!isMainPage(sender)) throw new Error('Réglage de confidentialité non autorisé.')
    await pendingWrites.track(reglagesGlobaux.setConsent(autorise))
  })

  channels.handle('read-binary-file', (_sender, chemin, limite = Number.POSITIVE_INFINITY) =>
    logFailure('Error reading binary file:', async () => {
      const etat = await statPath(chemin)
      if (!etat) throw new Error(`File not found: ${chemin}`)
      if (etat.size > limite) throw new Error(`File too large: ${chemin} (${etat.size})`)
      return readFile(chemin)
    }),
  )

  channels.handle('write-binary-file', async (_sender, chemin, octets) => {
    await logFailure('Error writing binary file:', async () => {
      // The first read of a new driver's card leaves its archive behind before anything else made the driver's folder.
      if (isInside(join(dataFolder, 'exports'), chemin)) await mkdir(dirname(chemin), { recursive: true })
      const contenu = octets instanceof Uint8Array ? octets : Uint8Array.from(octets)
      await ordonner(chemin, () => ecrireSansVerrou(chemin, contenu))
    })
    return true
  })

  channels.handle('copy-file', async (_sender, source, destination, atomique = false) => {
    await logFailure('Error copying file:', () => mutationFichier(() => copyToPath(source, destination, atomique)))
    return true
  })

  channels.handle('delete-file', (_sender, chemin) =>
    logFailure('Error deleting file:', () =>
      mutationFichier(async () => {
        const etat = await statPath(chemin)
        if (!etat || etat.isDirectory()) return false
        await unlink(chemin)
        return true
      }),
    ),
  )

  channels.handle('delete-path', (_sender, chemin) =>
    logFailure('Error deleting path:', () =>
      mutationFichier(async () => {
        if (!(await statPath(chemin))) return false
        await rm(chemin, { recursive: true, force: true })
        return true
      }),
    ),
  )

  channels.handle('check-path-exists', async (_sender, chemin) => {
    try {
      return (await statPath(chemin)) !== null
    } catch {
      return false
    }
  })

  channels.handle('read-directory', async (_sender, dossier) => {
    try {
      return await logFailure('Error reading directory:', () => readFolder(dossier))
    } catch {
      return []
    }
  })

  channels.handle('list-files', (_sender, dossier, motif) =>
    logFailure('Error listing files:', () => listFiles(dossier, motif)),
  )

  channels.handle('get-app-data-path', async () => dataFolder)
}

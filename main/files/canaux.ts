import { mkdir, readFile, rm, unlink, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ChannelTable } from '../bridge/channels'
import { journaliserEchec } from '../bridge/journal'
import type { Sender } from '../desktop/shell'
import { copierFichier } from './copies'
import { estDans, etatChemin, lireDossier, listerFichiers } from './dossiers'
import { ecrireJsonAtomique, lireJsonPourPage } from './json'
import { cleChemin, mutationFichier } from './ordre'
import { StatisticsConsentSettings } from './reglagesGlobaux'
import { ecritures } from './travaux'

/** The pages' access to files. They own the content of what they keep; here it only reaches the disk, whole. */
export function enregistrerCanauxFichiers(
  canaux: ChannelTable,
  dossierDonnees: string,
  estPagePrincipale: (expediteur: Sender) => boolean,
): void {
  const reglagesGlobaux = new StatisticsConsentSettings(() => dossierDonnees)

  canaux.handle('read-json-file', (_sender, chemin) =>
    journaliserEchec('Error reading JSON file:', () => lireJsonPourPage(chemin)),
  )

  canaux.handle('write-json-file', async (_sender, chemin, valeur) => {
    const estReglagesGlobaux = cleChemin(chemin) === cleChemin(reglagesGlobaux.file)
    await journaliserEchec(`Error writing JSON file: ${chemin}`, () =>
      mutationFichier(() =>
        estReglagesGlobaux ? reglagesGlobaux.writeSnapshot(valeur) : ecrireJsonAtomique(chemin, valeur),
      ),
    )
    return true
  })

  canaux.handle('statistics:set-consent', async (expediteur, autorise) => {
    if (!estPagePrincipale(expediteur)) throw new Error('Réglage de confidentialité non autorisé.')
    await ecritures.suivre(reglagesGlobaux.setConsent(autorise))
  })

  canaux.handle('read-binary-file', (_sender, chemin) =>
    journaliserEchec('Error reading binary file:', async () => {
      if (!(await etatChemin(chemin))) throw new Error(`File not found: ${chemin}`)
      return readFile(chemin)
    }),
  )

  canaux.handle('write-binary-file', async (_sender, chemin, octets) => {
    await journaliserEchec('Error writing binary file:', async () => {
      // The first read of a new driver's card leaves its archive behind before anything else made the driver's folder.
      if (estDans(join(dossierDonnees, 'exports'), chemin)) await mkdir(dirname(chemin), { recursive: true })
      await ecritures.suivre(writeFile(chemin, octets instanceof Uint8Array ? octets : Uint8Array.from(octets)))
    })
    return true
  })

  canaux.handle('copy-file', async (_sender, source, destination, atomique = false) => {
    await journaliserEchec('Error copying file:', () =>
      mutationFichier(() => copierFichier(source, destination, atomique)),
    )
    return true
  })

  canaux.handle('delete-file', (_sender, chemin) =>
    journaliserEchec('Error deleting file:', () =>
      mutationFichier(async () => {
        const etat = await etatChemin(chemin)
        if (!etat || etat.isDirectory()) return false
        await unlink(chemin)
        return true
      }),
    ),
  )

  canaux.handle('delete-path', (_sender, chemin) =>
    journaliserEchec('Error deleting path:', () =>
      mutationFichier(async () => {
        if (!(await etatChemin(chemin))) return false
        await rm(chemin, { recursive: true, force: true })
        return true
      }),
    ),
  )

  canaux.handle('check-path-exists', async (_sender, chemin) => {
    try {
      return (await etatChemin(chemin)) !== null
    } catch {
      return false
    }
  })

  canaux.handle('read-directory', async (_sender, dossier) => {
    try {
      return await journaliserEchec('Error reading directory:', () => lireDossier(dossier))
    } catch {
      return []
    }
  })

  canaux.handle('list-files', (_sender, dossier, motif) =>
    journaliserEchec('Error listing files:', () => listerFichiers(dossier, motif)),
  )

  canaux.handle('get-app-data-path', async () => dossierDonnees)
}

import type { ChannelTable } from '../bridge/channels'
import { journaliserEchec } from '../bridge/journal'
import type { Shell } from '../desktop/shell'
import { iconeApplication, lireIcone } from '../window/icone'
import type { MainWindowService } from '../window/mainWindow'
import { trouverDonneesWindows } from './donneesWindows'
import { ouvrirChemin } from './ouvrir'

/** What the pages ask of the computer itself: opening, notifying, printing. */
export function enregistrerCanauxSysteme(canaux: ChannelTable, shell: Shell, fenetre: MainWindowService): void {
  canaux.handle('open-path', async (_sender, chemin) => {
    await journaliserEchec('Error opening path:', () => ouvrirChemin(shell, chemin))
    return true
  })

  canaux.handle('open-external-url', async (_sender, adresse) => {
    await journaliserEchec('Error opening external URL:', () => shell.openAddress(adresse))
    return true
  })

  canaux.handle('check-windows-app-data', async () => {
    try {
      return await trouverDonneesWindows(shell.facts)
    } catch (erreur) {
      console.error('Error checking Windows app data:', erreur)
      return null
    }
  })

  canaux.handle('show-system-notification', async (_sender, notification) => {
    try {
      if (!(await shell.notificationsSupported())) return false
      const { title, body, icon } = notification
      await shell.showNotification({
        title,
        body,
        icon: icon || iconeApplication(shell.facts),
        onClick: () => void fenetre.showWindow(),
      })
      return true
    } catch (erreur) {
      console.error("Erreur lors de l'affichage de la notification:", erreur)
      return false
    }
  })

  canaux.handle('generate-pdf-from-html', (_sender, html, options) =>
    journaliserEchec('Erreur lors de la génération du PDF:', () =>
      shell.printToPdf(html, { landscape: options?.landscape === true }),
    ),
  )

  canaux.handle('get-icon-base64', () => lireIcone(shell.facts))
  canaux.handle('update:get-current-version', async () => shell.facts.applicationVersion)
}

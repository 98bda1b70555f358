import { enregistrerCanauxAbsents } from './bridge/absents'
import type { ChannelTable } from './bridge/channels'
import type { Sender, Shell } from './desktop/shell'
import { enregistrerCanauxFichiers } from './files/canaux'
import { enregistrerCanauxLecteur } from './reader/canaux'
import type { LecteurCartes } from './reader/LecteurCartes'
import { CredentialStore, enregistrerCanauxCredentials } from './server/credentials'
import { enregistrerCanalService } from './server/service'
import { enregistrerCanauxSysteme } from './system/canaux'
import { choisirLangueNative } from './texts'
import { enregistrerCanauxFenetre } from './window/canaux'
import type { MainWindowService } from './window/mainWindow'
import { actualiserMenuMac } from './window/menuMac'
import { enregistrerCanauxTray, type TrayService } from './window/tray'

/** Who answers the pages. Every channel exists before the first page loads. */
export function enregistrerCanaux(
  canaux: ChannelTable,
  shell: Shell,
  fenetre: MainWindowService,
  tray: TrayService,
  lecteur: LecteurCartes,
) {
  const estPagePrincipale = (expediteur: Sender) => fenetre.isMainPage(expediteur)

  enregistrerCanauxAbsents(canaux)
  enregistrerCanauxFichiers(canaux, shell.facts.userData, estPagePrincipale)
  enregistrerCanauxFenetre(canaux, shell, fenetre)
  enregistrerCanauxSysteme(canaux, shell, fenetre)
  enregistrerCanauxTray(canaux, tray)
  enregistrerCanauxLecteur(canaux, lecteur)
  enregistrerCanauxCredentials(canaux, new CredentialStore(shell), estPagePrincipale)
  enregistrerCanalService(canaux, shell.facts.environment)

  canaux.listen('ui:language', (_expediteur, code) => {
    if (typeof code !== 'string') return
    choisirLangueNative(code)
    tray.rebuildMenu()
    actualiserMenuMac(shell)
  })
}

import { errorMessage } from '../../shared/errorMessage'
import i18n from '../texts'
import { attendreLecteurLibre, lireEtat, modifierEtat, occuper, rapportPage } from './etatPage'
import { getLecteurCarteService } from './lecteurCarte'

/** Readers, connection and card presence, as the card-reading page follows them. */

const { t } = i18n
const { ajouterLog } = rapportPage

export async function chargerLecteursDisponibles(): Promise<readonly string[]> {
  let lecteurs: readonly string[] = []
  try {
    lecteurs = await getLecteurCarteService().obtenirLecteursDisponibles()
  } catch (erreur) {
    ajouterLog('Error', t('pages.lecture_carte.logs.readers_loading_error', { error: errorMessage(erreur) }))
  }
  modifierEtat({ lecteurs, lecteurSelectionne: lireEtat().lecteurSelectionne || lecteurs[0] || '' })
  return lecteurs
}

const DELAI_CONNEXION_MS = 500

/** Finds the readers for a page just opened, and connects to the first one unless that was done before. */
export async function initialiserLecteur(fermeture: AbortSignal): Promise<void> {
  const [premier] = await chargerLecteursDisponibles()
  if (!premier || fermeture.aborted || (await reprendreConnexion(premier))) return
  // A signed download has the reader for itself, and connects again at its end.
  await attendreLecteurLibre()
  if (fermeture.aborted || lireEtat().estConnecte) return
  await occuper('liaison', async () => {
    await new Promise((resoudre) => setTimeout(resoudre, DELAI_CONNEXION_MS))
    if (!fermeture.aborted) await connecterAutomatiquement(premier)
  })
}

/** Takes over the connection that the main process still holds for an earlier visit. */
async function reprendreConnexion(lecteur: string): Promise<boolean> {
  if (!(await hostBridge.cardReader.isConnected(lecteur))) return false
  const service = getLecteurCarteService()
  if (!service.getEstConnecte()) await service.connecter(lecteur)
  const cartePresente = await service.verifierPresenceCarte()
  modifierEtat({ lecteurSelectionne: lecteur, estConnecte: true, cartePresente })
  return true
}

async function connecterAutomatiquement(name: string): Promise<void> {
  ajouterLog('Info', t('pages.lecture_carte.logs.auto_connecting', { name }))
  if (await connecterLecteur(name)) {
    ajouterLog('Success', t('pages.lecture_carte.logs.auto_connected', { name }))
    await verifierStatutLecteur()
  } else {
    ajouterLog('Info', t('pages.lecture_carte.logs.no_card_detected'))
  }
}

export function connecter(): Promise<void> {
  return occuper('liaison', async () => {
    const name = lireEtat().lecteurSelectionne
    ajouterLog('Info', t('pages.lecture_carte.logs.connecting', { name }))
    if (await connecterLecteur(name)) {
      ajouterLog('Success', t('pages.lecture_carte.logs.connected', { name }))
      await verifierStatutLecteur()
    } else {
      ajouterLog('Error', t('readerMessages.connectFailed'))
    }
  })
}

/** After a signed download, which had the reader for itself. */
export async function reconnecter(lecteur: string): Promise<void> {
  ajouterLog('Info', t('pages.lecture_carte.logs.ddd.restoring'))
  if (await connecterLecteur(lecteur)) await verifierStatutLecteur()
  else ajouterLog('Warning', t('readerMessages.reconnectFailed'))
}

async function connecterLecteur(lecteur: string): Promise<boolean> {
  const estConnecte = await getLecteurCarteService().connecter(lecteur)
  if (estConnecte) modifierEtat({ lecteurSelectionne: lecteur, estConnecte })
  return estConnecte
}

export function deconnecter(): Promise<void> {
  return occuper('liaison', async () => {
    ajouterLog('Info', t('pages.lecture_carte.logs.disconnecting'))
    await getLecteurCarteService().deconnecter()
    modifierEtat({ estConnecte: false, cartePresente: false, conducteurLu: null })
    ajouterLog('Success', t('pages.lecture_carte.logs.disconnected'))
  })
}

/** Asks whether there is a card in the reader now. */
export async function verifierStatutLecteur(): Promise<void> {
  if (!lireEtat().estConnecte) return
  const cartePresente = await getLecteurCarteService().verifierPresenceCarte()
  if (cartePresente && !lireEtat().cartePresente) ajouterLog('Info', t('pages.lecture_carte.logs.card_detected'))
  modifierEtat({ cartePresente })
  if (cartePresente || lireEtat().operation) return
  // A reader that was unplugged takes its connection with it: no card would ever be seen again.
  if (!(await hostBridge.cardReader.isConnected()) && !lireEtat().operation) {
    modifierEtat({ estConnecte: false })
    await chargerLecteursDisponibles()
  }
}

import type { ReaderSituation } from '../../shared/bridge/lecteur'
import i18n from '../texts'
import { lireEtat, modifierEtat, occuper, rapportPage } from './etatPage'
import { getLecteurCarteService } from './lecteurCarte'

/** Readers, connection and card, as the card-reading page follows them. */

const { t } = i18n
const { ajouterLog } = rapportPage

/** The last card to which a connection was tried, or which the driver wants left alone. */
let insertionVue = 0

/**
 * Shows what is true of readers and card now, and connects to a card that was just put in.
 *
 * While an operation runs it knows the reader better: nothing is asked then.
 */
export async function suivreLecteurs(): Promise<void> {
  if (lireEtat().operation) return
  const situations = await hostBridge.cardReader.getSituation()
  if (lireEtat().operation) return
  const choisi = montrer(situations)
  if (!choisi || choisi.insertion === null) return
  if (choisi.connected) {
    // The connection of an earlier visit: the main process still holds it.
    if (getLecteurCarteService().getReaderName() !== choisi.name) await getLecteurCarteService().connecter(choisi.name)
  } else if (choisi.insertion > insertionVue) {
    await occuper('liaison', () => connecterAutomatiquement(choisi.name))
  }
  const autre = situations.find(({ name, insertion }) => name !== choisi.name && (insertion ?? 0) > insertionVue)
  if (autre) await occuper('liaison', () => departager(autre))
}

/** Another reader may hold a badge or a token, which comes and goes: neither takes the place of a tachograph card. */
async function departager({ name, insertion }: ReaderSituation): Promise<void> {
  const { estConnecte, lecteurSelectionne } = lireEtat()
  const estTachographe = async () => (await getLecteurCarteService().selectionnerDFTachograph()).success
  // A badge's own software may reset the cards in all readers: only a new connection reaches them again.
  const renouer = async () => (await connecterLecteur(lecteurSelectionne)) && estTachographe()
  if (estConnecte && (await estTachographe().catch(renouer))) {
    insertionVue = insertion ?? 0
  } else {
    modifierEtat({ lecteurSelectionne: name })
    await connecterAutomatiquement(name)
  }
}

/** The same at the end of an operation, which still has the reader. */
export async function verifierStatutLecteur(): Promise<ReaderSituation | undefined> {
  return montrer(await hostBridge.cardReader.getSituation())
}

function montrer(situations: readonly ReaderSituation[]): ReaderSituation | undefined {
  const { lecteurSelectionne, cartePresente } = lireEtat()
  const selectionne = situations.find(({ name }) => name === lecteurSelectionne)
  const avecCarte = situations.find(({ insertion }) => insertion !== null)
  const choisi = (selectionne?.insertion === null && avecCarte) || selectionne || avecCarte || situations[0]
  const presente = choisi !== undefined && choisi.insertion !== null
  if (presente && !cartePresente) ajouterLog('Info', t('pages.lecture_carte.logs.card_detected'))
  modifierEtat({
    lecteurs: situations.map(({ name }) => name),
    lecteurSelectionne: choisi?.name ?? '',
    cartePresente: presente,
    estConnecte: choisi?.connected ?? false,
  })
  return choisi
}

async function connecterAutomatiquement(name: string): Promise<void> {
  ajouterLog('Info', t('pages.lecture_carte.logs.auto_connecting', { name }))
  if (await connecterLecteur(name)) ajouterLog('Success', t('pages.lecture_carte.logs.auto_connected', { name }))
  else ajouterLog('Warning', t('readerMessages.cardSilent'))
}

export function connecter(): Promise<void> {
  return occuper('liaison', async () => {
    const name = lireEtat().lecteurSelectionne
    ajouterLog('Info', t('pages.lecture_carte.logs.connecting', { name }))
    if (await connecterLecteur(name)) ajouterLog('Success', t('pages.lecture_carte.logs.connected', { name }))
    else ajouterLog('Error', t('readerMessages.cardSilent'))
  })
}

/** After a signed download, which had the reader for itself. */
export async function reconnecter(lecteur: string): Promise<void> {
  ajouterLog('Info', t('pages.lecture_carte.logs.ddd.restoring'))
  if (!(await connecterLecteur(lecteur))) ajouterLog('Warning', t('readerMessages.reconnectFailed'))
}

/** One try for the card that is in the reader; whether it answers shows on the page. */
export async function connecterLecteur(lecteur: string): Promise<boolean> {
  modifierEtat({ carteMuette: false })
  await getLecteurCarteService().connecter(lecteur)
  const connectee = (await verifierEtLaisser())?.connected ?? false
  modifierEtat({ carteMuette: !connectee })
  return connectee
}

async function verifierEtLaisser(): Promise<ReaderSituation | undefined> {
  const choisi = await verifierStatutLecteur()
  insertionVue = Math.max(insertionVue, choisi?.insertion ?? 0)
  return choisi
}

/** Frees the reader for other programs; the card in it is left alone until it is put in anew. */
export function deconnecter(): Promise<void> {
  return occuper('liaison', async () => {
    ajouterLog('Info', t('pages.lecture_carte.logs.disconnecting'))
    await getLecteurCarteService().deconnecter()
    await verifierEtLaisser()
    modifierEtat({ conducteurLu: null, carteMuette: false })
    ajouterLog('Success', t('pages.lecture_carte.logs.disconnected'))
  })
}

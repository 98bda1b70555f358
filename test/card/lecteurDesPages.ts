import { onTestFinished } from 'vitest'
import { ChannelTable } from '../../main/bridge/channels'
import { createHostBridge } from '../../main/bridge/page/hostBridge'
import type { Sender } from '../../main/desktop/shell'
import { enregistrerCanauxLecteur } from '../../main/reader/canaux'
import { LecteurCartes } from '../../main/reader/LecteurCartes'
import type { EventName } from '../../shared/bridge/contract'
import { installerHostBridge } from '../hostBridge'
import { CarteVirtuelle, type Pannes } from './CarteVirtuelle'
import { carteDeTest } from './carteDeTest'
import type { OptionsCarte } from './description'
import { PcscFactice } from './PcscFactice'

/** For one test: the pages' `hostBridge` with a card reader, driven by the main process as in the program. */
export async function lecteurDesPages() {
  const bridge = await installerHostBridge()
  const pcsc = new PcscFactice()
  const lecteur = pcsc.brancherLecteur()
  const facts = { ...bridge.shell.facts, userData: bridge.dossier }
  const lecteurCartes = new LecteurCartes(facts, pcsc.creerContexte)
  onTestFinished(() => lecteurCartes.cleanup())

  const canaux = new ChannelTable()
  enregistrerCanauxLecteur(canaux, lecteurCartes)
  let recevoir: (evenement: EventName, valeur: unknown) => void = () => {}
  const page = {
    isAlive: () => true,
    send: (evenement: EventName, valeur: unknown) => recevoir(evenement, valeur),
  } as unknown as Sender
  const { cardReader, cardReading, ddd } = createHostBridge(
    {
      request: (canal, args) => canaux.request(canal, args, page),
      message: () => {},
      listen: (ecouteur) => {
        recevoir = ecouteur
      },
    },
    { platform: 'linux', arch: 'x64', versions: {} },
  )
  Object.assign(hostBridge, { cardReader: { ...cardReader }, cardReading: { ...cardReading }, ddd: { ...ddd } })

  return {
    ...bridge,
    pcsc,
    lecteur,
    /** Puts a card into the reader, in place of the one there. */
    inserer(options: OptionsCarte = {}, pannes: Pannes = {}): CarteVirtuelle {
      const carte = new CarteVirtuelle(carteDeTest(options), pannes)
      if (lecteur.carte) lecteur.retirer()
      lecteur.inserer(carte)
      return carte
    },
  }
}

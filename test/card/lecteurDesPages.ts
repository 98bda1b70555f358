import { noterEvenements } from '../evenements'
import { installerHostBridge } from '../hostBridge'
import { CarteVirtuelle, type Pannes } from './CarteVirtuelle'
import { carteDeTest } from './carteDeTest'
import type { OptionsCarte } from './description'
import { PcscFactice } from './PcscFactice'

/** For one test: the pages' `hostBridge` with an empty card reader, driven by the main process as in the program. */
export async function lecteurDesPages() {
  const pcsc = new PcscFactice()
  const lecteur = pcsc.brancherLecteur()
  const bridge = await installerHostBridge(pcsc.creerContexte)
  return Object.assign(bridge, {
    pcsc,
    evenements: noterEvenements(),
    lecteur,
    /** Puts a card into the reader, in place of the one there. */
    inserer(options: OptionsCarte = {}, pannes: Pannes = {}): CarteVirtuelle {
      const carte = new CarteVirtuelle(carteDeTest(options), pannes)
      if (lecteur.carte) lecteur.retirer()
      lecteur.inserer(carte)
      return carte
    },
  })
}

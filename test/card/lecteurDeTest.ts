import { onTestFinished } from 'vitest'
import { CardReaderService } from '../../main/reader/CardReaderService'
import { CardReadingLogger } from '../../main/reader/CardReadingLogger'
import { creerDossierTest } from '../dossier'
import { CarteVirtuelle, type Pannes } from './CarteVirtuelle'
import { carteDeTest } from './carteDeTest'
import type { OptionsCarte } from './description'
import { PcscFactice } from './PcscFactice'

/** For one test: a reader with a test card in it, and the program's reader service connected to it. */
export async function lecteurDeTest({ nom = 'Virtual PCD 00 00', pannes = {}, ...options }: Options = {}) {
  const userData = await creerDossierTest()
  const log = new CardReadingLogger({ userData, platform: 'linux', arch: 'x64', versions: {} })
  const pcsc = new PcscFactice()
  const lecteur = pcsc.brancherLecteur(nom)
  const carte = new CarteVirtuelle(carteDeTest(options), pannes)
  lecteur.inserer(carte)
  const service = new CardReaderService(log, pcsc.creerContexte)
  await service.connect(nom)
  onTestFinished(async () => {
    await service.cleanup()
    await log.written() // the folder goes next
  })
  return { userData, log, pcsc, lecteur, carte, service, nom }
}

type Options = OptionsCarte & { nom?: string; pannes?: Pannes }

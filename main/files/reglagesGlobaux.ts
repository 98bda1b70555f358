import { join } from 'node:path'
import { estObjet } from '../../shared/estObjet'
import { creerFilesAttente } from '../../shared/filesAttente'
import { ecrireJsonAtomique, lireJson } from './json'

type Reglages = Record<string, unknown>

/**
 * The guard of the global settings file.
 *
 * Whatever the pages write, the driver's choice on statistics changes only through `setConsent`, the installation keeps
 * its identifier, and an answered questionnaire stays answered.
 */
export class StatisticsConsentSettings {
  private readonly enFile = creerFilesAttente()

  constructor(private readonly dataFolder: () => string) {}

  /** What is read here must still be true when it is written back. */
  private ordered<T>(action: () => Promise<T>): Promise<T> {
    return this.enFile('', action)
  }

  get file(): string {
    return join(this.dataFolder(), 'parametres.json')
  }

  async current(): Promise<Reglages> {
    const enregistres = await lireJson(this.file)
    if (enregistres === null) return {}
    if (!estObjet(enregistres)) throw new Error('Paramètres globaux incompatibles. Le fichier est conservé.')
    return enregistres
  }

  /** A key that the pages leave out keeps its stored value. */
  writeSnapshot(recus: unknown): Promise<void> {
    return this.ordered(async () => {
      if (!estObjet(recus)) throw new Error('Paramètres globaux invalides.')
      const enregistres = await this.current()
      const reglages: Reglages = {
        ...enregistres,
        ...recus,
        accepteStatistiques: enregistres.accepteStatistiques === true,
      }
      if (typeof enregistres.installationUuid === 'string' && enregistres.installationUuid !== '') {
        reglages.installationUuid = enregistres.installationUuid
      }
      if (enregistres.questionnaireRempli === true) reglages.questionnaireRempli = true
      await ecrireJsonAtomique(this.file, reglages)
    })
  }

  setConsent(autorise: unknown): Promise<void> {
    return this.ordered(async () => {
      if (typeof autorise !== 'boolean') throw new Error('Choix de statistiques invalide.')
      await ecrireJsonAtomique(this.file, { ...(await this.current()), accepteStatistiques: autorise })
    })
  }
}

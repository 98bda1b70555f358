import { vi } from 'vitest'
import type { FicheConducteur } from '../shared/conducteurs'
import { CARTE } from './cartes'
import { type BridgeDeTest, installerHostBridge } from './hostBridge'
import { SANS_SPECTATEUR } from './rapport'
import type { ServiceVelmora } from './service/ServiceVelmora'
import { carte as lireSurCarte, VEHICULES, type Vie } from './vie'

export const CONDUCTEUR = {
  NumeroCarteConduite: CARTE,
  Nom: 'Durand',
  Prenom: 'Paul',
  PaysEmission: 'FR',
} as FicheConducteur
export const DOSSIER_CLOUD = `${CARTE}_DURAND`

/** The modules of the program, loaded anew at each start: nothing of the last run is left in them. */
async function charger() {
  const programme = await importer()
  const { syncService } = programme
  programme.suites.brancherSuitesLecture({
    synchronisation: {
      getCurrentUser: () => syncService.getCurrentUser(),
      uploadFile: (...envoi) => syncService.uploadFile(...envoi),
      refreshUser: async () => {},
    },
  })
  return programme
}

const importer = async () => ({
  conducteurs: await import('../renderer/store/conducteurs'),
  corrections: await import('../renderer/store/corrections'),
  decouches: await import('../renderer/store/decouches'),
  conges: await import('../renderer/store/conges'),
  extras: await import('../renderer/store/extras/stockage'),
  historique: await import('../renderer/store/historique'),
  integration: await import('../renderer/card/integrerActivites'),
  lecture: await import('../renderer/store/lectureHistorique'),
  notes: await import('../renderer/store/notes'),
  places: await import('../renderer/store/places'),
  salaire: await import('../renderer/store/salaire'),
  suites: await import('../renderer/card/suites'),
  ...(await import('../renderer/sync/encryption/EncryptionService')),
  ...(await import('../renderer/sync/SyncService')),
  ...(await import('../renderer/sync/automatique')),
  ...(await import('../renderer/sync/dashboard/inspectSync')),
})

export type ProgrammeCharge = Awaited<ReturnType<typeof charger>>

/** One of the driver's computers, with folder, clock and sign-in of its own. Only one works at a time. */
export class Ordinateur {
  private hote = globalThis.hostBridge
  private programme: ProgrammeCharge | null = null
  /** As the card names him that is read here. */
  conducteur = CONDUCTEUR

  private constructor(
    readonly nom: string,
    readonly bridge: BridgeDeTest,
    private readonly avanceMs: number,
  ) {}

  static async installer(nom: string, service: ServiceVelmora, avanceMs = 0): Promise<Ordinateur> {
    const bridge = await installerHostBridge()
    Object.assign(bridge.shell.facts.environment, service.env)
    return new Ordinateur(nom, bridge, avanceMs)
  }

  /** Sits down at this computer; its program is started when it does not run. */
  async utiliser(): Promise<ProgrammeCharge> {
    globalThis.hostBridge = this.hote
    vi.useFakeTimers({ now: performance.timeOrigin + performance.now() + this.avanceMs, toFake: ['Date'] })
    if (!this.programme) {
      vi.resetModules()
      this.programme = await charger()
    }
    return this.programme
  }

  /** The program ends: what it did not write is gone. */
  eteindre(): void {
    this.programme = null
  }

  /** What a card or its file tells is stored; a signed-in driver's history then goes up. */
  async lireCarte(vie: Vie, premierJour: number, lecture: number): Promise<void> {
    const p = await this.utiliser()
    await p.conducteurs.sauvegarderConducteur(this.conducteur)
    const activites = lireSurCarte(vie, premierJour, lecture)
    const lues = { activites, vehicules: VEHICULES }
    const { historique } = await p.integration.integrerActivites(lues, this.conducteur, ...SANS_SPECTATEUR)
    await p.integration.synchroniserHistorique(historique, this.conducteur, ...SANS_SPECTATEUR)
  }

  /** "Synchroniser maintenant" */
  async synchroniser() {
    const { inspectSync } = await this.utiliser()
    return inspectSync(true, () => {})
  }

  /** All that the driver sees on this computer. */
  async montrer() {
    const p = await this.utiliser()
    p.historique.invaliderCacheActivites()
    p.salaire.reinitialiserCache()
    return {
      activites: await p.lecture.chargerActivitesDepuisJson(CARTE, { strict: true }),
      notes: await p.notes.chargerNotes(CARTE),
      decouches: await p.decouches.chargerDecouches(CARTE),
      conges: await p.conges.chargerConges(CARTE),
      salaire: await p.salaire.chargerSalaire(CARTE),
      corrections: await p.corrections.chargerOverrides(CARTE),
      positions: await p.places.chargerPlacesGnss(CARTE),
      frais: await p.extras.chargerRegistreFrais(CARTE),
    }
  }
}

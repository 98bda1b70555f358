import type { ActivitesParJour } from '../../shared/activiteCarte'
import { carteDuDossier, dossierCloud } from '../../shared/conducteurs'
import { errorMessage } from '../../shared/errorMessage'
import { creerFilesAttente } from '../../shared/filesAttente'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { postJson } from '../server/fetchService'
import { chargerConducteurs, estConducteurConnu } from '../store/conducteurs'
import { annoncer } from '../store/evenements'
import {
  lireCorrectionsEchangees,
  lireDossiersEchanges,
  loadLocalExtras,
  saveReceivedExtras,
} from '../store/extras/stockage'
import type { SyncExtras } from '../store/extras/syncExtras'
import { formeStable } from '../store/formeStable'
import { chargerFuseauHoraire } from '../store/parametres'
import { lireAuth, type SyncAuth, type SyncStatus, type SyncUser } from './compte'
import { account } from './encryption/account'
import { decodeKey } from './encryption/cipher'
import { decryptWith, type EncryptionService, encryptionService, SIGN_IN } from './encryption/EncryptionService'
import { calculer } from './exchange/calculer'
import {
  avecHistorique,
  completerHistoriqueLocal,
  type ResultatTelechargement,
  versionHistorique,
} from './exchange/historiqueLocal'
import {
  type CopiesGardees,
  type EtatDossier,
  lireObjet,
  lireRefus,
  type Refus,
  SessionSync,
  SignInRefused,
  type SyncFileInfo,
} from './SessionSync'
import { texte } from './textes'

const DELAI_REINITIALISATION_MS = 20_000

/**
 * The driver's account, and the transfers between this computer and his folders on the server.
 *
 * Transfers of one driver run one after another. Inside them locks are taken in this order: history, driver's data.
 */
export class SyncService {
  private readonly transfers = creerFilesAttente()
  /** What an exchange that sent nothing had before it, by folder: while all is the same, there is nothing to do. */
  private readonly auRepos = new Map<string, string>()
  private readonly copies: CopiesGardees = new Map()

  constructor(private readonly encryption: EncryptionService = encryptionService) {}

  login(email: string, password: string): Promise<SyncAuth> {
    return this.ouvrirCompte('/auth/login', { email, password }, password, ({ error }, status) => {
      if (error === 'INVALID_CREDENTIALS' || (status === 401 && !error)) return texte('errors.invalidCredentials')
      return error || texte('notifications.login_error_msg')
    })
  }

  register(email: string, password: string, firstName?: string, lastName?: string): Promise<SyncAuth> {
    return this.ouvrirCompte('/auth/register', { email, password, firstName, lastName }, password, ({ error }) => {
      if (error === 'EMAIL_ALREADY_EXISTS') return texte('errors.emailAlreadyExists')
      return error || texte('notifications.register_error_msg')
    })
  }

  private async ouvrirCompte(
    chemin: string,
    demande: object,
    password: string,
    expliquer: (refus: Refus, status: number) => string,
  ): Promise<SyncAuth> {
    const reponse = await postJson('api', `/api${chemin}`, demande)
    if (!reponse.ok) throw new Error(expliquer(await lireRefus(reponse), reponse.status))
    // Behind the sign-in page of a wireless network, that page may answer in the service's place.
    const compte = lireAuth(await reponse.json().catch(() => null))
    if (!compte) throw new Error(expliquer({}, reponse.status))
    await this.encryption.unlockAccount(password, compte)
    await this.saveAuth(compte)
    return compte
  }

  async requestPasswordReset(email: string): Promise<void> {
    const demande = { email: email.trim() }
    const reponse = await postJson('api', '/api/auth/forgot-password', demande, {
      timeoutMs: DELAI_REINITIALISATION_MS,
    })
    if (!reponse.ok) throw new Error(reponse.status === 429 ? 'RATE_LIMITED' : 'RESET_REQUEST_FAILED')
  }

  async logout(): Promise<void> {
    await this.encryption.clearKey()
    await hostBridge.credentials.remove(SIGN_IN)
  }

  async getAuth(): Promise<SyncAuth | null> {
    const stocke = await hostBridge.credentials.get(SIGN_IN)
    try {
      return lireAuth(JSON.parse(stocke ?? 'null'))
    } catch {
      return null
    }
  }

  saveAuth(compte: SyncAuth): Promise<void> {
    return hostBridge.credentials.set(SIGN_IN, JSON.stringify(compte))
  }

  /**
   * Without an answer of the server the driver stays signed in, but nothing is transferred. `surConnu` hears before that
   * answer whose account it is, and how the server last described it: it may take its time.
   */
  async getCurrentUser(surConnu?: (compte: SyncAuth) => void): Promise<SyncUser | null> {
    const compte = await this.getAuth()
    if (!compte) return null
    await this.encryption.loadKey()
    surConnu?.(compte)
    const infos = await this.sansEchec(this.fetchUserInfo(compte))
    if (infos) return { ...compte, ...infos }
    return { ...compte, dataTransferEnabled: false, hasMobileApp: false, isAdmin: false, isUnanswered: true }
  }

  private async fetchUserInfo(compte: SyncAuth) {
    const reponse = await this.ouvrirSession(compte)
      .demander('/users/me')
      .catch(async (erreur) => {
        if (erreur instanceof SignInRefused) await this.noter(compte, { isRefused: true })
        throw erreur
      })
    const infos = await lireObjet(reponse)
    const dataTransferEnabled = infos.dataTransferEnabled === true
    await this.noter(compte, { dataTransferEnabled, isRefused: false })
    return {
      dataTransferEnabled,
      isRefused: false,
      hasMobileApp: infos.hasMobileApp === true,
      isAdmin: Array.isArray(infos.roles) && infos.roles.includes('Admin'),
    }
  }

  /** Keeps the server's answer: without a network the driver sees the last one. */
  private async noter(compte: SyncAuth, vu: { dataTransferEnabled?: boolean; isRefused: boolean }): Promise<void> {
    const connu = await this.getAuth()
    // He has signed in anew or signed out meanwhile.
    if (connu?.token !== compte.token) return
    const { dataTransferEnabled = connu.dataTransferEnabled, isRefused } = vu
    const aChange = isRefused !== Boolean(connu.isRefused)
    if (aChange || dataTransferEnabled !== connu.dataTransferEnabled) {
      await this.saveAuth({ ...connu, dataTransferEnabled, isRefused })
    }
    if (aChange) annoncer('velmora:sign-in-judged', { isRefused })
  }

  /** Raises when nothing can be transferred, and says why: a server that is out of reach is no switch that is off. */
  async exigerTransfert(): Promise<void> {
    const { compte } = await this.commencer()
    const { dataTransferEnabled } = await this.fetchUserInfo(compte)
    if (!dataTransferEnabled) throw new Error(texte('dashboard.enableBeforeTransfer'))
  }

  async getSyncStatus(): Promise<SyncStatus | null> {
    const compte = await this.getAuth()
    return compte && this.sansEchec(this.ouvrirSession(compte).demander('/users/sync-status').then(lireObjet))
  }

  private sansEchec<T>(lecture: Promise<T>): Promise<T | null> {
    return lecture.catch((erreur) => {
      console.warn('[syncService]', errorMessage(erreur))
      return null
    })
  }

  async toggleDataTransfer(actif: boolean): Promise<void> {
    const session = await this.commencer()
    const headers = { 'Content-Type': 'application/json' }
    const body = JSON.stringify(actif)
    const reponse = await session.demander('/users/toggle-transfer', { method: 'POST', headers, body })
    if (!reponse.ok) throw new Error((await lireRefus(reponse)).error || texte('notifications.sync_error_msg'))
    await session.verifier()
    await this.saveAuth({ ...session.compte, dataTransferEnabled: actif })
  }

  async getFileInfo(dossier: string): Promise<SyncFileInfo | null> {
    return (await (await this.commencer()).lireEtat(dossier)).info
  }

  /**
   * Takes a typed recovery key for the account. False, and nothing changed, when it is none, or when it opens none of
   * the account's copies: it would replace the only good one. Without a copy at hand the first that comes down decides.
   */
  async importKey(saisie: string): Promise<boolean> {
    const compte = await this.getAuth()
    if (!compte) return false
    const session = this.ouvrirSession(compte)
    const essai = await this.essayerCle(saisie, session)
    if (essai === 'refusee') return false
    await session.verifier()
    return this.encryption.importKey(saisie, essai === 'sans_copie')
  }

  private async essayerCle(saisie: string, session: SessionSync): Promise<'ouvre' | 'refusee' | 'sans_copie'> {
    let essai: 'refusee' | 'sans_copie' = 'sans_copie'
    try {
      // A slip of the hand shows before years of history come down.
      decodeKey(saisie)
      for (const { NumeroCarteConduite, Nom } of await chargerConducteurs()) {
        const dossier = dossierCloud(NumeroCarteConduite, Nom)
        const { info } = await session.lireEtat(dossier)
        const copie = info && (await session.telecharger(dossier, info))
        if (copie && (await decryptWith(saisie, copie))) return 'ouvre'
        if (copie) essai = 'refusee'
      }
    } catch (erreur) {
      console.warn('[syncService] Clé non vérifiée:', erreur)
    }
    return essai
  }

  /** The last day with an activity in the account's copy; nothing is stored. */
  inspectActivities(dossier: string): Promise<string | null> {
    return this.serial(dossier, async (session) => {
      const { octets: copie } = await session.recevoir(dossier, (await session.lireEtat(dossier)).info)
      return (await calculer('lireExtras', copie, carteDuDossier(dossier))).dernierJour
    })
  }

  /** Brings down what only the account knows: side data first, then days. */
  downloadBundle(dossier: string): Promise<ResultatTelechargement> {
    const carte = carteDuDossier(dossier)
    return this.serial(dossier, async (session) => {
      const { octets: copie } = await session.recevoir(dossier, (await session.lireEtat(dossier)).info)
      const { extras, dernierJour } = await calculer('lireExtras', copie, carte)
      await session.verifier()
      await saveReceivedExtras(extras, { userId: identifiant(session), dossier })
      if (!dernierJour) throw new Error(texte('errors.downloadEmpty'))
      return completerHistoriqueLocal(carte, copie, () => session.verifier())
    })
  }

  /** After a reading: the driver's whole history goes up, joined with the days that only the account knows. */
  uploadFile(dossier: string, dateGeneration: string, activites: ActivitesParJour): Promise<void> {
    const carte = carteDuDossier(dossier)
    return this.serial(dossier, async (session) => {
      const revision = Date.parse(dateGeneration)
      if (Number.isNaN(revision)) throw new Error(texte('errors.invalidDate'))
      const etat = await session.lireEtat(dossier)
      await this.echangerAnciensNoms(session, dossier, etat)
      const locaux = await loadLocalExtras(carte)
      const copie = etat.info && (await session.recevoir(dossier)).octets
      const preparation = await this.preparer(session, dossier, copie, locaux)
      const { extras, paquet } = await calculer('preparerLecture', preparation, activites, revision)
      await session.envoyer(dossier, etat.generationDateUtc, paquet!)
      await this.enregistrer(session, dossier, extras, locaux)
      if (copie !== null) await completerHistoriqueLocal(carte, copie, () => session.verifier())
    })
  }

  /**
   * Exchanges the driver's side data, and sends the days that the account lacks; where asked, also in the folders of his
   * earlier surnames. Answers whether days came in.
   */
  async syncExtrasForDriver(carte: NumeroCarte, nom: string, avecAnciensNoms = false): Promise<boolean> {
    const dossier = dossierCloud(carte, nom)
    return this.enFile(dossier, async () => {
      const compte = await this.getAuth()
      // An account that cannot be asked is a failure here: the driver must not be told that all went up.
      if (!compte || !(await this.fetchUserInfo(compte)).dataTransferEnabled) return false
      const session = this.ouvrirSession(compte)
      const etat = await session.lireEtat(dossier)
      await this.echangerAnciensNoms(session, dossier, etat, avecAnciensNoms)
      return this.echanger(session, dossier, etat)
    })
  }

  /**
   * A computer that has not read the driver's new card still uses the folder of his earlier surname.
   *
   * Whenever anything changed it takes its turn first: a correction deleted from one folder alone would come back from
   * the other, again and again. It is also where a key that may be wrong meets a copy before the first exchange under a
   * new name. Where that could not be tried, no first copy goes up, or his other computers could not read it.
   */
  private async echangerAnciensNoms(
    session: SessionSync,
    dossier: string,
    { info }: EtatDossier,
    surDemande = false,
  ): Promise<void> {
    const carte = carteDuDossier(dossier)
    const connus = await lireDossiersEchanges(carte, identifiant(session))
    const anciens = connus.filter((connu) => connu !== dossier)
    if (anciens.length === 0) return
    const decrire = async () => this.decrire(session, info, await loadLocalExtras(carte))
    if (!surDemande && this.auRepos.get(dossier) === (await decrire())) return
    for (const ancien of anciens) {
      try {
        const etat = await session.lireEtat(ancien)
        if (etat.info) await this.echanger(session, ancien, etat)
      } catch (erreur) {
        if (!info && (await this.encryption.isKeyUntried())) throw erreur
        console.warn('[syncService]', ancien, errorMessage(erreur))
      }
    }
  }

  private async echanger(
    session: SessionSync,
    dossier: string,
    { info, generationDateUtc }: EtatDossier,
  ): Promise<boolean> {
    const carte = carteDuDossier(dossier)
    const locaux = await loadLocalExtras(carte)
    if (!(await estConducteurConnu(carte))) return false

    const etat = await this.decrire(session, info, locaux)
    if (this.auRepos.get(dossier) === etat) return false
    this.auRepos.delete(dossier)

    const gardee = this.copies.get(dossier)
    const copie = info && (await session.recevoir(dossier, info))
    const preparation = await this.preparer(session, dossier, copie ? copie.octets : null, locaux)
    const { extras, paquet, estVide, notesDuCompte } = await avecHistorique(carte, (historique) =>
      calculer('preparerEchange', preparation, historique, copie?.ancienneCle === true),
    )
    const revisions = dater(extras.notes, locaux.notes, notesDuCompte, extras.notes)
    console.log('[syncService] Diagnostic notes', dossier, revisions)
    if (estVide) {
      const { lignes, baremes, salaires } = extras.frais ?? {}
      if (!Object.keys({ ...lignes, ...baremes, ...salaires }).length) return false
      throw new Error(texte('errors.expensesNeedActivity'))
    }
    if (paquet && gardee && gardee === this.copies.get(dossier)) {
      // Two changes may bear the same date: what goes up builds on what comes down now, not on a copy kept here.
      this.copies.delete(dossier)
      return this.echanger(session, dossier, { info, generationDateUtc })
    }
    if (paquet) await session.envoyer(dossier, generationDateUtc, paquet)
    if (await this.enregistrer(session, dossier, extras, locaux)) {
      console.log('[syncService] Notes enregistrées localement', dossier, dater(extras.notes, extras.notes))
    }
    // Whatever is newer: a card read before the first sign-in knows a month, the account years.
    const recu = copie && (await completerHistoriqueLocal(carte, copie.octets, () => session.verifier()))
    if (!paquet) this.auRepos.set(dossier, etat)
    return recu?.misAJour === true
  }

  /** All on which an exchange builds: with the same once more there is nothing to do. */
  private async decrire(session: SessionSync, info: EtatDossier['info'], locaux: SyncExtras): Promise<string> {
    // The server's text, read before the download: after an own upload another computer's change may hide behind it.
    // The key too: under a new one the copy goes up again, or the driver's other computers could not read it.
    const cle = await this.encryption.getExportableKey()
    const versions = [identifiant(session), cle, info?.lastModifiedUtc, await versionHistorique(locaux.cardNumber)]
    return [...versions, formeStable({ ...locaux, activitiesUpdatedAt: 0 })].join('\n')
  }

  private async preparer(session: SessionSync, dossier: string, copie: Uint8Array | null, extras: SyncExtras) {
    const carte = extras.cardNumber
    const echangees = await lireCorrectionsEchangees(carte, { userId: identifiant(session), dossier })
    return { carte, fuseau: await chargerFuseauHoraire(carte), copie, extras, echangees }
  }

  /** Keeps the side data that the account holds now; answers whether they tell this computer anything new. */
  private async enregistrer(session: SessionSync, dossier: string, extras: SyncExtras, locaux: SyncExtras) {
    await session.verifier()
    await saveReceivedExtras(extras, { userId: identifiant(session), dossier }, locaux)
    const { activitiesUpdatedAt } = extras
    return formeStable({ ...locaux, activitiesUpdatedAt }) !== formeStable(extras)
  }

  /** Runs a transfer once the driver's earlier ones have ended, whatever became of them. */
  private serial<T>(dossier: string, action: (session: SessionSync) => Promise<T>): Promise<T> {
    return this.enFile(dossier, async () => action(await this.commencer()))
  }

  private readonly enFile = <T>(dossier: string, action: () => Promise<T>) =>
    this.transfers(carteDuDossier(dossier), action)

  private async commencer(): Promise<SessionSync> {
    const compte = await this.getAuth()
    if (!compte) throw new Error(texte('errors.signInRequired'))
    return this.ouvrirSession(compte)
  }

  private ouvrirSession(compte: SyncAuth): SessionSync {
    return new SessionSync(compte, () => this.getAuth(), this.encryption, this.copies)
  }
}

export const syncService = new SyncService()

/** For the log, which shows why a note changed: each day with the time of its note in each of the records. */
const dater = (jours: SyncExtras['notes'], ...records: SyncExtras['notes'][]) =>
  Object.keys(jours).map((jour) => [jour, ...records.map((notes) => notes[jour]?.updatedAt)].join(' '))

const identifiant = ({ compte }: SessionSync): string => account(compte)?.userId ?? compte.email

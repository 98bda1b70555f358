import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { derniereLecture } from '../../shared/conducteurs'
import { CARTE } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { REPAS } from '../../test/frais'
import { creerHasard } from '../../test/hasard'
import { CONDUCTEUR, DOSSIER_CLOUD, Ordinateur, type ProgrammeCharge } from '../../test/ordinateur'
import type { CompteFactice, DossierFactice } from '../../test/service/comptes'
import { demarrerService, type ServiceVelmora } from '../../test/service/ServiceVelmora'
import { jusqua, mars, relire, remplacerConducteur, vivre } from '../../test/vie'
import { separerChemin } from '../store/chemins'
import { revisionsFraisActives } from '../store/expenses/registre'

// Several computers start their programs here: on a busy machine that takes its time.
vi.setConfig({ testTimeout: 120_000 })

const EMAIL = 'paul.durand@example.org'
const PASSE = 'Velmora-2026!'
const HEURE = 3600_000

let service: ServiceVelmora
let compte: CompteFactice
/** What the pages are told. */
let annonces: ReturnType<typeof noterEvenements>
beforeEach(async () => {
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockImplementation(() => {})
  annonces = noterEvenements()
  onTestFinished(() => void vi.useRealTimers())
  service = await demarrerService()
  compte = service.comptes.ajouter({ email: EMAIL, password: PASSE, dataTransferEnabled: true })
})

const installer = async (nom: string, avanceMs = 0) => Ordinateur.installer(nom, service, avanceMs)
const connecter = async (ordinateur: Ordinateur, email = EMAIL) =>
  (await ordinateur.utiliser()).syncService.login(email, PASSE)
const compter = (debut: string) => service.requetes.filter(({ demande }) => demande.startsWith(debut)).length
const envois = () => compter('POST /api/sync/upload')
const telechargements = () => compter('GET /api/sync/download')
const SANS_ECHEC = [expect.not.objectContaining({ error: expect.anything() })]
const vieMontree = async (ordinateur: Ordinateur) => relire((await ordinateur.montrer()).activites)

it.each([
  { cas: 'signs in, then reads the card', ordre: ['connecter', 'lire'] },
  { cas: 'reads the card, then signs in', ordre: ['lire', 'connecter'] },
])('finds all his days again on a new computer when he $cas', async ({ ordre }) => {
  const vie = vivre(60)
  const ancien = await installer('ancien', 5 * HEURE)
  await connecter(ancien)
  await ancien.lireCarte(vie, 1, mars(30, 12))
  await ancien.lireCarte(vie, 20, mars(60, 7))

  const nouveau = await installer('nouveau', -HEURE)
  for (const etape of ordre) {
    if (etape === 'connecter') await connecter(nouveau)
    else await nouveau.lireCarte(vie, 33, mars(61, 7))
  }
  const jour = '2024-04-30'
  const lignes = [{ card: CARTE, name: 'Paul Durand', cloudDay: jour, localDay: jour }]
  expect(await nouveau.synchroniser()).toEqual(lignes)
  const avant = envois()
  expect(await nouveau.synchroniser()).toEqual(lignes)
  expect(envois()).toBe(avant)
  expect(await vieMontree(nouveau)).toEqual(jusqua(vie, mars(61, 7)))
})

it('brings all his days by itself to a computer whose card he read before he signed in, and tells him', async () => {
  const vie = vivre(20)
  const [premier, second] = [await installer('premier'), await installer('second')]
  await connecter(premier)
  await premier.lireCarte(vie, 1, mars(20, 7))
  await second.lireCarte(vie, 15, mars(20, 7))
  await connecter(second)
  const notifier = vi.fn(class {})
  vi.stubGlobal('Notification', Object.assign(notifier, { permission: 'granted' }))
  for (let minute = 0; minute < 2; minute++) await (await second.utiliser()).echangerExtras()
  expect(await vieMontree(second)).toEqual(jusqua(vie, mars(20, 7)))
  expect(notifier).toHaveBeenCalledOnce()
})

it('asks for no card that was read on another computer, or is never read on this one', async () => {
  const [cabine, bureau, maison] = [await installer('cabine'), await installer('bureau'), await installer('maison')]
  for (const [ordinateur, lecture, DateDerniereLecture] of [
    [cabine, mars(2, 7), '2024-03-02T07:00:00Z'],
    [bureau, mars(2, 7), undefined],
    [maison, mars(13, 7), '2024-03-13T07:00:00Z'],
  ] as const) {
    await connecter(ordinateur)
    ordinateur.conducteur = { ...CONDUCTEUR, ...(DateDerniereLecture && { DateDerniereLecture }) }
    await ordinateur.lireCarte(vivre(14), 1, lecture)
  }
  for (const [ordinateur, date] of [
    [cabine, '2024-03-13'],
    [bureau, ''],
  ] as const) {
    await ordinateur.synchroniser()
    const fiches = await (await ordinateur.utiliser()).conducteurs.chargerConducteurs()
    expect(fiches.map(derniereLecture)).toEqual([date])
  }
})

it('sends the days that the account lacks, also those before its last one, and then rests', async () => {
  const vie = vivre(14)
  const [premier, second] = [await installer('premier'), await installer('second')]
  await second.lireCarte(vie, 1, mars(13, 7))
  await connecter(premier)
  await premier.lireCarte(vie, 4, mars(11, 7))
  await connecter(second)
  const { syncService } = await second.utiliser()
  const recu = await syncService.syncExtrasForDriver(CARTE, 'Durand')
  expect([recu, envois()]).toEqual([false, 2])
  annonces.length = 0
  expect((await premier.synchroniser())[0]).toMatchObject({ localDay: '2024-03-13', cloudDay: '2024-03-13' })
  expect(annonces).toContainEqual({ nom: 'velmora:data-refreshed', detail: { numeroCarte: CARTE } })
  expect(await vieMontree(premier)).toEqual(jusqua(vie, mars(13, 7)))

  await second.utiliser()
  await syncService.syncExtrasForDriver(CARTE, 'Durand')
  const avant = service.requetes.length
  await syncService.syncExtrasForDriver(CARTE, 'Durand')
  const demandes = service.requetes.slice(avant).map(({ demande }) => demande)
  expect(demandes).toEqual(['GET /api/users/me', `GET /api/sync/info/${DOSSIER_CLOUD}`])
})

it('downloads years of history once for each change, on each computer', async () => {
  const ordinateurs = [await installer('premier'), await installer('second')]
  for (const ordinateur of ordinateurs) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vivre(14), 1, mars(14, 7))
  }
  for (const ordinateur of [...ordinateurs, ...ordinateurs]) await ordinateur.synchroniser()
  await (await ordinateurs[0]!.utiliser()).notes.sauvegarderNote(CARTE, '2024-03-05', 'Quai 4')
  for (const ordinateur of ordinateurs) {
    const avant = telechargements()
    const { echangerExtras } = await ordinateur.utiliser()
    for (let minute = 0; minute < 3; minute++) await echangerExtras()
    expect(await ordinateur.synchroniser()).toEqual(SANS_ECHEC)
    expect(telechargements()).toBe(avant + 1)
  }
  expect((await ordinateurs[1]!.montrer()).notes).toEqual({ '2024-03-05': 'Quai 4' })
})

it('keeps the change of another computer that the server gave the same date and size', async () => {
  const [premier, second] = [await installer('premier'), await installer('second')]
  for (const ordinateur of [premier, second]) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vivre(14), 1, mars(14, 7))
  }
  const noter = async (ordinateur: Ordinateur, jour: string, texte: string) =>
    (await ordinateur.utiliser()).notes.sauvegarderNote(CARTE, jour, texte)
  await noter(premier, '2024-03-05', 'Quai 4')
  for (const ordinateur of [premier, second, premier]) await ordinateur.synchroniser()
  const { lastModifiedUtc } = compte.dossiers.get(DOSSIER_CLOUD)!
  await noter(second, '2024-03-05', 'Quai 7')
  await second.synchroniser()
  compte.dossiers.get(DOSSIER_CLOUD)!.lastModifiedUtc = lastModifiedUtc
  await noter(premier, '2024-03-06', 'Panne')
  await premier.synchroniser()
  expect((await premier.montrer()).notes).toEqual({ '2024-03-05': 'Quai 7', '2024-03-06': 'Panne' })
})

it('keeps what only this computer knows when its folder could not be listed for a moment', async () => {
  const vie = vivre(20)
  const [premier, second] = [await installer('premier'), await installer('second')]
  await second.lireCarte(vie, 1, mars(19, 7))
  await connecter(premier)
  await premier.lireCarte(vie, 4, mars(11, 7))
  await connecter(second)
  const { syncService } = await second.utiliser()
  const panne = vi.spyOn(hostBridge, 'readDirectory').mockResolvedValue([])
  await syncService.downloadBundle(DOSSIER_CLOUD)
  panne.mockRestore()
  expect(await vieMontree(second)).toEqual(jusqua(vie, mars(19, 7)))
})

it.each([
  { cas: 'is gone', remplacer: (historique: string) => hostBridge.deleteFile(historique) },
  { cas: 'is that of another driver', remplacer: remplacerConducteur },
  {
    cas: 'names his former card, without any backup',
    remplacer: async (historique: string, copie: string) => {
      const texte = JSON.stringify(await hostBridge.readJsonFile(historique))
      await hostBridge.writeJsonFile(historique, JSON.parse(texte.replaceAll(CARTE, 'ANCIENNE')))
      await hostBridge.deletePath(separerChemin(copie).dossier)
    },
  },
  {
    cas: 'is an older version',
    remplacer: (historique: string, copie: string) => hostBridge.copyFile(copie, historique),
  },
])('joins what the account knows with the days of a driver whose history $cas', async ({ remplacer }) => {
  const vie = vivre(30)
  const [premier, second] = [await installer('premier'), await installer('second')]
  await premier.lireCarte(vie, 1, mars(10, 7))
  await premier.lireCarte(vie, 8, mars(20, 7))
  await connecter(second)
  await second.lireCarte(vie, 18, mars(25, 7))

  await premier.utiliser()
  const dossier = `${premier.bridge.dossier}/exports/${CARTE}`
  const [historique] = await hostBridge.listFiles(dossier, 'activites_traitees_*.json')
  const [copie] = (await hostBridge.listFiles(`${dossier}/backups`, '*')).sort()
  await remplacer(`${dossier}/${historique}`, `${dossier}/backups/${copie}`)
  await connecter(premier)
  await premier.synchroniser()
  expect(await vieMontree(premier)).toEqual(jusqua(vie, mars(25, 7)))
})

it('joins the corrections of a driver who was deleted and read again with those of his account', async () => {
  const vie = vivre(14)
  const [premier, second] = [await installer('premier'), await installer('second')]
  const corriger = async (ordinateur: Ordinateur, minute: number) =>
    (await ordinateur.utiliser()).corrections.sauvegarderOverride(CARTE, '2024-03-05', minute, 'Travail')
  await connecter(premier)
  await premier.lireCarte(vie, 1, mars(14, 7))
  for (let minute = 0; minute < 40; minute++) await corriger(premier, minute)
  await premier.synchroniser()
  await (await premier.utiliser()).conducteurs.supprimerConducteur(CARTE)
  await (await premier.utiliser()).syncService.logout()
  await premier.lireCarte(vie, 1, mars(14, 7))
  await corriger(premier, 1000)
  await connecter(premier)
  await connecter(second)
  await second.lireCarte(vie, 1, mars(14, 7))
  for (const ordinateur of [premier, second]) {
    await ordinateur.synchroniser()
    expect((await ordinateur.montrer()).corrections).toHaveLength(41)
  }
})

it.each([
  {
    cas: 'an older copy comes back',
    perdre: (ancienne: DossierFactice) => compte.dossiers.set(DOSSIER_CLOUD, ancienne),
  },
  // The computer that was off is the first to send its own again.
  { cas: 'the folder was emptied', perdre: () => compte.dossiers.clear(), eteint: true },
  { cas: 'a new card bears another surname', nom: 'Martin' },
])('keeps all corrections on both computers when $cas', async ({ perdre, nom, eteint }) => {
  const [premier, second] = [await installer('premier'), await installer('second')]
  const corriger = async (minute: number) =>
    (await premier.utiliser()).corrections.sauvegarderOverride(CARTE, '2024-03-05', minute, 'Travail')
  for (const ordinateur of [premier, second]) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vivre(14), 1, mars(14, 7))
  }
  await corriger(1)
  for (const ordinateur of [premier, second]) await ordinateur.synchroniser()
  const ancienne = compte.dossiers.get(DOSSIER_CLOUD)!
  for (const minute of [2, 3]) await corriger(minute)
  for (const ordinateur of eteint ? [premier] : [premier, second]) await ordinateur.synchroniser()
  perdre?.(ancienne)
  if (nom) {
    // The folder of that name was used before: by another computer, which knew a single correction.
    compte.dossiers.set(`${CARTE}_${nom.toUpperCase()}`, ancienne)
    for (const ordinateur of [premier, second]) {
      await (await ordinateur.utiliser()).conducteurs.sauvegarderConducteur({ ...CONDUCTEUR, Nom: nom })
    }
  }
  for (const ordinateur of [second, premier, second]) {
    expect(await ordinateur.synchroniser()).toEqual(SANS_ECHEC)
  }
  for (const ordinateur of [premier, second]) {
    const { corrections } = await ordinateur.montrer()
    expect(corrections.map(({ minutesDepuisMinuit }) => minutesDepuisMinuit).sort()).toEqual([1, 2, 3])
  }
})

const CLE_INCONNUE = Buffer.alloc(32, 7).toString('base64')

it('reads with a former key, sends again with the new one, and takes no key that opens nothing', async () => {
  const vie = vivre(14)
  const [ancien, nouveau] = [await installer('ancien'), await installer('nouveau')]
  await connecter(ancien)
  await ancien.lireCarte(vie, 1, mars(10, 7))
  const ancienne = compte.dossiers.get(DOSSIER_CLOUD)!
  compte.dossiers.clear()
  compte.password = 'Autre-2026!'
  const { syncService, encryptionService } = await nouveau.utiliser()
  await syncService.login(EMAIL, 'Autre-2026!')
  await nouveau.lireCarte(vie, 1, mars(10, 7))
  const cle = (await encryptionService.getExportableKey())!
  expect(await syncService.importKey(CLE_INCONNUE)).toBe(false)
  expect(await encryptionService.getExportableKey()).toBe(cle)

  const [refusee] = await ancien.synchroniser()
  expect(refusee?.error).toContain('Aucune clé de cet ordinateur n’ouvre vos données en ligne.')
  expect(await (await ancien.utiliser()).syncService.importKey(cle)).toBe(true)
  expect(await ancien.synchroniser()).toEqual(SANS_ECHEC)
  compte.dossiers.set(DOSSIER_CLOUD, ancienne)
  for (const ordinateur of [ancien, nouveau]) expect(await ordinateur.synchroniser()).toEqual(SANS_ECHEC)
})

it('downloads a copy that none of its keys opens once, not every minute, and opens it with the right key', async () => {
  const [ancien, nouveau] = [await installer('ancien'), await installer('nouveau')]
  const vie = vivre(14)
  await connecter(ancien)
  await ancien.lireCarte(vie, 1, mars(10, 7))
  const cle = await (await ancien.utiliser()).encryptionService.getExportableKey()
  compte.password = 'Autre-2026!'
  await nouveau.lireCarte(vie, 8, mars(10, 7))
  const { syncService, echangerExtras } = await nouveau.utiliser()
  await syncService.login(EMAIL, 'Autre-2026!')
  for (let minute = 0; minute < 3; minute++) expect(await echangerExtras()).toBe(true)
  expect(telechargements()).toBe(1)
  // A server out of order says nothing about the key.
  service.humeurs[`GET /api/sync/info/${DOSSIER_CLOUD}`] = { statut: 500 }
  expect(await echangerExtras()).toBeUndefined()
  delete service.humeurs[`GET /api/sync/info/${DOSSIER_CLOUD}`]
  await syncService.importKey(cle!)
  expect(await echangerExtras()).toBe(false)
  expect(await vieMontree(nouveau)).toEqual(jusqua(vie, mars(10, 7)))
})

it('gives up a wrong key that was typed without a connection, before anything is sent with it', async () => {
  const [premier, second] = [await installer('premier'), await installer('second')]
  for (const ordinateur of [premier, second]) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vivre(14), 1, mars(10, 7))
  }
  const { syncService, encryptionService } = await premier.utiliser()
  const cle = await encryptionService.getExportableKey()
  service.humeur = { coupure: 'avant' }
  expect(await syncService.importKey(CLE_INCONNUE)).toBe(true)
  service.humeur = {}
  premier.eteindre()
  const avant = envois()
  expect(await premier.synchroniser()).toMatchObject([{ error: "La clé fournie n'est pas valide." }])
  expect(envois()).toBe(avant)
  expect(await (await premier.utiliser()).encryptionService.getExportableKey()).toBe(cle)
  for (const ordinateur of [premier, second]) expect(await ordinateur.synchroniser()).toEqual(SANS_ECHEC)

  // The right one, typed in the same way, stays.
  service.humeur = { coupure: 'avant' }
  expect(await (await second.utiliser()).syncService.importKey(cle!)).toBe(true)
  service.humeur = {}
  expect(await second.synchroniser()).toEqual(SANS_ECHEC)
})

it.each([
  { cas: 'the network holds', pannes: [] },
  { cas: 'the line breaks first', pannes: [`GET /api/sync/download/${DOSSIER_CLOUD}`] },
])('keeps his computers together when one has read a card with his new surname, and $cas', async ({ pannes }) => {
  const vie = vivre(14)
  const [premier, second] = [await installer('premier'), await installer('second')]
  for (const ordinateur of [premier, second]) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vie, 1, mars(10, 7))
  }
  // Without a connection he also types the key of somebody else.
  service.humeur = { coupure: 'avant' }
  expect(await (await premier.utiliser()).syncService.importKey(CLE_INCONNUE)).toBe(true)
  service.humeur = {}
  premier.conducteur = { ...CONDUCTEUR, Nom: 'Martin' }
  for (const panne of pannes) service.humeurs[panne] = { coupure: 'avant' }
  // What does not leave after the reading leaves later.
  await premier.lireCarte(vie, 4, mars(14, 7)).catch(() => {})
  await premier.synchroniser()
  for (const panne of pannes) delete service.humeurs[panne]
  await premier.synchroniser()
  await (await premier.utiliser()).corrections.sauvegarderOverride(CARTE, '2024-03-05', 480, 'Travail')
  await (await second.utiliser()).notes.sauvegarderNote(CARTE, '2024-03-05', 'Quai 4')
  await second.synchroniser()
  await (await premier.utiliser()).echangerExtras()
  await second.synchroniser()
  for (const ordinateur of [premier, second]) {
    const { activites, notes, corrections } = await ordinateur.montrer()
    expect([notes, corrections.length]).toEqual([{ '2024-03-05': 'Quai 4' }, 1])
    expect(relire(activites)).toEqual(jusqua(vie, mars(14, 7)))
  }
  // What he takes back on the first must not return with the second's reading.
  await (await premier.utiliser()).corrections.supprimerOverride(CARTE, '2024-03-05', 480)
  await premier.synchroniser()
  second.conducteur = premier.conducteur
  await second.lireCarte(vie, 4, mars(14, 7))
  await synchroniserTous([premier, second])
  for (const ordinateur of [premier, second]) expect((await ordinateur.montrer()).corrections).toEqual([])
  const { syncService } = await second.utiliser()
  const dossiers = [`${CARTE}_MARTIN`, DOSSIER_CLOUD]
  for (const dossier of dossiers) expect(await syncService.inspectActivities(dossier)).toBe('2024-03-14')
  await syncService.syncExtrasForDriver(CARTE, 'Martin', true)
  for (const [avecAnciensNoms, vus] of [
    [true, dossiers],
    [false, dossiers.slice(0, 1)],
  ] as const) {
    const avant = service.requetes.length
    await syncService.syncExtrasForDriver(CARTE, 'Martin', avecAnciensNoms)
    const demandes = service.requetes.slice(avant).map(({ demande }) => demande)
    expect(demandes).toEqual(['GET /api/users/me', ...vus.map((dossier) => `GET /api/sync/info/${dossier}`)])
  }
})

it('never brings back a correction that he took back on another computer, also after a new surname', async () => {
  const [maison, camion] = [await installer('maison'), await installer('camion')]
  for (const ordinateur of [maison, camion]) await connecter(ordinateur)
  for (const Nom of ['Durand', 'Martin']) {
    for (const ordinateur of [maison, camion]) {
      ordinateur.conducteur = { ...CONDUCTEUR, Nom }
      await ordinateur.lireCarte(vivre(14), 1, mars(10, 7))
    }
  }
  await synchroniserTous([maison, camion])
  /** Short sessions: only the first pass of each looks into the earlier folder by itself. */
  const ouvrir = async (ordinateur: Ordinateur, agir?: (p: ProgrammeCharge) => Promise<unknown>) => {
    ordinateur.eteindre()
    const programme = await ordinateur.utiliser()
    await programme.echangerExtras()
    await agir?.(programme)
    for (let passe = 0; passe < 3; passe++) await programme.echangerExtras()
    return (await ordinateur.montrer()).corrections.length
  }
  await ouvrir(maison, ({ corrections }) => corrections.sauvegarderOverride(CARTE, '2024-03-05', 480, 'Travail'))
  await ouvrir(camion, ({ corrections }) => corrections.supprimerOverride(CARTE, '2024-03-05', 480))
  for (const ordinateur of [maison, camion, maison, camion]) expect(await ouvrir(ordinateur)).toBe(0)
})

it('keeps the newer note of another computer when the disk was full while an older one came in', async () => {
  const [premier, second] = [await installer('premier'), await installer('second')]
  for (const ordinateur of [premier, second]) {
    await connecter(ordinateur)
    await ordinateur.lireCarte(vivre(14), 1, mars(10, 7))
  }
  const noter = async (texte: string) => (await premier.utiliser()).notes.sauvegarderNote(CARTE, '2024-03-05', texte)
  await noter('Quai 4')
  await premier.synchroniser()
  remplirDisque(second, (chemin) => chemin.endsWith('sync_extras.json'))
  expect((await second.synchroniser())[0]?.error).toContain('ENOSPC')
  await noter('Quai 7')
  second.bridge.avantRequete = () => {}
  for (const ordinateur of [second, premier, second]) await ordinateur.synchroniser()
  for (const ordinateur of [premier, second]) {
    expect((await ordinateur.montrer()).notes).toEqual({ '2024-03-05': 'Quai 7' })
  }
})

it.each([
  { cas: 'is out of reach', humeur: { coupure: 'avant' }, message: 'injoignable' },
  { cas: 'knows a newer password', humeur: { statut: 401 }, message: 'Connectez-vous pour synchroniser vos données.' },
  {
    cas: 'hides behind the page of a hotel',
    humeur: { corps: Buffer.from('<html>') },
    message: 'Connexion impossible.',
  },
] as const)('tells a switch that is off from a server that $cas', async ({ humeur, message }) => {
  const ordinateur = await installer('ordinateur')
  await connecter(ordinateur)
  const { syncService } = await ordinateur.utiliser()
  for (const actif of [false, true]) {
    // Somebody uses the switch on his phone.
    compte.dataTransferEnabled = actif
    service.humeur = {}
    expect(await syncService.getCurrentUser()).not.toHaveProperty('isUnanswered')
    if (!actif) await expect(ordinateur.synchroniser()).rejects.toThrow('Activez la synchronisation')
    service.humeur = humeur
    await expect(ordinateur.synchroniser()).rejects.toThrow(message)
    expect(await syncService.getCurrentUser()).toMatchObject({ dataTransferEnabled: false, isUnanswered: true })
    expect(await syncService.getAuth()).toMatchObject({ dataTransferEnabled: actif })
  }
})

it('never gives one account the history of another', async () => {
  const autre = service.comptes.ajouter({ email: 'lea@example.org', password: PASSE, dataTransferEnabled: true })
  const ordinateur = await installer('ordinateur')
  await ordinateur.lireCarte(vivre(14), 1, mars(10, 7))
  await connecter(ordinateur)
  await ordinateur.synchroniser()
  const { syncService, notes } = await ordinateur.utiliser()
  await notes.sauvegarderNote(CARTE, '2024-03-05', 'Panne')
  let changement: Promise<unknown> | undefined
  ordinateur.bridge.avantRequete = async (canal, [demande]) => {
    const { path } = (demande ?? {}) as { path?: string }
    if (canal !== 'service:request' || !path?.includes('/download/') || changement) return
    changement = syncService.login('lea@example.org', PASSE)
    await changement
  }
  await expect(syncService.syncExtrasForDriver(CARTE, 'Durand')).rejects.toThrow('Le compte a changé')
  expect([autre.dossiers.size, envois()]).toEqual([0, 1])
})

it.each([
  { demande: 'login', statut: 401, message: 'Adresse e-mail ou mot de passe incorrect.' },
  { demande: 'login', statut: 403, corps: { error: 'Compte fermé.' }, message: 'Compte fermé.' },
  { demande: 'login', statut: 502, corps: '<html>', message: 'Une erreur est survenue lors de la connexion.' },
  {
    demande: 'register',
    statut: 409,
    corps: { error: 'EMAIL_ALREADY_EXISTS' },
    message: 'Un compte utilise déjà cette adresse e-mail. Connectez-vous pour y accéder.',
  },
  { demande: 'requestPasswordReset', statut: 429, message: 'RATE_LIMITED' },
  { demande: 'requestPasswordReset', statut: 500, message: 'RESET_REQUEST_FAILED' },
] as const)(
  'explains why the server refuses: $demande, $statut, $corps',
  async ({ demande, statut, message, ...refus }) => {
    const { syncService } = await (await installer('ordinateur')).utiliser()
    service.humeur = { statut, corps: 'corps' in refus ? refus.corps : undefined }
    await expect(syncService[demande](EMAIL, PASSE)).rejects.toThrow(message)
    expect(await syncService.getAuth()).toBeNull()
  },
)

/** What the driver enters, by kind: each writes one value under a key, or deletes what stands there. */
const SAISIES = ['note', 'decouche', 'conges', 'salaire', 'correction', 'manuelle', 'frais'] as const

async function saisir(ordinateur: Ordinateur, genre: (typeof SAISIES)[number], jour: string, valeur: number) {
  const p = await ordinateur.utiliser()
  const efface = valeur === 0
  switch (genre) {
    case 'note':
      return p.notes.sauvegarderNote(CARTE, jour, efface ? '' : `Note secrète ${valeur}`)
    case 'decouche':
      return p.decouches.toggleDecouche(CARTE, jour, !efface)
    case 'conges': {
      const periodes = (await p.conges.chargerConges(CARTE)).filter(({ dateDebut }) => dateDebut === jour)
      for (const { id } of periodes) await p.conges.supprimerConges(CARTE, id)
      return efface ? undefined : p.conges.ajouterConges(CARTE, jour, jour, valeur, 'CONGES')
    }
    case 'salaire':
      return p.salaire.sauvegarderSalaire({ ...(await p.salaire.chargerSalaire(CARTE)), tauxHoraire: valeur }, CARTE)
    case 'correction':
      if (efface) return p.corrections.supprimerOverride(CARTE, jour, 480, false)
      return p.corrections.sauvegarderOverride(CARTE, jour, 480, `Travail ${valeur}`)
    case 'manuelle':
      await p.corrections.supprimerOverride(CARTE, jour, 600, true)
      if (!efface) await p.corrections.sauvegarderActiviteManuelle(CARTE, jour, 600, 30, `Travail ${valeur}`)
      return
    case 'frais': {
      const id = `ligne:${jour}`
      const parents = revisionsFraisActives((await p.extras.chargerRegistreFrais(CARTE)).lignes[id])
      await p.extras.enregistrerRevisionFrais(
        CARTE,
        'lignes',
        id,
        parents,
        efface ? null : { ...REPAS, date: jour, quantite: valeur },
      )
    }
  }
}

type Vue = Omit<Awaited<ReturnType<Ordinateur['montrer']>>, 'activites'>

/** What the driver sees under a key: 0 without a value, several where the account still held another. */
function lireSaisies(vu: Vue, genre: (typeof SAISIES)[number], jour: string): number[] {
  const nombre = (texte = '') => Number(/\d+$/.exec(texte)?.[0] ?? 0)
  const correction = (manuelle: boolean) =>
    nombre(vu.corrections.find((c) => c.dateJour === jour && !!c.isManuelle === manuelle)?.nouvelleActivite)
  switch (genre) {
    case 'note':
      return [nombre(vu.notes[jour])]
    case 'decouche':
      return [vu.decouches[jour] ? 1 : 0]
    case 'conges': {
      const periodes = vu.conges.filter(({ dateDebut }) => dateDebut === jour)
      return periodes.length > 0 ? periodes.map(({ heuresParJour }) => heuresParJour) : [0]
    }
    case 'salaire':
      return [vu.salaire.tauxHoraire]
    case 'correction':
      return [correction(false)]
    case 'manuelle':
      return [correction(true)]
    case 'frais': {
      const lignes = vu.frais.lignes[`ligne:${jour}`] ?? {}
      const actives = revisionsFraisActives(lignes)
      return actives.length > 0 ? actives.map((id) => lignes[id]?.valeur?.quantite ?? 0) : [0]
    }
  }
}

/**
 * Breaks the connection at one of the next requests, before or after the server carries it out, ends the program, or fills
 * the disk.
 */
function troubler(ordinateur: Ordinateur, hasard: (min: number, max: number) => number): () => boolean {
  const genre = hasard(0, 5)
  let restantes = hasard(0, genre === 2 ? 60 : 9)
  let survenu = false
  if (genre < 2) {
    service.surRequete = () => {
      const casse = restantes-- === 0
      survenu ||= casse
      service.humeur = casse ? { coupure: genre === 0 ? 'avant' : 'apres' } : {}
    }
  } else if (genre === 2) {
    ordinateur.bridge.avantRequete = () => {
      if (restantes-- > 0) return
      survenu = true
      throw new Error('Programme arrêté')
    }
  } else if (genre === 3) {
    remplirDisque(ordinateur, () => {
      survenu ||= restantes-- <= 0
      return survenu
    })
  }
  return () => {
    service.surRequete = () => {}
    service.humeur = {}
    ordinateur.bridge.avantRequete = () => {}
    if (genre === 2 && survenu) ordinateur.eteindre()
    return survenu
  }
}

/** Nothing can be written any more, from the file on of which `estPlein` says so. */
function remplirDisque(ordinateur: Ordinateur, estPlein: (chemin: string) => boolean): void {
  ordinateur.bridge.avantRequete = (canal, args) => {
    if (/^(write|copy)-/.test(canal) && estPlein(`${args[0]}`)) throw new Error('ENOSPC: no space left on device')
  }
}

const ecrituresHistorique = (ordinateurs: Ordinateur[]) =>
  ordinateurs.flatMap(({ bridge }) =>
    bridge.requetes.filter(({ canal, args }) => canal === 'write-json-file' && `${args[0]}`.includes('_traitees_')),
  ).length

/** Until there is nothing left to send or to write. */
async function synchroniserTous(ordinateurs: Ordinateur[]): Promise<void> {
  let tours = 0
  for (let avant = -1; avant !== envois() + ecrituresHistorique(ordinateurs); tours++) {
    expect(tours).toBeLessThan(6)
    avant = envois() + ecrituresHistorique(ordinateurs)
    for (const ordinateur of ordinateurs) {
      expect((await ordinateur.synchroniser()).filter(({ error }) => error)).toEqual([])
    }
  }
}

it.each(Array.from({ length: 6 }, (_, graine) => ({ graine })))(
  'loses nothing and comes to rest, whatever breaks in between (seed $graine)',
  async ({ graine }) => {
    const hasard = creerHasard(graine)
    const vie = vivre(60)
    const ordinateurs: Ordinateur[] = []
    for (let i = 0; i <= hasard(1, 2); i++) {
      const ordinateur = await installer(`ordinateur ${i}`, hasard(-3, 3) * HEURE)
      ordinateurs.push(ordinateur)
      if (hasard(0, 1)) await connecter(ordinateur)
      await ordinateur.lireCarte(vie, 1, mars(hasard(10, 25), 12))
      await connecter(ordinateur)
    }
    const attendus = new Map<
      string,
      { genre: (typeof SAISIES)[number]; jour: string; valeurs: Map<number, number[]> }
    >()
    const casse = ordinateurs.map(() => false)
    const copies: DossierFactice[] = []
    let derniereLecture = mars(25, 12)
    let aRelire = 20
    for (let etape = 1; etape <= 25; etape++) {
      const i = hasard(0, ordinateurs.length - 1)
      const ordinateur = ordinateurs[i]!
      const action = hasard(0, 12)
      if (action < 6) {
        const genre = SAISIES[hasard(0, SAISIES.length - 1)]!
        // Leaves and expenses keep both of two changes, so each computer has its own days for them.
        const commun = genre === 'salaire' || (hasard(0, 2) === 0 && genre !== 'conges' && genre !== 'frais')
        const jour = `2024-03-${commun ? '05' : 10 + 3 * i + hasard(0, 2)}`
        const valeur = genre === 'decouche' ? hasard(0, 1) : hasard(0, 3) && hasard(1, 24)
        // Nobody deletes what he does not see: it may still be on its way.
        if (valeur === 0 && lireSaisies(await ordinateur.montrer(), genre, jour)[0] === 0) continue
        await saisir(ordinateur, genre, jour, valeur)
        await (await ordinateur.utiliser()).extras.loadLocalExtras(CARTE)
        const cle = genre === 'salaire' ? genre : `${genre} ${jour}`
        const { valeurs } = attendus.get(cle) ?? { valeurs: new Map<number, number[]>() }
        // What a broken transfer may have sent comes back once when it is deleted right after it.
        const estCorrection = genre === 'correction' || genre === 'manuelle'
        const revient = casse[i] && valeur === 0 && estCorrection ? (valeurs.get(i) ?? []) : []
        attendus.set(cle, { genre, jour, valeurs: valeurs.set(i, [valeur, ...revient]) })
        continue
      }
      if (action === 12) {
        await synchroniserTous(ordinateurs)
        copies.push(compte.dossiers.get(DOSSIER_CLOUD)!)
        const avant = await ordinateur.montrer()
        compte.dossiers.set(DOSSIER_CLOUD, copies[hasard(0, copies.length - 1)]!)
        await synchroniserTous(ordinateurs)
        const apres = await ordinateur.montrer()
        for (const { genre, jour, valeurs } of attendus.values()) {
          const [[valeur], [nouvelle]] = [avant, apres].map((vu) => lireSaisies(vu, genre, jour)) as [
            number[],
            number[],
          ]
          // Deleted corrections may come back, and a change by a clock that is behind may be undone; none is lost.
          const estCorrection = genre === 'correction' || genre === 'manuelle'
          if (!estCorrection) expect(nouvelle).toBe(valeur)
          else if (valeur) expect(nouvelle).not.toBe(0)
          if (estCorrection) {
            valeurs.clear()
            valeurs.set(i, [nouvelle!])
          }
        }
        continue
      }
      if (action === 6) {
        if ((await ordinateur.synchroniser()).some(({ error }) => error)) continue
        await (await ordinateur.utiliser()).conducteurs.supprimerConducteur(CARTE)
      }
      const fin = troubler(ordinateur, hasard)
      if (action <= 8) {
        derniereLecture = Math.max(derniereLecture, mars(25 + etape, 12))
        await ordinateur.lireCarte(vie, etape, mars(25 + etape, 12)).catch(() => {
          aRelire = Math.min(aRelire, etape)
        })
      } else {
        await ordinateur.synchroniser().catch(() => {})
      }
      casse[i] = fin()
      copies.push(...compte.dossiers.values())
    }

    // Readings that the program's end or a full disk cut short are done again.
    for (const ordinateur of ordinateurs) await ordinateur.lireCarte(vie, aRelire, derniereLecture)
    await synchroniserTous(ordinateurs)
    const { activites: _siennes, ...premier } = await ordinateurs[0]!.montrer()
    for (const ordinateur of ordinateurs) {
      const { activites, ...vu } = await ordinateur.montrer()
      expect(vu).toEqual(premier)
      expect(relire(activites)).toEqual(jusqua(vie, derniereLecture))
      for (const [cle, { genre, jour, valeurs }] of attendus) {
        const permises = [...valeurs.values()].flat()
        expect(
          lireSaisies(vu, genre, jour).some((valeur) => permises.includes(valeur)),
          cle,
        ).toBe(true)
      }
    }
    const copie = Buffer.from(compte.dossiers.get(DOSSIER_CLOUD)!.octets).toString('latin1')
    for (const secret of ['Durand', 'GH-789-JK', 'Note', 'Conduite']) expect(copie).not.toContain(secret)
  },
)

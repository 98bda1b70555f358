import { writeFile } from 'node:fs/promises'
import { beforeEach, expect, it, vi } from 'vitest'
import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { instant, MINUTE, utcAffiche } from '../../shared/fuseaux'
import { CARTE } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { carte, jusqua, mars, relire, remplacerConducteur, VEHICULES, vivre } from '../../test/vie'
import { type ActiviteParsee, convertirActivitesEnJson } from './conversionActivites'
import { obtenirCheminDossierConducteur } from './fichiers'
import { fusionnerAvecAncienJson, type SignalerPerte } from './fusionHistorique'
import { invaliderCacheActivites } from './historique'
import { chargerActivitesDepuisJson } from './lectureHistorique'
import { nettoyerAnciensJson } from './nettoyageHistorique'
import { oublierParametres, sauvegarderParametres } from './parametres'
import { sauvegarderActivitesParsees, traiterActivites } from './postTraitement'

const JOUR = 24 * 60 * MINUTE

/** A card read, as far as the history is concerned. */
async function lire(activites: ActiviteParsee[], signaler?: SignalerPerte): Promise<void> {
  const records = convertirActivitesEnJson(activites, CARTE, VEHICULES)
  await sauvegarderActivitesParsees(records, CARTE)
  await fusionnerAvecAncienJson(await traiterActivites(records, CARTE), CARTE, signaler)
  await nettoyerAnciensJson(await obtenirCheminDossierConducteur(CARTE))
}

async function vieStockee() {
  invaliderCacheActivites()
  return relire(await chargerActivitesDepuisJson(CARTE, { strict: true }))
}

let bridge: BridgeDeTest
beforeEach(async () => {
  bridge = await installerHostBridge()
  oublierParametres()
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockImplementation(() => {})
})

it.each(['Europe/Paris', 'Atlantic/Azores', 'Asia/Beirut'])(
  'holds every minute of readings that overlap, also where summer time begins: %s',
  async (fuseauHoraire) => {
    await sauvegarderParametres({ fuseauHoraire }, CARTE)
    const vie = vivre(60)
    await lire(carte(vie, 1, mars(30, 7)))
    await lire(carte(vie, 12, mars(40, 21)))
    await lire(carte(vie, 35, mars(60, 7)))
    expect(await vieStockee()).toEqual(jusqua(vie, mars(60, 7)))

    const malAttribuees = (await chargerActivitesDepuisJson(CARTE)).filter((activite) => {
      const heure = (instant(activite, 'UTC') % JOUR) / MINUTE
      return (activite.Vehicule !== null) !== (300 <= heure && heure < 1020)
    })
    expect(malAttribuees).toEqual([])
  },
)

/** A day of rest with an hour of work at 10:00, as the history holds it. */
const journee = (jour: string): ActiviteCarte[] =>
  [0, 600, 660].map((minutes, i) => ({
    Date: jour,
    DateUTC: jour,
    DateTimeUTC: utcAffiche(instant({ DateTimeLocal: `${jour} ${heure(minutes)}:00` }, 'Europe/Paris'), 'Europe/Paris'),
    Activite: i === 1 ? 'Travail' : 'Pause',
    Type: i === 1 ? 2 : 0,
    Conducteur: 'Conducteur principal',
    StatutCarte: 'Carte insérée (Conducteur seul)',
    Heure: heure(minutes),
    MinutesDepuisMinuit: minutes,
    DistanceJournee: 0,
    NumeroCarteConduite: CARTE,
    DureeMinutes: [600, 60, 780][i],
    HeureFin: heure([600, 660, 0][i]!),
    Vehicule: null,
    DateTimeLocal: `${jour} ${heure(minutes)}:00`,
  }))

const heure = (minutes: number) => `${String(minutes / 60).padStart(2, '0')}:00`

const histoire = (premier: number, dernier: number, mois = '2024-05'): ActivitesParJour =>
  Object.fromEntries(
    Array.from({ length: dernier - premier + 1 }, (_, i) => `${mois}-${String(premier + i).padStart(2, '0')}`).map(
      (jour) => [jour, journee(jour)],
    ),
  )

const avril = histoire(1, 30, '2024-04')

const nommer = (historique: ActivitesParJour, carte: string): ActivitesParJour =>
  JSON.parse(JSON.stringify(historique).replaceAll(CARTE, carte))

/** Writes the driver's history files and answers the path of the last one. */
async function ecrire(fichiers: Record<string, unknown>): Promise<string> {
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  for (const [nom, contenu] of Object.entries(fichiers)) await hostBridge.writeJsonFile(`${dossier}/${nom}`, contenu)
  return `${dossier}/${Object.keys(fichiers).at(-1)}`
}

async function lireHistorique(): Promise<unknown> {
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  const noms = await hostBridge.listFiles(dossier, 'activites_traitees_*.json')
  return hostBridge.readJsonFile(`${dossier}/${noms.sort().at(-1)}`)
}

it.each([
  { cas: 'written again under its name', contenu: histoire(1, 22), records: 66, strict: true },
  { cas: 'with a day that is no list', contenu: { ...histoire(1, 2), '2024-05-03': 'x' }, records: 6, strict: false },
  { cas: 'that holds a list', contenu: [], records: 0, strict: false },
])('shows the newest history $cas', async ({ contenu, records, strict }) => {
  const chemin = await ecrire({
    'activites_parsees_20240522_080000.json': {},
    'activites_traitees_20240521_080000.json': histoire(1, 21),
  })
  expect(await chargerActivitesDepuisJson(CARTE)).toHaveLength(63)
  await hostBridge.writeJsonFile(chemin, contenu)
  expect(await chargerActivitesDepuisJson(CARTE)).toHaveLength(records)
  const lecture = chargerActivitesDepuisJson(CARTE, { strict: true })
  if (strict) expect(await lecture).toHaveLength(records)
  else await expect(lecture).rejects.toThrow('Activités illisibles')
})

it.each([
  { cas: 'a length of centuries', champs: { DureeMinutes: 1e9 } },
  { cas: 'a day in another age', champs: { DateTimeLocal: '9999-12-31T08:00:00' } },
  { cas: 'a vehicle that is no text', champs: { Vehicule: { Immatriculation: 5 } } },
])('leaves out what would stop every page: $cas', async ({ champs }) => {
  const historique = histoire(1, 2)
  await ecrire({
    'activites_traitees_20240522_080000.json': {
      ...historique,
      '2024-05-03': [{ ...historique['2024-05-02']![0], ...champs }],
    },
  })
  expect(await chargerActivitesDepuisJson(CARTE)).toHaveLength(6)
})

it('gives back the days that only older files hold', async () => {
  await ecrire({
    'activites_traitees_20240401_080000.json': histoire(1, 30, '2024-04'),
    'activites_traitees_20240521_080000.json': histoire(1, 21),
    'activites_traitees_20240522_080000.json': 'damaged',
  })
  await fusionnerAvecAncienJson(histoire(20, 22), CARTE)
  expect(await lireHistorique()).toEqual({ ...histoire(1, 22), ...histoire(1, 30, '2024-04') })
  expect(console.log).toHaveBeenCalledWith(
    '[fusionnerAvecAncienJson]',
    '49 date(s) réintégrée(s), 0 journée(s) complétée(s)',
  )
})

it.each([
  { cas: 'no day of another driver', recente: CARTE, attendu: histoire(1, 22) },
  {
    cas: 'the days of his former card',
    recente: 'ANCIENNE',
    attendu: { ...nommer(histoire(1, 19), 'ANCIENNE'), ...histoire(20, 22), ...nommer(avril, 'ANCIENNE') },
  },
])('takes $cas from an older file that stayed in the folder', async ({ recente, attendu }) => {
  await ecrire({
    'activites_traitees_20240401_080000.json': nommer(avril, 'ANCIENNE'),
    'activites_traitees_20240521_080000.json': nommer(histoire(1, 21), recente),
  })
  await fusionnerAvecAncienJson(histoire(20, 22), CARTE)
  expect(await lireHistorique()).toEqual(attendu)
})

it('keeps days on which a record of the reading goes on by a damaged length', async () => {
  await ecrire({ 'activites_traitees_20240526_080000.json': histoire(20, 26) })
  const [nuit, travail, soir] = journee('2024-05-21')
  const lecture = { '2024-05-21': [nuit!, travail!, { ...soir!, DureeMinutes: 9e5 }] }
  expect(Object.keys(await fusionnerAvecAncienJson(lecture, CARTE)).sort()).toEqual(Object.keys(histoire(20, 26)))
})

it('keeps the wrong stamps of a day for a repair to put right, until the card tells that day again', async () => {
  const [minuit, ...autres] = journee('2024-05-22')
  const malHorodatee = [{ ...minuit, DateTimeUTC: journee('2024-05-21')[2]?.DateTimeUTC }, ...autres]
  await ecrire({ 'activites_traitees_20240522_080000.json': { ...histoire(20, 21), '2024-05-22': malHorodatee } })
  await fusionnerAvecAncienJson(histoire(18, 21), CARTE)
  expect(await lireHistorique()).toEqual({ ...histoire(18, 21), '2024-05-22': malHorodatee })
  await fusionnerAvecAncienJson(histoire(18, 23), CARTE)
  expect(await lireHistorique()).toEqual(histoire(18, 23))
})

it('writes no history without the years in a file that cannot be read now', async () => {
  const ancien = await ecrire({ 'activites_traitees_20240521_080000.json': histoire(1, 21) })
  bridge.echouer('read-json-file', ancien, 'EBUSY: resource busy or locked')
  await expect(fusionnerAvecAncienJson(histoire(20, 22), CARTE)).rejects.toThrow('EBUSY')
  expect(await lireHistorique()).toEqual(histoire(1, 21))
})

it('waits for the copy of a damaged history that is busy now', async () => {
  const copie = await ecrire({ 'backups/activites_traitees_20240521_080000.json': histoire(1, 21) })
  await ecrire({
    'activites_traitees_20240521_090000.json': [],
    'backups/activites_traitees_20240503_080000.json': histoire(1, 3),
  })
  bridge.echouer('read-json-file', copie, 'EBUSY: resource busy or locked')
  await expect(fusionnerAvecAncienJson(histoire(20, 22), CARTE)).rejects.toThrow('EBUSY')
  await fusionnerAvecAncienJson(histoire(20, 22), CARTE)
  expect(await lireHistorique()).toEqual(histoire(1, 22))
})

it('takes in the days of an older file later when it cannot be read now', async () => {
  const ancien = await ecrire({ 'activites_traitees_20240401_080000.json': histoire(1, 30, '2024-04') })
  await ecrire({ 'activites_traitees_20240521_080000.json': histoire(1, 21) })
  bridge.echouer('read-json-file', ancien, 'EBUSY: resource busy or locked')
  for (const attendu of [histoire(1, 22), { ...histoire(1, 22), ...histoire(1, 30, '2024-04') }]) {
    await fusionnerAvecAncienJson(histoire(20, 22), CARTE)
    await nettoyerAnciensJson(await obtenirCheminDossierConducteur(CARTE))
    expect(await lireHistorique()).toEqual(attendu)
  }
  expect(await hostBridge.listFiles(await obtenirCheminDossierConducteur(CARTE), '*')).toHaveLength(1)
})

it.each([
  { cas: 'is gone', remplacer: (chemin: string) => hostBridge.deleteFile(chemin) },
  { cas: 'is empty', remplacer: (chemin: string) => writeFile(chemin, '{}') },
  {
    cas: 'holds his settings',
    remplacer: (chemin: string) => hostBridge.copyFile(chemin.replace(/[^/]*$/, 'parametres.json'), chemin),
  },
  { cas: 'is that of another driver', remplacer: remplacerConducteur },
  {
    cas: 'is an older version',
    estMontree: true,
    remplacer: async (chemin: string) => {
      const [, , ancienne] = (await hostBridge.listFiles(chemin.replace(/[^/]*$/, 'backups'), '*')).sort().reverse()
      await hostBridge.copyFile(chemin.replace(/[^/]*$/, `backups/${ancienne}`), chemin)
    },
  },
])(
  'keeps all days of a driver whose history $cas, however often he reads his card',
  async ({ remplacer, estMontree }) => {
    await sauvegarderParametres({ fuseauHoraire: 'Europe/Paris' }, CARTE)
    const vie = vivre(60)
    for (const fin of [20, 40, 60]) await lire(carte(vie, Math.max(1, fin - 22), mars(fin, 7)))
    const dossier = await obtenirCheminDossierConducteur(CARTE)
    const [historique] = await hostBridge.listFiles(dossier, 'activites_traitees_*.json')
    const annonces = noterEvenements()
    const perte = vi.fn()
    const entiere = jusqua(vie, mars(60, 7))

    await remplacer(`${dossier}/${historique}`)
    if (!estMontree) expect(await vieStockee()).toEqual(entiere)
    for (let lecture = 0; lecture < 12; lecture++) {
      await lire(carte(vie, 55, mars(60, 7)), perte)
      expect(await vieStockee(), `after ${lecture + 1} reads`).toEqual(entiere)
    }
    const date = expect.any(Date)
    expect(annonces).toEqual(estMontree ? [] : [{ nom: 'velmora:history-from-copy', detail: { date } }])
    expect(perte.mock.calls).toEqual(estMontree ? [] : [[date]])
  },
)

it('deletes no backup that alone knows a day', async () => {
  const sauvegardes = Array.from({ length: 12 }, (_, i) => `backups/activites_traitees_202401${10 + i}_080000.json`)
  await ecrire({
    ...Object.fromEntries(sauvegardes.map((nom, i) => [nom, i < 3 ? histoire(1, 2 + i) : histoire(4, 22)])),
    'activites_traitees_20240522_080000.json': histoire(4, 22),
  })
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  await nettoyerAnciensJson(dossier)
  const abris = await hostBridge.listFiles(`${dossier}/backups`, 'rescape_*.json')
  expect(abris).toEqual([expect.stringMatching(/^rescape_activites_traitees_20240112_080000_/)])
  expect(await hostBridge.readJsonFile(`${dossier}/backups/${abris[0]}`)).toEqual(histoire(1, 4))
  expect(await hostBridge.listFiles(`${dossier}/backups`, 'activites_*.json')).toHaveLength(10)
})

it('cleans up without losing a day', async () => {
  const sauvegardes = Array.from({ length: 12 }, (_, i) => `backups/activites_traitees_202401${10 + i}_080000.json`)
  await ecrire({
    ...Object.fromEntries(sauvegardes.map((nom) => [nom, {}])),
    'activites_parsees_20240521_080000.json': {},
    'activites_parsees_20240522_080000.json': {},
    'infractions_20240521_080000.json': [],
    'infractions_calcul.json': [],
    'notes.json': {},
    'activites_traitees_20240401_080000.json': histoire(1, 30, '2024-04'),
    'activites_traitees_20240521_080000.json': histoire(1, 21),
    'activites_traitees_20240522_080000.json': histoire(1, 22),
  })
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  await nettoyerAnciensJson(dossier)
  expect((await hostBridge.listFiles(dossier, '*')).sort()).toEqual([
    'activites_parsees_20240522_080000.json',
    'activites_traitees_20240522_080000.json',
    'infractions_calcul.json',
    'notes.json',
  ])
  const abris = await hostBridge.listFiles(`${dossier}/backups`, 'rescape_*.json')
  expect(abris).toEqual([expect.stringMatching(/^rescape_activites_traitees_20240401_080000_\d{8}_\d{6}\.json$/)])
  expect(await hostBridge.readJsonFile(`${dossier}/backups/${abris[0]}`)).toEqual(histoire(1, 30, '2024-04'))
  const copies = (await hostBridge.listFiles(`${dossier}/backups`, 'activites_*.json')).sort()
  expect(copies).toHaveLength(10)
  expect(await hostBridge.readJsonFile(`${dossier}/backups/${copies.at(-1)}`)).toEqual(histoire(1, 22))
})

it("deletes no history of another driver, who may have no other one, also when this driver's knows all its days", async () => {
  const autre = nommer(histoire(1, 21), 'AUTRE')
  await ecrire({
    'activites_traitees_20240521_080000.json': autre,
    'activites_traitees_20240522_080000.json': histoire(1, 22),
  })
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  await nettoyerAnciensJson(dossier)
  const [abri] = await hostBridge.listFiles(`${dossier}/backups`, 'rescape_*.json')
  expect(await hostBridge.readJsonFile(`${dossier}/backups/${abri}`)).toEqual(autre)
})

it('deletes nothing when the newest history cannot be read', async () => {
  const nouveau = await ecrire({
    'activites_traitees_20240521_080000.json': histoire(1, 21),
    'activites_traitees_20240522_080000.json': histoire(1, 22),
  })
  bridge.echouer('read-json-file', nouveau)
  const dossier = await obtenirCheminDossierConducteur(CARTE)
  await nettoyerAnciensJson(dossier)
  expect(await hostBridge.listFiles(dossier, '*')).toHaveLength(2)
})

it('loses nothing when the program dies between any two file operations', async () => {
  const vie = vivre(15)
  const [ancienne, interrompue, suivante] = [
    carte(vie, 1, mars(9, 7)),
    carte(vie, 6, mars(13, 7)),
    carte(vie, 6, mars(13, 9)),
  ]
  let complete = false
  for (let operations = 0; !complete; operations++) {
    bridge = await installerHostBridge()
    await lire(ancienne)
    let restantes = operations
    bridge.avantRequete = () => {
      if (restantes-- <= 0) throw new Error('Programme arrêté')
    }
    await lire(interrompue).catch(() => {})
    complete = restantes >= 0
    bridge.avantRequete = () => {}
    const restante = await vieStockee()
    expect([mars(9, 7), mars(13, 7)].map((lecture) => jusqua(vie, lecture))).toContainEqual(restante)
    await lire(suivante)
    expect(await vieStockee(), `killed after ${operations} operations`).toEqual(jusqua(vie, mars(13, 9)))
  }
})

it.each(['Europe/London', 'Atlantic/Azores', 'Europe/Helsinki', 'America/New_York'])(
  'counts no minute twice when the card is read in %s, then at home again',
  async (fuseauHoraire) => {
    const vie = vivre(60)
    await lire(carte(vie, 1, mars(25, 7)))
    await sauvegarderParametres({ fuseauHoraire }, CARTE)
    await lire(carte(vie, 10, mars(35, 7)))
    expect(await vieStockee()).toEqual(jusqua(vie, mars(35, 7)))
    await sauvegarderParametres({ fuseauHoraire: 'Europe/Paris' }, CARTE)
    await lire(carte(vie, 20, mars(45, 7)))
    await lire(carte(vie, 5, mars(55, 7)))
    expect(await vieStockee()).toEqual(jusqua(vie, mars(55, 7)))
  },
)

it.each([
  { cas: 'a list', contenu: [] },
  { cas: 'cut', contenu: null },
  { cas: 'empty', contenu: null, texte: '' },
  {
    cas: 'with an entry that is none',
    contenu: { ...histoire(1, 22), '2024-05-03': [null, ...journee('2024-05-03')] },
  },
])(
  'shows all days of a damaged newest history, and keeps them with the next reading: $cas',
  async ({ contenu, texte }) => {
    const chemin = await ecrire({
      'backups/activites_traitees_20240522_070000.json': histoire(1, 22),
      'backups/activites_traitees_20240520_070000.json': histoire(1, 3),
      'activites_traitees_20240522_080000.json': contenu,
    })
    const annonces = noterEvenements()
    if (!contenu) await writeFile(chemin, texte ?? JSON.stringify(histoire(1, 22)).slice(0, -2))
    expect(await chargerActivitesDepuisJson(CARTE, { strict: true })).toHaveLength(66)
    const perte = vi.fn()
    await fusionnerAvecAncienJson(histoire(20, 23), CARTE, perte)
    expect(await lireHistorique()).toEqual(histoire(1, 23))
    const estCopie = !contenu || Array.isArray(contenu)
    const date = new Date(2024, 4, 22, 7, 0)
    expect(perte.mock.calls).toEqual(estCopie ? [[date]] : [])
    expect(annonces).toEqual(estCopie ? [{ nom: 'velmora:history-from-copy', detail: { date } }] : [])
  },
)

it('stores what the card tells when nothing else can be read, and says so', async () => {
  await ecrire({ 'activites_traitees_20240522_080000.json': [] })
  const perte = vi.fn()
  await fusionnerAvecAncienJson(histoire(20, 23), CARTE, perte)
  expect(await lireHistorique()).toEqual(histoire(20, 23))
  expect(perte).toHaveBeenCalledWith(null)
})

import * as fs from 'node:fs'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import type { HistoryRepairRequest, HistoryRepairSnapshot } from '../../shared/bridge/reparation'
import { reconstruireHistorique } from '../../shared/reparationHistorique'
import { historiqueAbime } from '../../test/demo/historiqueAbime'
import { CARTE_VILLE as CARTE } from '../../test/demo/historiqueVille'
import { creerDossierTest } from '../../test/dossier'
import { installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, JEAN } from '../../test/installations'
import { ChannelTable } from '../bridge/channels'
import type { Sender } from '../desktop/shell'
import { choisirLangueNative } from '../texts'
import { registerRepairChannels } from './channels'
import type { Disque } from './disque'
import { inspecterHistorique } from './inspection'
import { type HistoryRepairManifest, recupererReparations } from './manifestes'
import { reparerHistorique } from './reparation'

const { abime, sain, lecture } = historiqueAbime(0.04)
const ANCIEN = 'activites_traitees_20240522_140000.json'
const FICHIERS = {
  [ANCIEN]: abime,
  'activites_traitees_20240521_080000.json': {},
  'activites_parsees_20240522_140000.json': lecture,
  'infractions_calcul.json': [{ Infraction: 'Conduite continue' }],
  'parametres.json': { fuseauHoraire: 'Europe/Paris' },
}

let base: string
const conducteur = (...noms: string[]) => join(base, 'exports', CARTE, ...noms)
const texte = (nom: string) => fs.readFileSync(conducteur(nom), 'utf8')

beforeEach(() => {
  choisirLangueNative('fr')
  for (const niveau of ['warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
})

async function preparer(fichiers: Record<string, unknown> = FICHIERS) {
  await ecrireFichiers(
    base,
    Object.fromEntries(Object.entries(fichiers).map(([nom, contenu]) => [`exports/${CARTE}/${nom}`, contenu])),
  )
}

/** What the pages send for a snapshot. */
function proposer(snapshot: HistoryRepairSnapshot | null): HistoryRepairRequest {
  if (!snapshot) throw new Error('No history')
  const zone = 'Europe/Paris'
  const { activities, details } = reconstruireHistorique(snapshot.activities, snapshot.card, zone, snapshot.preuves)
  const corrections = details.length
  const report = { version: 3, zone, corrections, unresolved: 0, dates: [], eventsBefore: 0, eventsAfter: 1 }
  return { snapshot, activities, infractions: [{ Infraction: 'Supplément' }], report }
}

/** A disk that the process no longer reaches from its n-th call on; what it was writing then is there by half. */
function disqueJusqua(n: number) {
  let appels = 0
  const disque = new Proxy(fs, {
    get:
      (vrai, nom: keyof Disque) =>
      (...args: unknown[]) => {
        appels++
        if (appels === n && nom === 'writeFileSync') fs.writeFileSync(args[0] as number, String(args[1]).slice(0, 99))
        if (appels >= n) throw new Error('The process has ended')
        // Only a loss of power would tell, and hundreds of them take long.
        if (nom === 'fsyncSync') return
        return (vrai[nom] as (...args: unknown[]) => unknown)(...args)
      },
  }) as Disque
  return { disque, estMort: () => appels >= n }
}

const journaux = () =>
  fs.existsSync(conducteur('reparations-horaires')) ? fs.readdirSync(conducteur('reparations-horaires')) : []

const manifestes = (): HistoryRepairManifest[] =>
  journaux()
    .map((id) => conducteur('reparations-horaires', id, 'manifest.json'))
    .filter((chemin) => fs.existsSync(chemin))
    .map((chemin) => JSON.parse(fs.readFileSync(chemin, 'utf8')))

it('leaves the old history or the whole new one, wherever the program ends', async () => {
  const court = historiqueAbime(0.01)
  const fichiers = { ...FICHIERS, [ANCIEN]: court.abime, 'activites_parsees_20240522_140000.json': court.lecture }
  const etats = new Map<string, number>()
  for (let appel = 1, mort = true; mort; appel++) {
    base = await creerDossierTest()
    await preparer(fichiers)
    const demande = proposer(inspecterHistorique(base, CARTE))
    const fin = disqueJusqua(appel)
    try {
      reparerHistorique(base, demande, fin.disque)
    } catch {}
    mort = fin.estMort()
    // The next start may end too early as well.
    try {
      recupererReparations(base, disqueJusqua(appel % 30).disque)
    } catch {}
    recupererReparations(base, disqueJusqua(Infinity).disque)

    for (const [nom, contenu] of Object.entries(fichiers)) expect(texte(nom)).toBe(JSON.stringify(contenu))
    const etat = manifestes()[0]?.state ?? 'none'
    etats.set(etat, (etats.get(etat) ?? 0) + 1)
    const apres = inspecterHistorique(base, CARTE)!
    if (etat === 'committed') {
      expect(JSON.stringify(apres.activities)).toBe(JSON.stringify(demande.activities))
      expect(apres.infractions).toEqual(demande.infractions)
      expect(apres.undo).toEqual({ id: manifestes()[0]?.id, date: manifestes()[0]?.date })
    } else {
      expect(JSON.stringify(apres)).toBe(JSON.stringify(demande.snapshot))
      reparerHistorique(base, demande, disqueJusqua(Infinity).disque)
    }
  }
  expect([...etats.keys()]).toEqual(['none', 'cancelled', 'committed'])
})

it('repairs, and undoes it byte for byte', async () => {
  ;({ dossier: base } = await installerHostBridge())
  await preparer()
  const demande = proposer(await hostBridge.inspectHistoryRepair(CARTE))
  const { id, activityFile, infractionFile } = await hostBridge.applyHistoryRepair(demande)
  const repare = await hostBridge.inspectHistoryRepair(CARTE)
  expect(repare).toMatchObject({ activityFile, infractionFile, undo: { id } })
  const debuts = (jours: typeof sain) => Object.values(jours).map((jour) => jour.map(({ DateTimeUTC }) => DateTimeUTC))
  expect(debuts(repare!.activities)).toEqual(debuts(sain))

  const restauration = await hostBridge.restoreHistoryRepair(CARTE, id)
  expect(texte(restauration.activityFile)).toBe(texte(ANCIEN))
  expect(texte(restauration.infractionFile)).toBe('[]')
  const restaure = await hostBridge.inspectHistoryRepair(CARTE)
  expect(restaure).toMatchObject({ activityFile: restauration.activityFile, undo: null })
  await expect(hostBridge.restoreHistoryRepair(CARTE, id)).rejects.toThrow('Restauration automatique refusée')
})

it('publishes after every file that exists, whatever the clock says', async () => {
  base = await creerDossierTest()
  await preparer({ ...FICHIERS, 'infractions_20240522_135959.json': [] })
  vi.useFakeTimers({ now: Date.parse('2024-05-22T12:30:00Z'), toFake: ['Date'] })
  const { activityFile } = reparerHistorique(base, proposer(inspecterHistorique(base, CARTE)))
  vi.useRealTimers()
  expect(activityFile).toBe('activites_traitees_20240522_140001.json')
})

const MODIFIEES = 'Les données ont changé depuis l’aperçu. Relancez l’analyse.'
const DIFFERENTE = 'La proposition ne correspond pas aux corrections vérifiées.'

it.each<{
  cas: string
  refus: string
  fichiers?: Record<string, unknown>
  changer?: (demande: HistoryRepairRequest) => void
}>([
  { cas: 'another history', fichiers: { [ANCIEN]: sain }, refus: MODIFIEES },
  { cas: 'a newer history', fichiers: { 'activites_traitees_20240522_140001.json': abime }, refus: MODIFIEES },
  { cas: 'another reading', fichiers: { 'activites_parsees_20240522_140000.json': [] }, refus: MODIFIEES },
  { cas: 'a correction', fichiers: { 'activites_modifiees.json': [] }, refus: MODIFIEES },
  {
    cas: 'the rules of another country',
    fichiers: { 'conducteur.json': { ...JEAN, NumeroCarteConduite: CARTE, PaysEmission: 'DE' } },
    refus: MODIFIEES,
  },
  {
    cas: 'one field more than the reconstruction has',
    changer: ({ activities }) => Object.assign(Object.values(activities)[3]![0]!, { Note: '' }),
    refus: DIFFERENTE,
  },
  { cas: 'one correction too many', changer: ({ report }) => void report.corrections++, refus: DIFFERENTE },
  {
    cas: 'another zone',
    changer: ({ report }) => Object.assign(report, { zone: 'Europe/London' }),
    refus: 'Le fuseau horaire a changé. Relancez l’analyse.',
  },
])('refuses a proposal made from $cas', async ({ fichiers = {}, changer = () => {}, refus }) => {
  base = await creerDossierTest()
  await preparer()
  const demande = proposer(inspecterHistorique(base, CARTE))
  changer(demande)
  await preparer(fichiers)
  const avant = fs.readdirSync(conducteur())
  expect(() => reparerHistorique(base, demande)).toThrow(refus)
  expect(fs.readdirSync(conducteur())).toEqual(avant)
})

it.each([
  { appel: 'mkdirSync', numero: 1, restent: [] },
  { appel: 'writeFileSync', numero: 2, restent: [] },
  // The repair cannot be marked as cancelled either: the next inspection does it.
  { appel: 'writeFileSync', numero: 6, restent: ['prepared'] },
] as const)('names a full disk at $appel $numero, and succeeds with room again', async ({ appel, numero, restent }) => {
  base = await creerDossierTest()
  await preparer()
  const demande = proposer(inspecterHistorique(base, CARTE))
  let appels = 0
  const disque: Disque = { ...fs }
  const ecrire = disque[appel] as (...args: unknown[]) => unknown
  const plein = (...args: unknown[]) => {
    if (++appels >= numero) throw Object.assign(new Error('no space left on device'), { code: 'ENOSPC' })
    return ecrire(...args)
  }
  const canaux = new ChannelTable()
  registerRepairChannels(canaux, base, { ...disque, [appel]: plein })
  choisirLangueNative('de')
  await expect(canaux.request('history-repair:apply', [demande], {} as Sender)).rejects.toThrow(
    'Der Datenträger ist voll.',
  )
  choisirLangueNative('fr')
  expect(manifestes().map(({ state }) => state)).toEqual(restent)
  if (restent.length === 0) expect(journaux()).toEqual([])

  reparerHistorique(base, proposer(inspecterHistorique(base, CARTE)))
  expect(
    manifestes()
      .map(({ state }) => state)
      .toSorted(),
  ).toEqual([...restent.map(() => 'cancelled'), 'committed'])
})

it.each([ANCIEN, 'activites_parsees_20240522_140000.json', 'activites_modifiees.json'])(
  'names the file that is damaged: %s',
  async (nom) => {
    base = await creerDossierTest()
    await preparer({ ...FICHIERS, [nom]: '[{' })
    expect(() => inspecterHistorique(base, CARTE)).toThrow(`Le fichier ${nom} est endommagé`)
  },
)

it('inspects only whole histories, of cards that can name a folder', async () => {
  ;({ dossier: base } = await installerHostBridge())
  expect(await hostBridge.inspectHistoryRepair(CARTE)).toBeNull()
  await expect(hostBridge.inspectHistoryRepair('../exports' as typeof CARTE)).rejects.toThrow(
    'Numéro de carte invalide.',
  )
  await preparer({ [ANCIEN]: {} })
  // No reading, no settings, no corrections, French rules.
  const contextHash = '119cc4355f02b2024b0eaabd010b2f9e00f79927d8ebb008e97273586dae37c2'
  expect(await hostBridge.inspectHistoryRepair(CARTE)).toMatchObject({ contextHash, preuves: [], overrides: [] })
  await preparer({ [ANCIEN]: { '2024-5-22': [] } })
  await expect(hostBridge.inspectHistoryRepair(CARTE)).rejects.toThrow('Format de l’historique non reconnu.')

  const copie = hostBridge.copyFile(conducteur(ANCIEN), conducteur('copie.json'))
  await expect(hostBridge.inspectHistoryRepair(CARTE)).rejects.toThrow('Une écriture est en cours.')
  await copie
})

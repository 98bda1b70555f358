import { readdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import type { ActivitesParJour } from '../../shared/activiteCarte'
import type { FicheConducteur } from '../../shared/conducteurs'
import { carteDeTest } from '../../test/card/carteDeTest'
import type { OptionsCarte } from '../../test/card/description'
import { lireBlocs, octetsC1B } from '../../test/card/fichierSigne'
import { CARTE } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { installerHostBridge } from '../../test/hostBridge'
import { chargerConducteurs } from '../store/conducteurs'
import { chargerParametres, modifierParametres } from '../store/parametres'
import { lireFichierC1B } from './importerFichier'

async function preparer() {
  const bridge = await installerHostBridge()
  const dossier = join(bridge.dossier, 'exports', CARTE)
  const historiques = async () => {
    const noms = await readdir(dossier).catch(() => [])
    return noms.filter((nom) => nom.startsWith('activites_traitees_')).sort()
  }
  return Object.assign(bridge, {
    evenements: noterEvenements(),
    historiques,
    async importer(
      options: OptionsCarte = {},
      { nom = 'C__DUPONT.c1b', actuel = null as FicheConducteur | null, abimer = (octets: Uint8Array) => octets } = {},
    ) {
      const fichier = join(bridge.dossier, nom)
      await writeFile(fichier, abimer(octetsC1B(carteDeTest(options))))
      bridge.shell.openAnswer = { canceled: false, filePaths: [fichier] }
      const lignes: string[] = []
      const avis: string[] = []
      const rapport = {
        ajouterLog: (_type: string, message: string) => lignes.push(message),
        mettreAJourProgression: () => {},
        montrerConducteur: () => {},
        prevenir: (message: string) => avis.push(message),
      }
      const setConducteurActuel = async (conducteur: FicheConducteur) => {
        await chargerParametres(conducteur.NumeroCarteConduite)
      }
      return {
        reussie: await lireFichierC1B({ rapport, setConducteurActuel, rechargerConducteur: vi.fn() }, actuel),
        lignes,
        avis,
      }
    },
    async lireHistorique(): Promise<ActivitesParJour> {
      const [nom = ''] = (await historiques()).slice(-1)
      return JSON.parse(await readFile(join(dossier, nom), 'utf8'))
    },
  })
}

const compter = (historique: ActivitesParJour) =>
  Object.fromEntries(Object.entries(historique).map(([jour, activites]) => [jour, activites.length]))

beforeEach(() => {
  for (const methode of ['log', 'warn', 'error'] as const) vi.spyOn(console, methode).mockImplementation(() => {})
})

it('gives the same history as a card read, whatever the file is called', async () => {
  const { importer, lireHistorique, evenements } = await preparer()
  const { reussie, lignes } = await importer({}, { nom: 'carte.DDD' })
  expect(reussie).toBe(true)
  expect(lignes).toEqual(
    expect.arrayContaining([
      'L\'extension du fichier est "ddd" au lieu de "c1b". Vérification du contenu en cours...',
      'Conducteur : JEAN DUPONT',
      '23 activité(s) détectée(s)',
      '3 véhicule(s) détecté(s)',
      '✅ Lecture du fichier C1B terminée avec succès !',
    ]),
  )
  expect(compter(await lireHistorique())).toEqual({ '2024-05-21': 8, '2024-05-22': 9, '2024-05-23': 8 })
  expect(evenements).toEqual([{ nom: 'velmora:data-refreshed', detail: { numeroCarte: CARTE } }])
})

/** The file up to the end of a section, or with only some bytes of it. */
const couper = (fichier: number, reste?: number) => (octets: Uint8Array) => {
  let debut = 0
  for (const { id, contenu } of lireBlocs(octets)) {
    if (id === fichier) return octets.slice(0, debut + 5 + (reste ?? contenu.length))
    debut += 5 + contenu.length
  }
  return octets
}

it.each([
  { cas: 'in the activities', abimer: couper(0x0504, 100), avis: /^Lecture des activités incomplète : 100 octets lus/ },
  {
    cas: 'before the activities',
    abimer: couper(0x0520),
    avis: /^Lecture des activités incomplète : 0 octets lus sur \d{4}/,
  },
  {
    cas: 'nowhere, but with a change at 24:00',
    journees: [{ date: '2024-05-22', compteur: '0001', distanceKm: 0, changements: [0x0000, 0x1000 + 1440] }],
    avis: /^Ce fichier est endommagé/,
  },
  { cas: 'nowhere, but is a film', abimer: () => new Uint8Array(2_000_001), avis: /trop volumineux/ },
])('stores nothing from a file cut $cas, and says why', async ({ abimer, journees, avis }) => {
  const { importer, requetes } = await preparer()
  const import_ = await importer({ journees }, { abimer })
  expect(import_).toMatchObject({ reussie: false, avis: [expect.stringMatching(avis)] })
  expect(requetes.filter(({ canal }) => canal.startsWith('write'))).toEqual([])
})

it('takes all activities from a file that is cut behind them', async () => {
  const { importer, lireHistorique } = await preparer()
  expect((await importer({}, { abimer: couper(0x0504) })).reussie).toBe(true)
  expect(Object.keys(await lireHistorique())).toEqual(['2024-05-21', '2024-05-22', '2024-05-23'])
})

it('changes nothing when the user keeps the current driver', async () => {
  const { importer, shell, requetes } = await preparer()
  shell.messageBoxAnswer = { response: 1 }
  const actuel = { NumeroCarteConduite: 'TEST0000000099', Nom: 'MARTIN', Prenom: 'ANNE' } as FicheConducteur
  const { reussie, lignes } = await importer({}, { actuel })
  expect([reussie, lignes.at(-1)]).toEqual([false, "Lecture annulée par l'utilisateur"])
  expect(shell.dialogs.at(-1)).toMatchObject({
    message: 'Le fichier C1B contient des données pour JEAN DUPONT, mais le conducteur actuel est ANNE MARTIN.',
  })
  expect(requetes.filter(({ canal }) => /write|copy|delete/.test(canal))).toEqual([])
})

it('gives a known driver the accents that earlier versions left out', async () => {
  const { importer } = await preparer()
  for (const nom of ['DPONT', 'DÉPONT']) await importer({ titulaire: { nom } })
  expect(await chargerConducteurs()).toMatchObject([{ Nom: 'DÉPONT' }])
})

it('stores nobody from the file of a company card', async () => {
  const { importer, requetes } = await preparer()
  const { lignes } = await importer({ type: 'entreprise' })
  expect(lignes.at(-1)).toBe('Impossible de lire les données d’identification du conducteur.')
  expect(requetes.filter(({ canal }) => canal.startsWith('write'))).toEqual([])
})

it('continues a history whose stamp lies ahead of the clock', async () => {
  const { dossier, importer, lireHistorique, historiques } = await preparer()
  const chemin = join(dossier, 'exports', CARTE, 'activites_traitees_20991231_235959.json')
  const ancienne = { DateTimeUTC: '2020-03-02 08:00:00 UTC +01:00', DateTimeLocal: '2020-03-02 09:00:00', Type: 3 }
  await hostBridge.writeJsonFile(chemin, { '2020-03-02': [ancienne] })
  await importer()
  expect(await historiques()).toEqual(['activites_traitees_21000101_000000.json'])
  expect(Object.keys(await lireHistorique()).sort()).toEqual(['2020-03-02', '2024-05-21', '2024-05-22', '2024-05-23'])
})

it('a card that grows is imported time after time without losing or doubling an hour', async () => {
  const journees = Array.from({ length: 40 }, (_, i) => ({
    date: new Date(Date.UTC(2024, 2, 1 + i)).toISOString().slice(0, 10),
    compteur: String(i).padStart(4, '0'),
    distanceKm: 300,
    // A rest in the vehicle over midnight, and ten hours of which eight at the wheel.
    changements: [0x0000, 0x10f0, 0x192c, 0x021c, 0x1a3a, 0x0357],
  }))
  // Cards forget: each one begins later than the last.
  const cartes = [journees.slice(0, 15), journees.slice(5, 25), journees.slice(12, 33), journees.slice(20)]
  const poste = await preparer()
  const calculerConduite = async () => {
    const conduite: Record<string, number> = {}
    for (const { DateUTC = '', Type, DureeMinutes } of Object.values(await poste.lireHistorique()).flat()) {
      if (Type === 3) conduite[DateUTC] = (conduite[DateUTC] ?? 0) + (DureeMinutes ?? 0)
    }
    return conduite
  }

  await poste.importer({ journees: cartes[0] })
  const premiere = await poste.lireHistorique()
  // The disk is full when the second one is stored.
  poste.avantRequete = (canal, [chemin]) => {
    if (canal === 'write-json-file' && String(chemin).includes('activites_traitees_')) {
      throw new Error('ENOSPC: no space left on device')
    }
  }
  expect((await poste.importer({ journees: cartes[1] })).reussie).toBe(false)
  expect(await poste.lireHistorique()).toEqual(premiere)
  poste.avantRequete = () => {}
  await modifierParametres({ fuseauHoraire: 'Europe/Lisbon' }, CARTE)
  await poste.importer({ journees: cartes[2] })
  await modifierParametres({ fuseauHoraire: 'Europe/Paris' }, CARTE)
  await poste.importer({ journees: cartes[3] })

  const minutes = 0x021c - 0x012c + (0x0357 - 0x023a)
  expect(await calculerConduite()).toEqual(Object.fromEntries(journees.map(({ date }) => [date, minutes])))
})

import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { FileIds } from '../../../shared/fichiersCarte'
import type { Pannes } from '../../../test/card/CarteVirtuelle'
import type { OptionsCarte } from '../../../test/card/description'
import { lecteurDesPages } from '../../../test/card/lecteurDesPages'
import { CARTE } from '../../../test/cartes'
import { ANNA } from '../../../test/installations'
import { sauvegarderConducteur, supprimerConducteur } from '../../store/conducteurs'
import { loadLocalExtras } from '../../store/extras/stockage'
import { chargerParametres, modifierParametres } from '../../store/parametres'
import {
  chargerProfilsSalaire,
  chargerSalaire,
  creerSalaireParDefaut,
  sauvegarderProfil,
  sauvegarderSalaire,
} from '../../store/salaire'
import { LecteurCarteService } from '../lecteurCarte'
import { brancherSuitesLecture } from '../suites'
import { lireCarte } from './lireCarte'

/** A reader with a card in it, to which the pages are connected, and what a read of that card leaves. */
async function preparer(options: OptionsCarte = {}, pannes: Pannes = {}) {
  const poste = await lecteurDesPages()
  const carte = poste.inserer(options, pannes)
  const service = new LecteurCarteService()
  await service.connecter('Virtual PCD 00 00')
  /** Whom the pages show. */
  let courant: FicheConducteur | undefined
  const choisir = (conducteur: FicheConducteur) => {
    courant = conducteur
  }
  return Object.assign(poste, {
    carte,
    choisir,
    async lire() {
      const lignes: string[] = []
      const etapes: string[] = []
      let avertissement = ''
      const reussie = await lireCarte(service, {
        rapport: {
          ajouterLog: (_type, message) => lignes.push(message),
          mettreAJourProgression: (pourcentage, message) => etapes.push(`${pourcentage} ${message}`),
          montrerConducteur: () => {},
          prevenir: (message) => {
            avertissement = message
          },
        },
        async setConducteurActuel(conducteur) {
          choisir(conducteur)
          await chargerParametres(conducteur.NumeroCarteConduite)
        },
        rechargerConducteur: async () => {},
      })
      return { reussie, lignes, derniereEtape: etapes.at(-1), courant, avertissement }
    },
    async fichiers() {
      const noms = await readdir(join(poste.dossier, 'exports', CARTE)).catch(() => [])
      return noms.map((nom) => nom.replace(/\d{8}_\d{6}/, '*')).sort()
    },
    async lireFichier(debut: string) {
      const dossier = join(poste.dossier, 'exports', CARTE)
      const nom = (await readdir(dossier)).find((nom) => nom.startsWith(debut)) ?? ''
      return readFile(join(dossier, nom))
    },
    registre: async (): Promise<FicheConducteur[]> =>
      JSON.parse(await readFile(join(poste.dossier, 'exports', 'conducteurs.json'), 'utf8').catch(() => '[]')),
  })
}

function lireArchive(archive: Buffer) {
  const fin = 12 + archive.readUInt32BE(8)
  return { magie: archive.toString('latin1', 0, 8), fin, manifeste: JSON.parse(archive.toString('utf8', 12, fin)) }
}

beforeEach(() => {
  for (const methode of ['log', 'warn', 'error'] as const) vi.spyOn(console, methode).mockImplementation(() => {})
})

describe('a first-generation card', () => {
  it('becomes a registered driver with a history in local days', async () => {
    const poste = await preparer()
    const { reussie, lignes, derniereEtape, courant } = await poste.lire()
    expect(reussie).toBe(true)
    const attendues = [
      'Conducteur : JEAN DUPONT',
      'Dernière lecture de la carte : 20/05/2024',
      'Carte de 1re génération : aucune position GNSS enregistrée.',
      '6 lieu(x) de service lu(s), dont 0 géolocalisé(s) — 6 conservé(s) au total.',
      '3 véhicule(s) détecté(s)',
      '23 activité(s) détectée(s)',
      'Synchronisation non effectuée - conditions non remplies',
      '✅ Lecture de carte terminée avec succès !',
    ]
    expect(lignes.filter((ligne) => attendues.includes(ligne))).toEqual(attendues)
    expect(derniereEtape).toBe('100 Lecture terminée')
    expect(courant).toMatchObject({ Nom: 'DUPONT', DateDernierTelechargement: '2024-05-20T08:00:00.000Z' })

    const jours = JSON.parse(String(await poste.lireFichier('activites_traitees_')))
    expect(Object.entries<unknown[]>(jours).map(([jour, activites]) => [jour, activites.length])).toEqual([
      ['2024-05-21', 8],
      ['2024-05-22', 9],
      ['2024-05-23', 8],
    ])
    expect(jours['2024-05-22'][0]).toMatchObject({ Heure: '00:00', HeureFin: '02:00', Vehicule: null })
    // The card stayed in the lorry overnight.
    const Vehicule = { Immatriculation: 'EF-456-GH' }
    expect(jours['2024-05-23'].slice(0, 2)).toMatchObject([
      { Heure: '00:00', HeureFin: '02:00', Vehicule },
      { Heure: '02:00', HeureFin: '07:00', Vehicule },
    ])
  })

  it('leaves a colleague alone who chose himself while the days went to the account', async () => {
    const poste = await preparer()
    onTestFinished(() => brancherSuitesLecture({}))
    brancherSuitesLecture({
      synchronisation: {
        getCurrentUser: async () => {
          poste.choisir(ANNA)
          return null
        },
        uploadFile: vi.fn(),
        refreshUser: vi.fn(),
      },
    })
    expect(await poste.lire()).toMatchObject({ reussie: true, courant: ANNA })
  })

  it('lets its driver go before the usage figures are on their way', async () => {
    const poste = await preparer()
    onTestFinished(() => brancherSuitesLecture({}))
    brancherSuitesLecture({ calculerXp: () => new Promise(() => {}) })
    expect(await poste.lire()).toMatchObject({ reussie: true })
  })

  it('gives its driver, the first here, what was chosen before; the next one begins with the defaults', async () => {
    const poste = await preparer()
    const choix = { regimeTransport: 'voyageurs', theme: 'Light', fuseauHoraire: 'America/Martinique' } as const
    await modifierParametres({ ...choix, questionnaireRempli: true, installationUuid: 'u' })
    await sauvegarderSalaire({ ...creerSalaireParDefaut(), tauxHoraire: 13.2 })
    await poste.lire()
    expect(await chargerSalaire()).toMatchObject({ tauxHoraire: 0 })
    expect(await chargerSalaire(CARTE)).toMatchObject({ tauxHoraire: 13.2 })
    const reglages = JSON.parse(String(await poste.lireFichier('parametres')))
    expect(reglages).toMatchObject({ ...choix, questionnaireRempli: false, installationUuid: '' })
    const [inscrit] = await poste.registre()
    expect(Date.now() - Date.parse(inscrit?.DateDerniereLecture ?? '')).toBeLessThan(60_000)

    const autre = await preparer()
    await modifierParametres(choix)
    await sauvegarderSalaire({ ...creerSalaireParDefaut(), tauxHoraire: 13.2 })
    await sauvegarderConducteur(ANNA)
    await autre.lire()
    expect(await autre.fichiers()).not.toContain('parametres.json')
    expect(await autre.fichiers()).not.toContain('salaire.json')
  })

  it('never tells its driver the wage of somebody who used the computer before and deleted himself', async () => {
    const poste = await preparer()
    // Earlier versions left there what the first driver had saved before his card was read.
    await sauvegarderSalaire({ ...creerSalaireParDefaut(), tauxHoraire: 13.2 })
    await sauvegarderProfil('Routier', creerSalaireParDefaut())
    await sauvegarderConducteur(ANNA)
    await supprimerConducteur(ANNA.NumeroCarteConduite)
    await poste.lire()
    expect(await chargerSalaire(CARTE)).toMatchObject({ tauxHoraire: 0 })
    expect(await chargerProfilsSalaire(CARTE)).toEqual({})
  })

  it('is asked one command after another, and only to be read', async () => {
    const { carte, lire } = await preparer()
    await lire()
    const selections = carte.journal.filter((commande) => commande.startsWith('00 A4'))
    expect(selections.map((commande) => commande.slice(15))).toEqual([
      'FF 54 41 43 48 4F',
      ...['05 20', '05 01', '05 0E'],
      'FF 54 41 43 48 4F',
      ...['05 05', '05 06'],
      'FF 54 41 43 48 4F',
      '05 04',
      'FF 53 4D 52 44 54',
    ])
    const lectures = carte.journal.filter((commande) => commande.startsWith('00 B0'))
    expect([lectures.length, lectures.at(-1)]).toEqual([44, '00 B0 15 00 AC'])
    expect(selections.length + lectures.length).toBe(carte.journal.length)
  })

  it('leaves its raw bytes in an archive, of which five stay', async () => {
    const poste = await preparer()
    const dossier = join(poste.dossier, 'exports', CARTE)
    const anciennes = [2019, 2020, 2021, 2022, 2023].map((annee) => `lecture_brute_${annee}0101_000000.velmoraw`)
    for (const nom of anciennes) await hostBridge.writeBinaryFile(join(dossier, nom), [1])
    await poste.lire()
    const archives = (await readdir(dossier)).filter((nom) => nom.endsWith('.velmoraw')).sort()
    expect(archives).toEqual([...anciennes.slice(1), expect.any(String)])

    const archive = await readFile(join(dossier, archives.at(-1)!))
    const { magie, fin, manifeste } = lireArchive(archive)
    expect([magie, archive.length - fin]).toEqual(['VLMORAW1', 9148])
    expect(manifeste).toMatchObject({ numeroCarte: CARTE, lecteur: 'Virtual PCD 00 00', lectureComplete: true })
    expect(manifeste.efs.map((ef: Record<string, unknown>) => [ef.tag, ef.offset, ef.generation])).toEqual([
      ['0x0520', 0, undefined],
      ['0x0501', 143, undefined],
      ['0x0505', 153, 1],
      ['0x0506', 2759, undefined],
      ['0x0504', 3600, 1],
    ])
  })
})

it('a second-generation card adds positions, which a second read does not double', async () => {
  const { lire } = await preparer({ generation: 2 })
  for (const _ of [1, 2]) {
    const { lignes } = await lire()
    expect(lignes).toContain('12 lieu(x) de service lu(s), dont 4 géolocalisé(s) — 6 conservé(s) au total.')
    expect(lignes).toContain('2 position(s) GNSS lue(s) — 2 conservée(s) au total.')
    expect(lignes).toContain('24 activité(s) détectée(s)')
  }
  expect((await loadLocalExtras(CARTE)).placesSites).toHaveLength(6)
})

describe('activities that come short', () => {
  const coupe = { fichier: 0x0504, octets: 5547 }

  it('are not stored; the next card is read without anything else', async () => {
    const poste = await preparer({}, { coupe })
    const { reussie, lignes, derniereEtape } = await poste.lire()
    expect([reussie, derniereEtape]).toEqual([false, '100 Lecture annulée - Données incomplètes'])
    expect(lignes.slice(-3)).toEqual([
      'Lecture des activités incomplète : 5547 octets lus sur 5548. Enregistrement annulé pour ne pas conserver de données partielles.',
      "Cause de l'arrêt : Fin de fichier (SW=6B00) à l’offset 5547",
      'Retirez puis réinsérez la carte et relancez la lecture.',
    ])
    expect(await poste.fichiers()).toEqual(['lecture_brute_*.velmoraw'])
    expect(lireArchive(await poste.lireFichier('lecture_brute_')).manifeste.lectureComplete).toBe(false)

    poste.inserer()
    expect((await poste.lire()).reussie).toBe(true)
  })

  it('neither when only the second generation is cut', async () => {
    const poste = await preparer({ generation: 2 })
    const fichier = poste.carte.carte.gen2!.get(0x0504)!
    poste.carte.carte.gen2!.set(0x0504, fichier.subarray(0, 1000))
    const { lignes } = await poste.lire()
    expect(lignes.at(-2)).toContain('(EF_Driver_Activity_Data_Gen2 (1000/13780))')
    expect(await poste.fichiers()).toEqual(['lecture_brute_*.velmoraw'])
    const { efs } = lireArchive(await poste.lireFichier('lecture_brute_')).manifeste
    expect(efs.at(-1)).toMatchObject({ nom: 'EF_Driver_Activity_Data_Gen2', received: 1000, complete: false })
  })

  it('neither when the disk is full, which no other card or reader would mend', async () => {
    const poste = await preparer()
    poste.avantRequete = (canal, [chemin]) => {
      if (canal === 'write-json-file' && /activites_/.test(String(chemin))) throw new Error('ENOSPC: no space left')
    }
    const { lignes, avertissement } = await poste.lire()
    expect(lignes.at(-1)).toBe('Erreur lors du traitement des activités : Le disque est plein.')
    expect(avertissement).toBe('Le disque est plein.')
  })

  it('neither when the card leaves the reader', async () => {
    const poste = await preparer({}, { retraitApres: 40 })
    expect((await poste.lire()).reussie).toBe(false)
    expect(await poste.fichiers()).toEqual(['lecture_brute_*.velmoraw'])
  })
})

it.each([
  { cas: 'new', journees: [], reussie: true },
  {
    cas: 'with a damaged day',
    journees: [{ date: '2024-05-22 12:00', compteur: '0001', distanceKm: 0, changements: [0x2000] }],
    reussie: false,
  },
])('a card without activities is up to date only when it is new: $cas', async ({ journees, reussie }) => {
  const { lire } = await preparer({ journees })
  expect(await lire()).toMatchObject({ reussie, derniereEtape: '100 Lecture terminée' })
})

interface Fin {
  cas: string
  options?: OptionsCarte
  pannes?: Pannes
  retiree?: boolean
  ligne: string
  etape: string
  /** Drivers in the registry afterwards. */
  inscrits?: number
}

it.each<Fin>([
  {
    cas: 'without a card',
    retiree: true,
    ligne: 'Aucune carte détectée. Veuillez insérer une carte conducteur.',
    etape: '5 Vérification de la présence de la carte...',
  },
  {
    cas: 'of a card without tachograph application',
    pannes: { refus: { 1: 0x6a82 } },
    ligne: 'Échec de la sélection de DF : SW1=0x6A, SW2=0x82',
    etape: '20 Sélection du DF Tachograph...',
  },
  {
    cas: 'of a card without identification',
    pannes: { refus: { [FileIds.IDENTIFICATION]: 0x6a82 } },
    ligne: 'Échec de la sélection de EF : SW1=0x6A, SW2=0x82',
    etape: "40 Sélection du fichier d'identification...",
  },
  {
    cas: 'of a company card',
    options: { type: 'entreprise' },
    ligne: 'Impossible de lire les données d’identification du conducteur.',
    etape: '80 Parsing des données...',
  },
  {
    cas: 'of a card that does not tell its size',
    pannes: { refus: { [FileIds.APPLICATION_IDENTIFICATION]: 0x6982 } },
    ligne: '✅ Lecture de carte terminée avec succès !',
    etape: '100 Lecture terminée (sans activités)',
    inscrits: 1,
  },
  {
    cas: 'of a card that refuses its activities',
    pannes: { refus: { [FileIds.DRIVER_ACTIVITY_DATA]: 0x6982 } },
    ligne: 'Impossible de lire EF Driver_Activity_Data : SW1=0x69, SW2=0x82',
    etape: '100 Lecture terminée',
    inscrits: 1,
  },
])('a read $cas ends by itself', async ({ options, pannes, retiree, ligne, etape, inscrits = 0 }) => {
  const poste = await preparer(options, pannes)
  if (retiree) poste.lecteur.retirer()
  const { reussie, lignes, derniereEtape } = await poste.lire()
  expect([reussie, lignes.at(-1), derniereEtape]).toEqual([false, ligne, etape])
  expect(await poste.registre()).toHaveLength(inscrits)
  expect(await poste.fichiers()).toEqual([])
  const journal = await hostBridge.cardReading.readLogFile()
  expect(journal?.content).toContain('FIN DE LA SESSION DE LECTURE DE CARTE')
})

describe('a driver who is registered already', () => {
  const connu: FicheConducteur = {
    Id: 0,
    NumeroCarteConduite: CARTE,
    Nom: 'DUPONT-MARTIN',
    Prenom: 'JEAN PAUL',
    DateNaissance: '1985-07-14',
    PaysEmission: 'FR',
    DateDelivranceCarte: '2021-03-01',
    DateExpirationCarte: '2026-02-28',
    DateCreation: '',
    DateModification: '',
  }
  const renouvelee = { delivrance: '2026-01-15', expiration: '2031-01-14', dernierTelechargement: null }

  it.each([
    {
      cas: 'keeps what a short identification lacks',
      titulaire: {},
      pannes: { coupe: { fichier: 0x0520, octets: 112 } },
      fiche: { ...connu, DateDernierTelechargement: '2024-05-20T08:00:00.000Z' },
    },
    {
      cas: 'gets the name and the dates of a renewed card',
      titulaire: renouvelee,
      fiche: { Nom: 'DUPONT', DateDelivranceCarte: '2026-01-15', DateExpirationCarte: '2031-01-14' },
    },
    {
      cas: 'keeps everything when he reads an older card',
      titulaire: { delivrance: '2016-03-01', expiration: '2021-02-28' },
      fiche: connu,
    },
  ])('$cas', async ({ titulaire, pannes, fiche }) => {
    const poste = await preparer({ titulaire }, pannes)
    await sauvegarderConducteur(connu)
    const { reussie, courant } = await poste.lire()
    expect(reussie).toBe(true)
    const { Id: _, DateCreation, DateModification, ...attendue } = fiche as FicheConducteur
    const [inscrit, ...autres] = await poste.registre()
    expect(inscrit).toMatchObject(attendue)
    expect(autres).toEqual([])
    expect(courant).toMatchObject(attendue)
    if (fiche === connu) expect(inscrit).not.toHaveProperty('DateDernierTelechargement')
  })
})

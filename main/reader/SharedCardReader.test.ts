import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import type { DddProgress } from '../../shared/bridge/lecteur'
import { CarteVirtuelle, type Pannes } from '../../test/card/CarteVirtuelle'
import { carteDeTest } from '../../test/card/carteDeTest'
import { verifierSignatures } from '../../test/card/fichierSigne'
import { PcscFactice } from '../../test/card/PcscFactice'
import { creerDossierTest } from '../../test/dossier'
import type { Sender } from '../desktop/shell'
import { PcscError } from './pcsc'
import { SharedCardReader } from './SharedCardReader'

const LECTEUR = 'Virtual PCD 00 00'

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
})

/** A page connected to a reader with a card in it. */
async function connecter(pannes: Pannes = {}) {
  const userData = await creerDossierTest()
  const pcsc = new PcscFactice()
  const reader = pcsc.brancherLecteur(LECTEUR)
  const carte = new CarteVirtuelle(carteDeTest(), pannes)
  reader.inserer(carte)
  const facts = { userData, platform: 'linux', arch: 'x64', versions: {} }
  const lecteur = new SharedCardReader(facts as ConstructorParameters<typeof SharedCardReader>[0], pcsc.creerContexte)
  onTestFinished(async () => {
    await lecteur.cleanup()
    await lecteur.cardReadingLogger.written()
    expect(pcsc.contextesOuverts).toBe(0)
  })
  expect(await lecteur.connect(LECTEUR)).toBe(true)

  const progression: DddProgress[] = []
  const page = {
    isAlive: () => true,
    send: (_evenement: string, etape: DddProgress) => progression.push(etape),
  } as unknown as Sender
  const telecharger = (nom = LECTEUR) => lecteur.download(page, 'FR', nom)
  const archives = async () => {
    const fichiers = await readdir(join(userData, 'exports'), { recursive: true }).catch(() => [])
    return fichiers.filter((fichier) => fichier.includes('.'))
  }
  return { pcsc, reader, carte, lecteur, progression, telecharger, archives }
}

describe('signed download of the connected card', () => {
  it('saves it, tells how far it is, and lets the page connect again', async () => {
    const { lecteur, telecharger, progression } = await connecter()
    const telechargement = telecharger()
    expect(await lecteur.connect(LECTEUR)).toBe(false)
    expect(await telecharger()).toEqual({ error: 'Un export de carte est déjà en cours.' })

    const { path, identiteCarte } = await telechargement
    expect(identiteCarte).toEqual({ paysEmission: 'FR', numeroCarteComplet: 'TEST000000001200' })
    expect(verifierSignatures(await readFile(path ?? ''))).toBe(11)
    expect(progression[0]).toEqual({ step: 'init', message: 'Vérification des cartes…' })
    expect(progression[4]).toEqual({
      step: 'reading',
      message: 'Lecture de G1 EF_Identification (0520)…',
      file: 'G1 EF_Identification (0520)',
      progress: 11,
    })
    expect(progression.at(-1)).toEqual({ step: 'done', message: 'Téléchargement terminé', progress: 100 })
    expect(await lecteur.connect(LECTEUR)).toBe(true)
  })

  type Test = Awaited<ReturnType<typeof connecter>>
  const RETIREE = `La carte a été retirée du lecteur ${LECTEUR} pendant l’export.`
  const REMPLACEE = 'La carte a été remplacée ou réinsérée pendant l’export.'

  it.each<{ cas: string; pannes?: Pannes; incident: (test: Test) => void; message: string }>([
    { cas: 'the card leaves during a command', pannes: { retraitApres: 30 }, incident: () => {}, message: RETIREE },
    {
      cas: 'the card leaves just before the download connects to it',
      incident: ({ reader }) => {
        reader.avantConnexion = () => reader.retirer()
      },
      message: RETIREE,
    },
    {
      cas: 'the card is out and in again between two commands',
      incident: ({ reader, carte }) => {
        reader.avantCommande = () => {
          if (carte.journal.length !== 30) return
          reader.retirer()
          reader.inserer(carte)
        }
      },
      message: RETIREE,
    },
    {
      cas: 'the card is put in again before the download reaches it',
      incident: ({ pcsc, reader, carte }) => {
        pcsc.avantContexte = () => {
          reader.retirer()
          reader.inserer(carte)
        }
      },
      message: REMPLACEE,
    },
    {
      cas: 'the card is gone before the download reaches it',
      incident: ({ pcsc, reader }) => {
        pcsc.avantContexte = () => reader.retirer()
      },
      message: `Aucune carte présente dans le lecteur ${LECTEUR}.`,
    },
    {
      cas: 'the reader is unplugged',
      incident: ({ pcsc, reader, carte }) => {
        reader.avantCommande = () => {
          if (carte.journal.length === 30) pcsc.debrancherLecteur(LECTEUR)
        }
      },
      message: `Le lecteur ${LECTEUR} a été déconnecté pendant l’export.`,
    },
    {
      cas: 'a command cannot be sent',
      incident: ({ reader, carte }) => {
        reader.avantCommande = ([, ins]) => {
          if (carte.journal.length >= 30 && ins === 0xb0) throw new PcscError('Transaction failed', 0x80100016)
        }
      },
      message: `G1 EF_Events_Data (0502) — Lecture interrompue sur ${LECTEUR} (Transaction failed (0x80100016)).`,
    },
    {
      cas: 'the card cannot be let go',
      incident: ({ reader, pcsc }) => {
        pcsc.avantContexte = () => {
          reader.refusDeconnexion = new PcscError('Reader unavailable', 0x80100017)
        }
      },
      message: 'Reader unavailable (0x80100017)',
    },
  ])('saves nothing when $cas', async ({ pannes, incident, message }) => {
    const test = await connecter(pannes)
    incident(test)
    expect(await test.telecharger()).toEqual({ error: message })
    expect(await test.archives()).toEqual([])
    expect(test.pcsc.contextesOuverts).toBe(1)
  })

  it('succeeds after a failed one, once the card is in again and the page connected', async () => {
    const { reader, carte, lecteur, telecharger } = await connecter({ retraitApres: 30 })
    await telecharger()
    carte.pannes = {}
    reader.inserer(carte)
    expect(await lecteur.connect(LECTEUR)).toBe(true)
    expect(await telecharger()).toHaveProperty('path')
  })

  it('does not wait for ever for a PC/SC service that hangs', async () => {
    const { pcsc, telecharger, lecteur } = await connecter()
    pcsc.avantContexte = () => new Promise(() => {})
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    const telechargement = telecharger()
    await vi.advanceTimersByTimeAsync(5000)
    expect(await telechargement).toEqual({ error: `Lecteur ${LECTEUR} introuvable` })
    expect(await lecteur.connect(LECTEUR)).toBe(true)
  })

  it('leaves the page connected when it names another reader, or none', async () => {
    const { lecteur, telecharger } = await connecter()
    expect(await telecharger('')).toEqual({ error: 'Aucun lecteur connecté' })
    expect(await telecharger('Other')).toEqual({ error: 'Lecteur Other introuvable' })
    expect(lecteur.getCardReaderService().isConnected(LECTEUR)).toBe(true)
  })
})

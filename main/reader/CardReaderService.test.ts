import { afterEach, describe, expect, it, vi } from 'vitest'
import { CarteVirtuelle } from '../../test/card/CarteVirtuelle'
import { carteDeTest } from '../../test/card/carteDeTest'
import { lecteurDeTest } from '../../test/card/lecteurDeTest'
import { CARTE_RETIREE } from '../../test/card/PcscFactice'
import { CardReaderService } from './CardReaderService'
import { PcscError } from './pcsc'

// Vitest's clock moves the global timers only.
vi.mock('node:timers/promises', () => ({ setTimeout: (ms: number) => new Promise((fin) => setTimeout(fin, ms)) }))

const SELECT_MF = Uint8Array.from([0x00, 0xa4, 0x00, 0x0c, 0x02, 0x3f, 0x00])

describe('card reader service', () => {
  it('tells of a card that is already there, and of each new one, once', async () => {
    const { pcsc, log, lecteur, nom, carte } = await lecteurDeTest()
    const service = new CardReaderService(log, pcsc.creerContexte)
    const inserees: string[] = []
    service.on('card-inserted', (lecteurConcerne) => inserees.push(lecteurConcerne))
    expect(await service.getAvailableReaders()).toEqual([nom])
    expect(inserees).toEqual([nom])

    await service.connect(nom) // "in use" is a change of state too
    lecteur.retirer()
    expect(inserees).toHaveLength(1)
    lecteur.inserer(carte)
    expect(inserees).toHaveLength(2)
    await service.cleanup()
  })

  it('reaches the card again after it has been out, when a page asks for a connection', async () => {
    const { service, lecteur, carte, nom } = await lecteurDeTest()
    const garde = service.getArchiveCardGuard(nom)
    expect(garde.isCurrent()).toBe(true)

    lecteur.retirer()
    lecteur.inserer(carte)
    expect(garde.isCurrent()).toBe(false)
    await expect(service.transmitAPDU(SELECT_MF)).rejects.toThrow('La carte ne répond plus.')
    expect(await service.connect(nom)).toBe(true)
    expect((await service.transmitAPDU(SELECT_MF)).success).toBe(true)
    expect(service.getArchiveCardGuard(nom).isCurrent()).toBe(true)
  })

  it('waits for a card that was put in a moment ago', async () => {
    const { service, lecteur, carte, nom } = await lecteurDeTest()
    lecteur.retirer()
    await service.disconnect()
    const connexion = service.connect(nom)
    await service.getAvailableReaders()
    lecteur.inserer(carte)
    expect(await connexion).toBe(true)
    expect((await service.transmitAPDU(SELECT_MF)).success).toBe(true)
  })

  it('never lets another card go on with the file of the first one', async () => {
    const { service, lecteur, carte } = await lecteurDeTest()
    const autre = new CarteVirtuelle(carteDeTest({ titulaire: { numero: 'TEST0000000099' } }))
    await service.transmitAPDU(Uint8Array.from([0x00, 0xa4, 0x04, 0x0c, 6, 0xff, 0x54, 0x41, 0x43, 0x48, 0x4f]))
    await service.transmitAPDU(Uint8Array.from([0x00, 0xa4, 0x02, 0x0c, 2, 0x05, 0x04]))
    lecteur.avantCommande = () => {
      lecteur.avantCommande = () => {}
      lecteur.inserer(autre) // so quickly that nobody saw the reader empty
      throw new PcscError('Transaction failed', 0x80100016)
    }
    const lecture = await service.readFileByBlocks(0, 6000, 5548)
    expect(lecture).toMatchObject({ complete: false, received: 0 })
    expect([carte.journal.length, autre.journal.length]).toEqual([2, 0])
  })

  it.each([
    { cas: 'no reader connected', preparer: 'deconnecter', message: 'Aucun lecteur connecté' },
    {
      cas: 'connected without a card',
      preparer: 'sans_carte',
      message: '[VELMO_NO_PROTOCOL] Protocole non défini. Le lecteur doit être connecté avec une carte présente.',
    },
  ])('says why a command cannot be sent: $cas', async ({ preparer, message }) => {
    const { service, lecteur, nom } = await lecteurDeTest()
    await service.disconnect()
    if (preparer === 'sans_carte') {
      lecteur.retirer()
      lecteur.protocole = undefined
      expect(await service.connect(nom)).toBe(true)
    }
    await expect(service.transmitAPDU(SELECT_MF)).rejects.toThrow(message)
  })

  it('frees the first reader before it fails to connect to the second', async () => {
    const { service, pcsc } = await lecteurDeTest()
    pcsc.brancherLecteur('Virtual PCD 00 01')
    expect(await service.connect('Virtual PCD 00 01')).toBe(false)
    expect(service.isConnected()).toBe(false)
  })

  it('raises at every reader list what kept PC/SC from starting', async () => {
    const { log, pcsc } = await lecteurDeTest()
    pcsc.panne = new Error('Impossible de charger le module natif de lecture de carte (pcsclite).')
    const service = new CardReaderService(log, pcsc.creerContexte)
    for (let i = 0; i < 2; i++) await expect(service.getAvailableReaders()).rejects.toBe(pcsc.panne)
  })

  describe('when the PC/SC service ends', () => {
    afterEach(() => vi.useRealTimers())

    it.each([0x8010001d, 0x8010001e, 0x80100013, 0x8010006a, 0x80100003])('is found again after %i', async (code) => {
      const { service, pcsc, nom } = await lecteurDeTest()
      const inserees: string[] = []
      service.on('card-inserted', (lecteurConcerne) => inserees.push(lecteurConcerne))
      vi.useFakeTimers()
      pcsc.panne = new PcscError('PC/SC service not running', 0x8010001d)
      pcsc.echouer(new PcscError('Communication error', code))
      expect(await service.getAvailableReaders()).toEqual([])
      await expect(service.connect(nom)).rejects.toThrow('PC/SC non disponible')

      await vi.advanceTimersByTimeAsync(5000)
      pcsc.panne = undefined
      await vi.advanceTimersByTimeAsync(1000)
      expect(await service.getAvailableReaders()).toEqual([nom])
      expect(inserees).toEqual([nom])
      expect(pcsc.contextesOuverts).toBe(1)
    })

    it('gives up after ten attempts', async () => {
      const { service, pcsc } = await lecteurDeTest()
      vi.useFakeTimers()
      pcsc.panne = new PcscError('PC/SC service not running', 0x8010001d)
      pcsc.echouer(pcsc.panne)
      await vi.advanceTimersByTimeAsync(30_000)
      pcsc.panne = undefined
      await vi.advanceTimersByTimeAsync(60_000)
      expect(service.getIsAvailable()).toBe(false)
    })

    it('keeps its readers after any other error', async () => {
      const { service, pcsc, nom } = await lecteurDeTest()
      pcsc.echouer(CARTE_RETIREE())
      expect(await service.getAvailableReaders()).toEqual([nom])
      expect(service.isConnected(nom)).toBe(true)
    })
  })
})

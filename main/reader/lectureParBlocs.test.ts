/*
 * Exercises the block read through a connected service with a fake reader and card. Each test
 * first selects a file of a chosen size, then checks the lengths asked for, the pauses, the bytes
 * received or the reason for stopping. Faults come from the card's `pannes`, from a replaced
 * `transmettre`, or from the `avantCommande` hook, which can throw before a command reaches the
 * card. Pauses are recorded in `attentes` instead of being waited for.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { lecteurDeTest } from '../../test/card/lecteurDeTest'
import { type LecteurFactice, TRANSACTION_ECHOUEE } from '../../test/card/PcscFactice'
import { createSelectDFByAIDCommand, createSelectEFCommand } from './commands'
import { PcscError } from './pcsc'

const G1 = [0xff, 0x54, 0x41, 0x43, 0x48, 0x4f]
const FICHIER = 0x0504

/** A connected reader whose card has a file selected that holds so many bytes. */
async function fichierSelectionne(octets: number, options: Parameters<typeof lecteurDeTest>[0] = {}) {
  const test = await lecteurDeTest({ ...options, pannes: { ...options.pannes, coupe: { fichier: FICHIER, octets } } })
  await test.service.transmitAPDU(createSelectDFByAIDCommand(G1))
  await test.service.transmitAPDU(createSelectEFCommand(FICHIER))
  // The two selections are dropped, so that the expected lists start with the first read.
  test.carte.journal.length = 0
  return test
}

const attentes: number[] = []
// Vitest hoists this call above the imports. That works because `attentes` is touched only when a
// pause is asked for, long after its declaration has run.
vi.mock('node:timers/promises', () => ({
  setTimeout: (ms: number) => {
    attentes.push(ms)
    return Promise.resolve()
  },
}))
beforeEach(() => {
  // Emptied in place, because the mock keeps writing to this same array.
  attentes.length = 0
})

describe('block read', () => {
  // 520 bytes make 224 + 224 + 72 (E0, E0, 48) on a plain reader, and four times 128 plus 8 on one
  // whose name marks it as fragile.
  it.each([
    {
      cas: 'a plain reader',
      nom: 'Virtual PCD 00 00',
      commandes: ['00 B0 00 00 E0', '00 B0 00 E0 E0', '00 B0 01 C0 48'],
    },
    {
      cas: 'a reader that fails on large blocks',
      nom: 'Generic EMV Smartcard Reader 0',
      commandes: ['00 B0 00 00 80', '00 B0 00 80 80', '00 B0 01 00 80', '00 B0 01 80 80', '00 B0 02 00 08'],
    },
  ])('reads 520 bytes on $cas', async ({ nom, commandes }) => {
    const { service, carte } = await fichierSelectionne(520, { nom })
    const lecture = await service.readFileByBlocks(0, 620, 520)
    expect(lecture).toMatchObject({ expected: 520, received: 520, complete: true, reason: null })
    expect(Buffer.from(lecture.data)).toEqual(Buffer.from(carte.carte.gen1.get(FICHIER)?.subarray(0, 520) ?? []))
    expect(carte.journal).toEqual(commandes)
  })

  // A card that answers 6700 to everything is asked for 224, 112, 56 and so on down to 1; only
  // when no new length is left do errors count, and the fourth ends the read. 6C00 proposes a
  // length of zero, so it counts as an error at once.
  it.each([
    { cas: 'an empty file', octets: 0, recus: 0, raison: 'Fichier vide ou inaccessible (SW=6B00 dès le premier bloc)' },
    { cas: 'a shorter file', octets: 519, recus: 519, raison: 'Fin de fichier (SW=6B00) à l’offset 519' },
    {
      cas: 'a card that refuses every length',
      octets: 0,
      finDeFichier: 0x6700,
      recus: 0,
      raison: 'Erreur APDU répétée à l’offset 0 (SW=6700, tentatives : 4)',
    },
    {
      cas: 'a shorter file whose end is a wrong length',
      octets: 300,
      finDeFichier: 0x6c00,
      recus: 300,
      raison: 'Erreur APDU répétée à l’offset 300 (SW=6c00, tentatives : 4)',
    },
  ] as const)('stops at the end of $cas', async ({ octets, recus, raison, ...pannes }) => {
    const { service } = await fichierSelectionne(octets, { pannes })
    const lecture = await service.readFileByBlocks(0, 620, 520)
    expect(lecture).toMatchObject({ expected: 520, received: recus, complete: false, reason: raison })
  })

  // With 6C10 the lengths are 224, 16, 8, 4 and 2: the first answer gives a new length to try, the
  // next four are counted as errors.
  it.each([{ reponses: ['6C10'] }, { reponses: ['6C20', '6700'] }, { reponses: ['6C10', '6C20', '6982'] }])(
    'gives up when the card answers $reponses for ever',
    async ({ reponses }) => {
      const { service, carte } = await fichierSelectionne(520)
      let commandes = 0
      carte.transmettre = () => {
        // Keeps a read that never gave up from hanging the test; the error then leads to another
        // reason than the expected one.
        if (commandes > 100) throw new Error('Still asking')
        return Buffer.from(reponses[commandes++ % reponses.length] ?? '', 'hex')
      }
      const { reason } = await service.readFileByBlocks(0, 620, 520)
      expect(reason).toMatch(/^Erreur APDU répétée à l’offset 0 .* tentatives : 4/)
    },
  )

  it('reads a file of unknown size to its end', async () => {
    const { service } = await fichierSelectionne(520)
    // Without a size the target is the default maximum of 65535, so even a file read to its end
    // counts as incomplete.
    const lecture = await service.readFileByBlocks()
    expect(lecture).toMatchObject({ expected: 65535, received: 520, complete: false })
    expect(lecture.reason).toBe('Fin de fichier (SW=6B00) à l’offset 520')
  })

  it.each([
    { cas: 'six failed transactions', nombre: 6, raison: null },
    {
      cas: 'seven failed transactions',
      nombre: 7,
      raison: 'Canal CCID désynchronisé (Transaction failed) à l’offset 0, abandon après 6 tentatives',
    },
  ])('after $cas: smaller blocks, longer pauses, the file selected again', async ({ nombre, raison }) => {
    const { service, lecteur, carte } = await fichierSelectionne(520)
    const longueurs = echouerLectures(lecteur, Array.from({ length: nombre }, TRANSACTION_ECHOUEE))
    expect(await service.readFileByBlocks(0, 620, 520)).toMatchObject({ complete: raison === null, reason: raison })
    // Each failure halves the block down to a floor of 16: 224, 112, 56, 28, then 16 from there
    // on.
    expect(longueurs.slice(0, 7)).toEqual([0xe0, 0x70, 0x38, 0x1c, 0x10, 0x10, 0x10])
    // The pause doubles from 100 ms and is capped at 800. A seventh failure gives up without
    // pausing.
    expect(attentes.slice(0, 6)).toEqual([100, 200, 400, 800, 800, 800])
    const selections = carte.journal.filter((commande) => commande.startsWith('00 A4'))
    // Six recoveries, each selecting the application and then the file, since a reset card has
    // lost both.
    expect(selections).toEqual(Array(6).fill(['00 A4 04 0C 06 FF 54 41 43 48 4F', '00 A4 02 0C 02 05 04']).flat())
  })

  it('selects the file again after a recovery that failed half-way', async () => {
    const { service, lecteur } = await fichierSelectionne(520)
    const pannes = [0xb0, 0xa4, 0xb0]
    // In order: a read fails, then the file selection of the recovery (the application selection,
    // with p1 = 04, is let through), then the next read. Only a second recovery that still
    // remembers the file can complete the read.
    lecteur.avantCommande = ([, ins, p1]) => {
      if (ins !== pannes[0] || p1 === 0x04) return
      pannes.shift()
      throw TRANSACTION_ECHOUEE()
    }
    expect(await service.readFileByBlocks(0, 620, 520)).toMatchObject({ complete: true, received: 520 })
  })

  it('keeps the block size that a reader needs after input/output errors', async () => {
    const { service, lecteur, nom } = await fichierSelectionne(520)
    // The code appears in the message as 0x0000045d, by which the block read recognises this kind
    // of failure.
    const erreur = new PcscError('I/O device error', 0x45d)
    let longueurs = echouerLectures(lecteur, [erreur, erreur])
    expect((await service.readFileByBlocks(0, 620, 520)).complete).toBe(true)
    // A quarter each time, with a floor of 32: 224, 56, then 32 instead of 14. The size stays
    // after the errors end.
    expect(longueurs.slice(0, 4)).toEqual([224, 56, 32, 32])

    await service.connect(nom) // at the start of the next read
    longueurs = echouerLectures(lecteur, [erreur, erreur, erreur, erreur])
    expect((await service.readFileByBlocks(0, 620, 520)).reason).toBe(
      'Abandon après 4 erreurs consécutives à l’offset 0 : I/O device error (0x0000045d)',
    )
    expect(longueurs).toEqual([32, 32, 32, 32])

    // Connecting again was not enough to forget the size; an explicit disconnect is.
    await service.disconnect()
    await service.connect(nom)
    expect(service.ioFallbackBlockSize).toBeUndefined()
  })
})

/** Makes the next reads fail; answers the list of the lengths that are asked for from now on. */
function echouerLectures(lecteur: LecteurFactice, erreurs: Error[]): number[] {
  const longueurs: number[] = []
  lecteur.avantCommande = ([, ins, , , le = 0]) => {
    // Selections pass untouched, so a recovery can succeed while reads fail.
    if (ins !== 0xb0) return
    longueurs.push(le)
    // Takes errors from the caller's array in order; once it is empty, reads succeed but their
    // lengths are still recorded.
    const erreur = erreurs.shift()
    if (erreur) throw erreur
  }
  return longueurs
}

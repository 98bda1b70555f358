import { describe, expect, it, onTestFinished } from 'vitest'
import { CarteVirtuelle, type Pannes } from '../../test/card/CarteVirtuelle'
import { type CarteDeTest, carteDeTest } from '../../test/card/carteDeTest'
import { lireBlocs, octetsC1B, verifierSignatures } from '../../test/card/fichierSigne'
import { DddCardProtocol } from './DddCardProtocol'
import { DriverArchive } from './DriverArchive'

/** Downloads the card; the test fails when it was sent anything but what reads it. */
async function telecharger(carte: CarteDeTest, pannes: Pannes = {}) {
  const virtuelle = new CarteVirtuelle(carte, pannes)
  onTestFinished(() => expect(virtuelle.interdites).toEqual([]))
  const progression: number[] = []
  const protocole = new DddCardProtocol(async (commande) => virtuelle.transmettre(commande))
  const archive = new DriverArchive(protocole, (_fichier, pourcentage) => progression.push(pourcentage))
  const { bytes } = await archive.read()
  return { bytes: Buffer.from(bytes), progression, journal: virtuelle.journal }
}

describe('signed download', () => {
  it('reads a first-generation card into a signed card file', async () => {
    const carte = carteDeTest()
    const { bytes, progression } = await telecharger(carte)
    expect(bytes.equals(octetsC1B(carte))).toBe(true)
    expect(progression).toEqual([3, 6, 8, 11, 14, 17, 19, 22, 25, 28, 31, 33, 36])
  })

  it('takes the size of each file from what the card tells of itself', async () => {
    const dimensions = { evenements: 6, defauts: 6, activites: 1024, vehicules: 4, lieux: 4 }
    const { bytes } = await telecharger(carteDeTest({ dimensions }))
    expect(bytes).toHaveLength(4857)
    expect(bytes.toString('hex', 0, 5)).toBe('0002000019')
    expect(bytes.toString('hex', 30, 35)).toBe('0005000008')
  })

  it.each([
    { options: { generation: 2 }, taille: 67_030, signatures: 24, dernier: 81 },
    { options: { generation: 2, version: 2 }, taille: 122_934, signatures: 30, dernier: 97 },
  ] as const)('reads a card with both applications: $taille bytes', async ({ options, ...attendu }) => {
    const { bytes, progression } = await telecharger(carteDeTest(options))
    expect({ taille: bytes.length, signatures: verifierSignatures(bytes), dernier: progression.at(-1) }).toEqual(
      attendu,
    )
  })

  it.each<{ cas: string; pannes: Pannes }>([
    { cas: 'it ends every file with 6B 00', pannes: { finDeFichier: 0x6b00 } },
    { cas: 'it ends every file with 67 00', pannes: { finDeFichier: 0x6700 } },
    { cas: 'it ends every file with 6C 00', pannes: { finDeFichier: 0x6c00 } },
    { cas: 'it ends every file with 62 82', pannes: { finDeFichier: 0x6282 } },
    { cas: 'it hands its signatures out on request (T=0)', pannes: { t0: true } },
    { cas: 'it wants to tell about its applications', pannes: { selectionAvecReponse: true } },
  ])('gives the same file whether $cas', async ({ pannes }) => {
    const carte = carteDeTest({ generation: 2, version: 2 })
    const { bytes } = await telecharger(carte, pannes)
    expect(verifierSignatures(bytes)).toBe(30)
    // Each signature of the second generation is another one.
    const donnees = (octets: Uint8Array) =>
      Buffer.concat(lireBlocs(octets).flatMap(({ type, contenu }) => (type === 3 ? [] : [contenu])))
    expect(donnees(bytes).equals(donnees(octetsC1B(carte)))).toBe(true)
  })

  it.each([0x0521, 0x0507])('leaves out a file that the card may lack: %i', async (fichier) => {
    const carte = carteDeTest()
    carte.gen1.delete(fichier)
    expect((await telecharger(carte)).bytes.equals(octetsC1B(carte))).toBe(true)
  })

  it('reads a card without master file', async () => {
    const carte = carteDeTest()
    const { bytes } = await telecharger(carte, { sansMf: true })
    carte.mf.clear()
    expect(bytes.equals(octetsC1B(carte))).toBe(true)
  })

  it('reads on beyond the first 32,768 bytes of a file', async () => {
    const carte = carteDeTest({ dimensions: { activites: 39_996 }, remplissage: 0xff })
    const { bytes, journal } = await telecharger(carte)
    expect(bytes.equals(octetsC1B(carte))).toBe(true)
    expect(journal).toContain('00 B0 7F 80 80')
    expect(journal).toContain('00 B1 00 00 04 54 02 80 00 7A')
    expect(journal).toContain('00 B1 00 00 04 54 02 9C 40 03')
  })

  it.each<{ cas: string; alterer: (carte: CarteDeTest) => void; pannes?: Pannes; message: string }>([
    {
      cas: 'a version-2 card without link certificate',
      alterer: ({ gen2 }) => gen2?.delete(0xc109),
      message: 'G2 EF_Application_Identification (0501) — EF_Link_Certificate (C109, SW=6A82)',
    },
    {
      cas: 'an unknown structure version',
      alterer: ({ gen2 }) => gen2?.get(0x0501)?.set([2], 2),
      message: 'G2 EF_Application_Identification (0501) — Type de carte ou version de structure non pris en charge.',
    },
    {
      cas: 'two identities on one card',
      alterer: ({ gen2 }) => gen2?.get(0x0520)?.set([0x39], 14),
      message: 'G2 EF_Identification (0520) — La carte a été remplacée ou réinsérée pendant l’export.',
    },
    {
      cas: 'a certificate that is too short',
      alterer: ({ gen2 }) => gen2?.set(0xc101, new Uint8Array(203)),
      message: 'G2 EF_CardSignCertificate (C101) — Lecture incomplète, 203 octets reçus sur 204 attendus.',
    },
    {
      cas: 'a certificate that is too long',
      alterer: ({ gen2 }) => gen2?.set(0xc101, new Uint8Array(342)),
      message:
        'G2 EF_CardSignCertificate (C101) — La fin du fichier annoncée à l’octet 341 ne peut pas être confirmée (SW=9000).',
    },
    {
      cas: 'a certificate that was never written',
      alterer: ({ gen1 }) => gen1.get(0xc108)?.fill(0xff),
      message: 'G1 EF_CA_Certificate (C108) — Certificat de carte ou d’autorité vide.',
    },
    {
      cas: 'a file shorter than announced',
      alterer: ({ gen1 }) => gen1.set(0x0508, new Uint8Array(45)),
      message: 'G1 EF_Control_Activity_Data (0508) — Lecture impossible à l’offset 45 (SW=6B00)',
    },
    {
      cas: 'a file longer than announced',
      alterer: ({ gen1 }) => gen1.set(0x0508, new Uint8Array(47)),
      message:
        'G1 EF_Control_Activity_Data (0508) — La fin du fichier annoncée à l’octet 46 ne peut pas être confirmée (SW=9000).',
    },
    {
      cas: 'a signature of zeros',
      alterer: () => {},
      pannes: { signature: 'nulle' },
      message: 'G1 EF_Application_Identification (0501) — Échec du calcul de la signature — PSO (SW=9000, 128/128)',
    },
    {
      cas: 'a signature cut short',
      alterer: () => {},
      pannes: { signature: 'courte' },
      message: 'G1 EF_Application_Identification (0501) — Échec du calcul de la signature — PSO (SW=9000, 127/128)',
    },
    {
      cas: 'a file that cannot be selected',
      alterer: () => {},
      pannes: { refus: { 1287: 0x6982 } },
      message: 'G1 EF_Current_Usage (0507) — Échec de la sélection de EF_Current_Usage (SW=6982)',
    },
  ])('refuses $cas', async ({ alterer, pannes, message }) => {
    const carte = carteDeTest({ generation: 2, version: 2 })
    alterer(carte)
    await expect(telecharger(carte, pannes)).rejects.toThrow(new Error(message))
  })

  it('refuses a company card', async () => {
    await expect(telecharger(carteDeTest({ type: 'entreprise' }))).rejects.toThrow(
      'G1 EF_Application_Identification (0501)',
    )
  })
})

import { fichierActivites } from './activites'
import { certificatGen1, certificatGen2 } from './certificats'
import {
  type Coordonnees,
  type Dimensions,
  JOURNEES,
  LIEUX,
  type Lieu,
  type OptionsCarte,
  PETITE,
  PLEINE,
  POSITIONS,
  type Position,
  TITULAIRE,
  type Titulaire,
  VEHICULES,
  type Vehicule,
} from './description'
import { bcd, nom, plaque, remplir, texte, u8, u16, u24, u32 } from './octets'

/** Elementary files by identifier. Tests may change or remove them. */
export type Fichiers = Map<number, Uint8Array>

export interface CarteDeTest {
  mf: Fichiers
  gen1: Fichiers
  gen2?: Fichiers
}

/**
 * The files of a driver card. Without options it is a first-generation card with three days of May 2024;
 * `{ generation: 2 }` is the same driver's newer card.
 */
export function carteDeTest(options: OptionsCarte = {}): CarteDeTest {
  const contenu = new Contenu(options)
  return {
    mf: new Map([
      [0x0002, Uint8Array.from([0, ...texte('SN000001', 8), ...texte('E1-TEST1', 8), 1, ...texte('VLM01', 5), 0, 1])],
      [0x0005, Uint8Array.from([...u32(1), ...u32(0x56_4c_4d_01)])],
    ]),
    gen1: options.type === 'entreprise' ? contenu.applicationEntreprise() : contenu.applicationGen1(),
    ...(options.generation === 2 && { gen2: contenu.applicationGen2(options.version ?? 1) }),
  }
}

/** How many days `decalage` has to move a card so that its last day is yesterday. */
export function decalageJusquHier(maintenant: Date): number {
  const dernier = Date.parse(`${JOURNEES.at(-1)?.date}T00:00Z`)
  return Math.floor((maintenant.getTime() - dernier) / 86_400_000) - 1
}

class Contenu {
  private readonly titulaire: Titulaire
  private readonly dimensions: Dimensions
  private readonly vehicules: readonly Vehicule[]
  private readonly lieux: readonly Lieu[]
  private readonly remplissage: number

  constructor(private readonly options: OptionsCarte) {
    this.titulaire = { ...TITULAIRE, ...options.titulaire }
    this.dimensions = { ...(options.generation === 2 ? PLEINE : PETITE), ...options.dimensions }
    this.vehicules = options.vehicules ?? VEHICULES
    this.lieux = options.lieux ?? LIEUX
    this.remplissage = options.remplissage ?? 0x00
  }

  applicationGen1(): Fichiers {
    const { evenements, defauts, activites, vehicules, lieux } = this.dimensions
    return new Map([
      [0xc100, certificatGen1()],
      [0xc108, certificatGen1()],
      [0x0501, Uint8Array.from([1, 0, 0, evenements, defauts, ...u16(activites), ...u16(vehicules), ...u8(lieux)])],
      ...this.fichiersCommuns(1),
      [0x0502, this.fichier([], 6 * evenements * 24)],
      [0x0505, this.fichier(this.cyclique(u16, this.vehicules.map(this.vehicule), vehicules), 2 + 31 * vehicules)],
      [0x0506, this.fichier(this.cyclique(u8, this.lieux.map(this.lieu), lieux), 1 + 10 * lieux)],
      [0x0522, this.fichier([], 280)],
    ])
  }

  applicationGen2(version: 1 | 2): Fichiers {
    const { evenements, defauts, activites, vehicules, lieux } = this.dimensions
    const [positions, conditions, unites] = [336, 112, 200]
    const [passages, chargements, natures] = [0x0460, 0x0658, 0x0150]
    const avecChassis = this.vehicules.filter(({ numeroChassis }) => numeroChassis)
    const positionsLues = this.options.positions ?? POSITIONS
    return new Map([
      [0xc100, certificatGen2('carte')],
      [0xc101, certificatGen2('carte')],
      [0xc108, certificatGen2('autorite')],
      [0xc109, certificatGen2('autorite')],
      [
        0x0501,
        Uint8Array.from([
          ...[1, 1, version - 1, evenements, defauts],
          ...[activites, vehicules, lieux, positions, conditions, unites].flatMap(u16),
        ]),
      ],
      ...this.fichiersCommuns(2),
      [0x0502, this.fichier([], 11 * evenements * 24)],
      [0x0505, this.fichier(this.cyclique(u16, avecChassis.map(this.vehiculeGen2), vehicules), 2 + 48 * vehicules)],
      [0x0506, this.fichier(this.cyclique(u16, this.lieux.map(this.lieuGen2), lieux), 2 + 21 * lieux)],
      [0x0522, this.fichier(u16(0), 2 + 5 * conditions)],
      [0x0523, this.fichier(u16(0), 2 + 10 * unites)],
      [0x0524, this.fichier(this.cyclique(u16, positionsLues.map(this.position), positions), 2 + 18 * positions)],
      ...(version === 2
        ? ([
            [0x0525, Uint8Array.from([...[8, passages, chargements, natures].flatMap(u16), 0x0c, 0x00])],
            [0x0526, this.fichier(u16(0), 2 + 5 * lieux)],
            [0x0527, this.fichier(u16(0), 2 + 5 * positions)],
            [0x0528, this.fichier(u16(0), 2 + 17 * passages)],
            [0x0529, this.fichier(u16(0), 2 + 20 * chargements)],
            [0x0530, this.fichier(u16(0), 2 + 5 * natures)],
          ] as const)
        : []),
    ])
  }

  /** A haulier's own card answers to the same application identifier. */
  applicationEntreprise(): Fichiers {
    const { nation, nom: societe } = this.titulaire
    return new Map([
      [0xc100, certificatGen1()],
      [0xc108, certificatGen1()],
      [0x0501, Uint8Array.from([4, 0, 0, ...u16(230)])],
      [
        0x0520,
        Uint8Array.from([
          ...this.debutIdentification(),
          ...nom(societe),
          ...nom('1 RUE DU PORT'),
          ...texte(nation === 17 ? 'fr' : 'en', 2),
        ]),
      ],
    ])
  }

  /** The files that have the same layout in both applications. */
  private fichiersCommuns(generation: 1 | 2): [number, Uint8Array][] {
    const { activites, defauts } = this.dimensions
    const { nation, naissance, numero, dernierTelechargement } = this.titulaire
    const dernier = this.vehicules.at(-1)
    const usage = dernier ? [...this.instant(dernier.debut), ...plaque(nation, dernier.immatriculation)] : []
    const journees = (this.options.journees ?? JOURNEES).flatMap(({ gen2, ...journee }) => {
      const changements = generation === 2 && gen2 !== undefined ? gen2 : journee.changements
      return changements ? [{ ...journee, changements, jour: this.secondes(journee.date) }] : []
    })
    return [
      [
        0x0520,
        Uint8Array.from([
          ...this.debutIdentification(),
          ...nom(this.titulaire.nom),
          ...nom(this.titulaire.prenoms),
          ...bcd(naissance.replaceAll('-', '')),
          ...texte('fr', 2),
        ]),
      ],
      [0x050e, Uint8Array.from(dernierTelechargement ? this.instant(dernierTelechargement) : u32(0))],
      [0x0521, Uint8Array.from([...nom('PREFECTURE DE TEST'), nation, ...texte(numero, 16)])],
      [0x0503, this.fichier([], 2 * defauts * 24)],
      [0x0504, fichierActivites(journees, activites, this.remplissage)],
      [0x0507, this.fichier(usage, 19)],
      [0x0508, this.fichier([], 46)],
    ]
  }

  /** The 65 bytes with which every kind of card begins its identification. */
  private debutIdentification(): number[] {
    const { nation, numero, indices, delivrance, expiration } = this.titulaire
    return [
      nation,
      ...texte(numero, 14),
      ...texte(indices, 2),
      ...nom('AUTORITE DE TEST'),
      ...this.instant(delivrance),
      ...this.instant(delivrance),
      ...this.instant(expiration),
    ]
  }

  private readonly vehicule = ({ immatriculation, debut, fin, kmDebut, kmFin }: Vehicule, index: number): number[] => [
    ...u24(kmDebut),
    ...u24(kmFin),
    ...this.instant(debut),
    ...this.instant(fin),
    ...plaque(this.titulaire.nation, immatriculation),
    ...bcd(String(index + 1).padStart(4, '0')),
  ]

  private readonly vehiculeGen2 = (vehicule: Vehicule, index: number): number[] => [
    ...this.vehicule(vehicule, index),
    ...texte(vehicule.numeroChassis ?? '', 17),
  ]

  private readonly lieu = ({ instant, type, km }: Lieu): number[] => [
    ...this.instant(instant),
    type,
    this.titulaire.nation,
    0,
    ...u24(km),
  ]

  private readonly lieuGen2 = (lieu: Lieu): number[] => [
    ...this.lieu(lieu),
    ...this.releveGnss(lieu.instant, lieu.coordonnees),
  ]

  private readonly position = ({ instant, km, coordonnees }: Position): number[] => [
    ...this.instant(instant),
    ...this.releveGnss(instant, coordonnees),
    ...u24(km),
  ]

  private releveGnss(instant: string, [latitude, longitude]: Coordonnees): number[] {
    return [...this.instant(instant), 12, ...u24(latitude), ...u24(longitude)]
  }

  /** The index of the newest record, then the records; the card begins again at the first place when all are taken. */
  private cyclique(pointeur: (index: number) => number[], enregistrements: number[][], places: number): number[] {
    const rangs: number[][] = []
    for (const [i, enregistrement] of enregistrements.entries()) {
      if (places > 0) rangs[i % places] = enregistrement
    }
    return [...pointeur(places > 0 ? Math.max(0, enregistrements.length - 1) % places : 0), ...rangs.flat()]
  }

  private fichier(octets: readonly number[], taille: number): Uint8Array {
    return remplir(octets, taille, this.remplissage)
  }

  private instant(texteUtc: string): number[] {
    return u32(this.secondes(texteUtc))
  }

  private secondes(texteUtc: string): number {
    const jour = texteUtc.length === 10 ? `${texteUtc} 00:00` : texteUtc
    return Date.parse(`${jour.replace(' ', 'T')}Z`) / 1000 + (this.options.decalage ?? 0) * 86_400
  }
}

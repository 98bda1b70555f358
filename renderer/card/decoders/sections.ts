import { FileIds } from '../../../shared/fichiersCarte'
import { extraireIdentiteCarte, type IdentiteCarte } from '../../../shared/identiteCarte'
import { CARTE_CONDUCTEUR } from './identification'
import { estRenseigne, lireEntier } from './octets'
import type { Generation } from './vehicules'

/**
 * A signed card file (C1B, DDD) is a row of sections: identifier, type and length, then the bytes of one card file or
 * its signature.
 */
export interface SectionTLV {
  tag: number
  generation: Generation
  data: Uint8Array
}

/** The files that are kept; all others are stepped over. */
const CONSERVES = [
  'ICC',
  'IC',
  'APPLICATION_IDENTIFICATION',
  'IDENTIFICATION',
  'DRIVING_LICENSE_INFO',
  'EVENTS_DATA',
  'FAULTS_DATA',
  'DRIVER_ACTIVITY_DATA',
  'VEHICLES_USED',
  'PLACES',
  'CURRENT_USAGE',
  'CONTROL_ACTIVITY_DATA',
  'SPECIFIC_CONDITIONS',
  'CARD_DOWNLOAD',
] as const

const SECTIONS = new Map<number, string>(CONSERVES.map((nom) => [FileIds[nom], `EF_${nom}`]))

export const getSectionName = (tag: number) => SECTIONS.get(tag)

const EN_TETE = 5
const DONNEES_GEN1 = 0
const DONNEES_GEN2 = 2

/** The card's files, one section for each identifier. */
export const extraireSectionsTLV = (octets: Uint8Array): SectionTLV[] => filtrerSections(lireSections(octets).sections)

/** A file that ends in the middle of a section. */
export interface Coupure {
  tag: number
  recus: number
  attendus: number
}

/** All sections in their order, those of both generations, and where the file was cut. */
export function lireSections(octets: Uint8Array): { sections: SectionTLV[]; coupure: Coupure | null } {
  const sections: SectionTLV[] = []
  let coupure: Coupure | null = null
  for (let debut = 0; debut + EN_TETE <= octets.length; ) {
    const [tag, type, longueur] = [
      lireEntier(octets, debut, 2),
      octets[debut + 2] ?? 0,
      lireEntier(octets, debut + 3, 2),
    ]
    const fin = debut + EN_TETE + longueur
    if (type > 3 || longueur === 0 || fin > octets.length) {
      if (type <= 3 && longueur > 0) {
        coupure = { tag, recus: octets.length - debut - EN_TETE, attendus: longueur }
      }
      console.warn(`[C1B Parser] En-tête TLV invalide ou tronqué à l'octet ${debut} ; arrêt de la lecture`)
      break
    }
    if (SECTIONS.has(tag) && (type === DONNEES_GEN1 || type === DONNEES_GEN2)) {
      const generation = type === DONNEES_GEN1 ? 1 : 2
      sections.push({ tag, generation, data: octets.subarray(debut + EN_TETE, fin) })
    }
    debut = fin
  }
  return { sections, coupure }
}

/** A file may hold one identifier twice, once for each generation and sometimes more: the first that says something wins. */
function filtrerSections(sections: readonly SectionTLV[]): SectionTLV[] {
  return [...new Set(sections.map(({ tag }) => tag))].flatMap((tag) => {
    const candidates = sections
      .filter((section) => section.tag === tag)
      .sort((a, b) => a.generation - b.generation || b.data.length - a.data.length)
    const identifiee =
      tag === FileIds.IDENTIFICATION && candidates.find(({ data }) => extraireIdentiteCarte(data) !== null)
    return identifiee || candidates.find(({ data }) => estRenseigne(data)) || candidates.slice(0, 1)
  })
}

/** The text that tells why a file is refused, or null for a driver's card file. */
export function validerFichierC1B(octets: Uint8Array): string | null {
  if (octets.length < 10) return 'readerMessages.shortCardFile'
  const sections = extraireSectionsTLV(octets)
  if (sections.length === 0) return 'readerMessages.noTlv'
  const taille = trouverSection(sections, FileIds.IDENTIFICATION)?.length
  if (taille === undefined) return 'readerMessages.missingEf'
  return taille < 100 || taille > 200 ? 'readerMessages.invalidEf' : null
}

export const trouverSection = (sections: readonly SectionTLV[], fichier: number): Uint8Array | undefined =>
  sections.find(({ tag }) => tag === fichier)?.data

/** False for the card of a company, a workshop or an authority, which has the same files. */
export function estCarteConducteur(sections: readonly SectionTLV[]): boolean {
  const application = trouverSection(sections, FileIds.APPLICATION_IDENTIFICATION)
  return application === undefined || application[0] === CARTE_CONDUCTEUR
}

export function identiteCarteImportee(sections: readonly SectionTLV[]): IdentiteCarte | null {
  return estCarteConducteur(sections)
    ? extraireIdentiteCarte(trouverSection(sections, FileIds.IDENTIFICATION) ?? [])
    : null
}

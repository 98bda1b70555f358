import type { FicheConducteur } from '../../../shared/conducteurs'
import { FileIds } from '../../../shared/fichiersCarte'
import type { IdentiteCarte } from '../../../shared/identiteCarte'
import type { ActiviteParsee, VehiculeCarte } from '../../store/conversionActivites'
import { parserHistoriqueCarte } from './historique'
import { parserApplicationIdentification, parserIdentificationConducteur } from './identification'
import {
  type Coupure,
  extraireSectionsTLV,
  getSectionName,
  identiteCarteImportee,
  lireSections,
  type SectionTLV,
  trouverSection,
} from './sections'
import type { Generation } from './vehicules'

/** What a card file tells; nothing of it is stored yet. */
export interface ResultatFichierCarte {
  /** Null without a readable card number. */
  conducteur: FicheConducteur | null
  /** Null for anything but a driver's card. */
  identiteCarte: IdentiteCarte | null
  activites: ActiviteParsee[]
  vehicules: VehiculeCarte[]
  sections: SectionTLV[]
  /** Set when the file was cut before the end of the activities: what it holds of them must not be stored. */
  manque: Omit<Coupure, 'tag'> | null
}

/** Decodes a valid card file. */
export function decoderFichierC1B(octets: Uint8Array, fuseau: string): ResultatFichierCarte {
  const sections = extraireSectionsTLV(octets)
  const resultat: ResultatFichierCarte = {
    conducteur: null,
    identiteCarte: identiteCarteImportee(sections),
    activites: [],
    vehicules: [],
    sections,
    manque: null,
  }
  for (const { tag, generation, data } of sections) {
    console.log(`[C1B Parser] ${getSectionName(tag)}: génération ${generation}, ${data.length} octets`)
    if (tag === FileIds.IDENTIFICATION) resultat.conducteur = parserIdentificationConducteur(data)
  }
  const { sections: toutes, coupure } = lireSections(octets)
  const fichiers = (generation: Generation) => ({
    activites: choisir(toutes, FileIds.DRIVER_ACTIVITY_DATA, generation),
    vehicules: choisir(toutes, FileIds.VEHICLES_USED, generation),
  })
  const historique = parserHistoriqueCarte(fichiers(1), fichiers(2), fuseau)
  return { ...resultat, ...historique, manque: mesurerManque(toutes, coupure) }
}

function mesurerManque(sections: readonly SectionTLV[], coupure: Coupure | null): ResultatFichierCarte['manque'] {
  if (trouverSection(sections, FileIds.DRIVER_ACTIVITY_DATA)) return null
  if (coupure?.tag === FileIds.DRIVER_ACTIVITY_DATA) return coupure
  const dimensions = parserApplicationIdentification(
    trouverSection(sections, FileIds.APPLICATION_IDENTIFICATION) ?? new Uint8Array(),
  )
  return { recus: 0, attendus: dimensions ? dimensions.activityStructureLength + 4 : 0 }
}

/** The longest section of a card file in one generation: some programs write it twice, once empty. */
const choisir = (sections: readonly SectionTLV[], fichier: number, generation: Generation) =>
  sections
    .filter((section) => section.tag === fichier && section.generation === generation)
    .sort((a, b) => b.data.length - a.data.length)[0]?.data

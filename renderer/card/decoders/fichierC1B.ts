import type { FicheConducteur } from '../../../shared/conducteurs'
import { FileIds } from '../../../shared/fichiersCarte'
import type { IdentiteCarte } from '../../../shared/identiteCarte'
import type { ActiviteParsee, VehiculeCarte } from '../../store/conversionActivites'
import { parserActivites, trierChronologiquement } from './activites'
import { parserIdentificationConducteur } from './identification'
import { extraireSectionsTLV, getSectionName, identiteCarteImportee, type SectionTLV } from './sections'
import { parserVehicules } from './vehicules'

/** What a card file tells; nothing of it is stored yet. */
export interface ResultatFichierCarte {
  /** Null without a readable card number. */
  conducteur: FicheConducteur | null
  /** Null for anything but a driver's card. */
  identiteCarte: IdentiteCarte | null
  activites: ActiviteParsee[]
  vehicules: VehiculeCarte[]
  sections: SectionTLV[]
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
  }
  for (const { tag, generation, data } of sections) {
    console.log(`[C1B Parser] ${getSectionName(tag)}: génération ${generation}, ${data.length} octets`)
    if (tag === FileIds.IDENTIFICATION) resultat.conducteur = parserIdentificationConducteur(data)
    if (tag === FileIds.DRIVER_ACTIVITY_DATA) {
      resultat.activites = trierChronologiquement(parserActivites(data, fuseau))
    }
    if (tag === FileIds.VEHICLES_USED) resultat.vehicules = parserVehicules(data, generation)
  }
  return resultat
}

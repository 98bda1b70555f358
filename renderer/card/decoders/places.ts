import { DISPOSITIONS, type Disposition, tailleFichier } from '../../../shared/fichiersCarte'
import { normaliserSite, type PositionGnss, parTemps, positionConnue, type SiteCarte } from '../../store/places'
import { instantVraisemblable } from './instants'
import { lireEntier, type Octets } from './octets'

/** Where daily work periods began and ended, and the positions of second-generation cards. Times in seconds. */

export const tailleAttendueGnss = (nombre: number) => tailleFichier(DISPOSITIONS.GNSS_PLACES[2], nombre)
export const tailleAttendueSites = (nombre: number, generation: 1 | 2) =>
  tailleFichier(DISPOSITIONS.PLACES[generation], nombre)

/** Number of records of both files, as the second-generation application identification announces them. */
export const lireNombrePlacesGen2 = (identification: Octets) => lireNombre(identification, 9)
export const lireNombreEnregistrementsGnss = (identification: Octets) => lireNombre(identification, 11)

const lireNombre = (octets: Octets, debut: number) => (octets.length < debut + 2 ? 0 : lireEntier(octets, debut, 2))

/** Decimal degrees of a coordinate that the card writes as ±DDDMMm: degrees, then minutes with one decimal. */
export function degresDepuisDdmm(valeur: number): number {
  const absolue = Math.abs(valeur)
  const degres = Math.floor(absolue / 1000) + (absolue % 1000) / 10 / 60
  return valeur < 0 ? -degres : degres
}

const lireDegres = (octets: Octets, debut: number) => {
  const valeur = lireEntier(octets, debut, 3)
  return degresDepuisDdmm(valeur < 0x800000 ? valeur : valeur - 0x1000000)
}

export const enregistrementExploitable = ({ timestamp, latitude, longitude }: PositionGnss): boolean =>
  positionConnue(latitude, longitude) && instantVraisemblable(timestamp)

export function parserPlacesGnss(octets: Octets): PositionGnss[] {
  const lues = decouper(octets, DISPOSITIONS.GNSS_PLACES[2]).map((debut) => ({
    timestamp: lireEntier(octets, debut, 4),
    timestampGnss: lireEntier(octets, debut + 4, 4),
    precision: lireEntier(octets, debut + 8, 1),
    latitude: lireDegres(octets, debut + 9),
    longitude: lireDegres(octets, debut + 12),
    odometre: lireEntier(octets, debut + 15, 3),
  }))
  if (lues.length === 0) return []
  const positions = lues.filter(enregistrementExploitable).sort(parTemps)
  const occupes = lues.filter(({ timestamp }) => timestamp !== 0 && timestamp !== 0xffffffff)
  const ecartes = occupes.length - positions.length
  if (ecartes > 0) {
    console.warn(`[parserPlacesGnss] ${ecartes} enregistrement(s) écarté(s) : position ou horodatage hors plage`)
  }
  console.log(`[parserPlacesGnss] ${positions.length} position(s) GNSS lue(s)`)
  return positions
}

export function parserPlacesSites(octets: Octets, generation: 1 | 2): SiteCarte[] {
  return decouper(octets, DISPOSITIONS.PLACES[generation])
    .flatMap((debut) => {
      const site: SiteCarte = {
        timestamp: lireEntier(octets, debut, 4),
        type: lireEntier(octets, debut + 4, 1),
        pays: lireEntier(octets, debut + 5, 1),
        region: lireEntier(octets, debut + 6, 1),
        odometre: lireEntier(octets, debut + 7, 3),
        ...(generation === 2 && {
          timestampGnss: lireEntier(octets, debut + 10, 4),
          precision: lireEntier(octets, debut + 14, 1),
          latitude: lireDegres(octets, debut + 15),
          longitude: lireDegres(octets, debut + 18),
        }),
      }
      return (instantVraisemblable(site.timestamp) && normaliserSite(site)) || []
    })
    .sort(parTemps)
}

/** The offset of every whole record behind the header. */
const decouper = (octets: Octets, { entete, largeur }: Disposition): number[] =>
  Array.from({ length: Math.max(0, Math.floor((octets.length - entete) / largeur)) }, (_, i) => entete + i * largeur)

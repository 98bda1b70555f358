import {
  estSignalementEvenement,
  type Gravite,
  type InfoInfraction,
  obtenirInfoInfraction,
} from '../analysis/catalogue'
import { comparerTextes, type EvenementReglementaire } from '../analysis/engine/evenement'
import { formaterDureeInfraction } from '../analysis/libelles'

/** An event with what the page says of it. */
export interface EvenementAffiche {
  event: EvenementReglementaire
  info: InfoInfraction
  duree: string
  estSignalement: boolean
}

/** The events of one local day; only infractions count for its colour. */
export interface JourInfractions {
  infractions: EvenementAffiche[]
  nombreInfractions: number
  nombreSignalements: number
  maxGravite?: Gravite
}

export const GRAVITES = ['suspecte', 'mineure', 'serieuse', 'tres_serieuse'] as const satisfies Gravite[]

/** A driver exempt from the European driving and rest rules sees nothing of them. */
export function decrireEvenements(
  evenements: readonly EvenementReglementaire[],
  exemptRSE: boolean,
  langue: string,
): EvenementAffiche[] {
  return evenements
    .map((event) => ({
      event,
      info: obtenirInfoInfraction(event),
      duree: formaterDureeInfraction(event, langue),
      estSignalement: estSignalementEvenement(event),
    }))
    .filter(({ info }) => !(exemptRSE && info.estRSE))
}

/** The driver's day on which an event starts, YYYY-MM-DD. */
export const jourDe = ({ DateHeureDebutLocale }: EvenementReglementaire) => DateHeureDebutLocale.slice(0, 10)

export function grouperParJour(evenements: readonly EvenementAffiche[]): Map<string, JourInfractions> {
  const infractionsParJour = new Map<string, JourInfractions>()
  for (const evenement of evenements) {
    const cle = jourDe(evenement.event)
    const jour = infractionsParJour.get(cle) ?? { infractions: [], nombreInfractions: 0, nombreSignalements: 0 }
    infractionsParJour.set(cle, jour)
    jour.infractions.push(evenement)
    if (evenement.estSignalement) {
      jour.nombreSignalements++
      continue
    }
    jour.nombreInfractions++
    const { gravite } = evenement.info
    if (!jour.maxGravite || GRAVITES.indexOf(gravite) > GRAVITES.indexOf(jour.maxGravite)) jour.maxGravite = gravite
  }
  return infractionsParJour
}

/** Whatever its measures say, a notice to verify is no infraction. */
const classer = ({ estSignalement, info }: EvenementAffiche): Gravite => (estSignalement ? 'suspecte' : info.gravite)

export function compterParGravite(evenements: readonly EvenementAffiche[]): Record<Gravite, number> {
  const nombres = { suspecte: 0, mineure: 0, serieuse: 0, tres_serieuse: 0 }
  for (const evenement of evenements) nombres[classer(evenement)]++
  return nombres
}

/** The events of one severity, the latest first. */
export const listerParGravite = (evenements: readonly EvenementAffiche[], gravite: Gravite): EvenementAffiche[] =>
  evenements
    .filter((evenement) => classer(evenement) === gravite)
    .sort((a, b) => comparerTextes(b.event.DateHeureDebutLocale, a.event.DateHeureDebutLocale))

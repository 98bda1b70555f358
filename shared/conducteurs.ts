import { type NumeroCarte, verifierNumeroCarte } from './numeroCarte'

/** A driver, as the registry and the driver's folder hold him. */
export interface FicheConducteur {
  /** 0 in a record just decoded from a card. */
  Id: number
  /** 10 to 14 letters and digits: also the name of the driver's folder. */
  NumeroCarteConduite: NumeroCarte
  Nom: string
  Prenom: string
  DateNaissance: string
  /** ISO 3166 alpha-2, or "XX" and the card's nation code in two hexadecimal digits. */
  PaysEmission: string
  DateDelivranceCarte: string
  DateExpirationCarte: string
  DateCreation: string
  DateModification: string
  /** The last official download that the card tells of; absent until it was read here for the first time. */
  DateDernierTelechargement?: string
  /** When the card was last read whole here; or the last day that came from a computer where it was read later. */
  DateDerniereLecture?: string
}

/** When the card was last read, here or officially; empty when nobody knows. */
export const derniereLecture = ({
  DateDernierTelechargement = '',
  DateDerniereLecture = '',
}: FicheConducteur): string =>
  DateDernierTelechargement > DateDerniereLecture ? DateDernierTelechargement : DateDerniereLecture

/** The driver's folder in his account on the server: earlier versions knew only the ASCII letters of his name. */
export function dossierCloud(numeroCarte: string, nom: string): string {
  const ascii = nom.replace(/[^ -~]/g, '').trim()
  return `${numeroCarte}_${ascii.toUpperCase()}`
}

export const carteDuDossier = (dossier: string): NumeroCarte => verifierNumeroCarte(dossier.split('_')[0])

/** The driver with exactly this card in a registry: a list, or the single record of an older folder. */
export function trouverFicheConducteur(contenu: unknown, numeroCarte: NumeroCarte): FicheConducteur | null {
  const fiches = Array.isArray(contenu) ? contenu : [contenu]
  return fiches.find((fiche) => fiche?.NumeroCarteConduite === numeroCarte) ?? null
}

import { type NumeroCarte, verifierNumeroCarte } from '../shared/numeroCarte'

/** Any other card number that a test needs. */
export const numeroCarte = (texte: string): NumeroCarte => verifierNumeroCarte(texte)

/** The number of the test card, which is Jean's. */
export const CARTE = numeroCarte('TEST0000000012')

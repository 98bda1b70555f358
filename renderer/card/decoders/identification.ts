import type { FicheConducteur } from '../../../shared/conducteurs'
import { deuxChiffres } from '../../../shared/deuxChiffres'
import { TAILLE_IDENTIFICATION } from '../../../shared/fichiersCarte'
import { offsetIdentification } from '../../../shared/identiteCarte'
import { estNumeroCarte } from '../../../shared/numeroCarte'
import { paysParNation } from '../../../shared/pays'
import { lireEntier, type Octets } from './octets'

/** Who a card belongs to, and how much room it has. */

const TAILLE_NOM = 36

/** The driver in EF_Identification, also when its end is missing; null without a readable card number. */
export function parserIdentificationConducteur(donnees: Octets): FicheConducteur | null {
  const debut = offsetIdentification(donnees)
  const attendu = debut + TAILLE_IDENTIFICATION
  if (donnees.length < attendu) {
    console.warn(`Données peut-être incomplètes: ${attendu} octets attendus, ${donnees.length} reçus`)
  }
  const numero = lireNumeroCarte(donnees, debut + 1)
  if (numero.length < 10 || !estNumeroCarte(numero)) {
    console.error('Numéro de carte invalide:', numero)
    return null
  }
  const nation = donnees[debut] ?? 0
  const maintenant = new Date().toISOString()
  return {
    Id: 0,
    NumeroCarteConduite: numero,
    Nom: lireNom(donnees, debut + 65),
    Prenom: lireNom(donnees, debut + 101),
    DateNaissance: lireDateBCD(donnees, debut + 137),
    PaysEmission: paysParNation[nation] ?? `XX${nation.toString(16).padStart(2, '0')}`,
    DateDelivranceCarte: lireTimeReal(donnees, debut + 53),
    DateExpirationCarte: lireTimeReal(donnees, debut + 61),
    DateCreation: maintenant,
    DateModification: maintenant,
  }
}

/** Whether the card says when it was issued; the decoded record then holds that day, and today's otherwise. */
export function delivranceConnue(donnees: Octets): boolean {
  return lireDateCarte(donnees, offsetIdentification(donnees) + 53) !== null
}

function lireNumeroCarte(donnees: Octets, debut: number): string {
  const caracteres = String.fromCharCode(...Array.from({ length: 14 }, (_, i) => donnees[debut + i] ?? 0))
  return /^[0-9A-Za-z]*/.exec(caracteres)?.[0] ?? ''
}

/** The text up to the first zero, in the code page that the byte before it names: 0 when there is no name. */
function lireNom(donnees: Octets, debut: number): string {
  const [page, ...octets] = Array.from({ length: TAILLE_NOM }, (_, i) => donnees[debut + i] ?? 0)
  if (!page) return ''
  // Some cards fill up with 0xff, which within a name is a letter.
  const ecrits = Uint8Array.from(octets.slice(0, octets.findLastIndex((octet) => octet !== 0xff) + 1))
  const [texte = ''] = creerDecodeur(page).decode(ecrits).split('\0', 1)
  return texte.replace(/\p{C}/gu, '').trim()
}

/** Most numbers of code pages are parts of ISO 8859; one that nobody knows is read as the first of them. */
function creerDecodeur(page: number): TextDecoder {
  try {
    return new TextDecoder({ 80: 'koi8-r', 85: 'koi8-u' }[page] ?? `iso-8859-${page}`)
  } catch {
    return new TextDecoder('iso-8859-1')
  }
}

/** The day of a card time; today when the card has none. */
const lireTimeReal = (donnees: Octets, debut: number): string => lireDateCarte(donnees, debut) ?? aujourdhui()

function lireDateCarte(donnees: Octets, debut: number): string | null {
  if (debut + 4 > donnees.length) return null
  const date = new Date(lireEntier(donnees, debut, 4) * 1000)
  const annee = date.getUTCFullYear()
  return annee >= 2000 && annee <= 2050 ? formaterDateLocale(annee, date.getUTCMonth() + 1, date.getUTCDate()) : null
}

/** A day that the card writes in decimal digits, century first. */
function lireDateBCD(donnees: Octets, debut: number): string {
  if (debut + 4 > donnees.length) return aujourdhui()
  const [siecle = 0, annee = 0, mois = 0, jour = 0] = Array.from({ length: 4 }, (_, i) => {
    const octet = donnees[debut + i] ?? 0
    return (octet >> 4) * 10 + (octet & 0x0f)
  })
  return formaterDateLocale(siecle * 100 + annee, mois, jour)
}

function aujourdhui(): string {
  const date = new Date()
  return formaterDateLocale(date.getFullYear(), date.getMonth() + 1, date.getDate())
}

function formaterDateLocale(annee: number, mois: number, jour: number): string {
  return `${annee}-${deuxChiffres(mois)}-${deuxChiffres(jour)}`
}

/** What a driver card has room for, as its EF_Application_Identification tells. */
export interface DimensionsCarte {
  /** 1 for a driver card. */
  typeOfTachographCardId: number
  noOfEventsPerType: number
  noOfFaultsPerType: number
  /** Bytes of the activity buffer. */
  activityStructureLength: number
  noOfCardVehicleRecords: number
  /** First generation only; the second has its own counts. */
  noOfCardPlaceRecords: number
}

export const CARTE_CONDUCTEUR = 1

/** Both generations begin with the same ten bytes. */
export function parserApplicationIdentification(donnees: Octets): DimensionsCarte | null {
  if (donnees.length < 10) return null
  return {
    typeOfTachographCardId: lireEntier(donnees, 0, 1),
    noOfEventsPerType: lireEntier(donnees, 3, 1),
    noOfFaultsPerType: lireEntier(donnees, 4, 1),
    activityStructureLength: lireEntier(donnees, 5, 2),
    noOfCardVehicleRecords: lireEntier(donnees, 7, 2),
    noOfCardPlaceRecords: lireEntier(donnees, 9, 1),
  }
}

/** The size of a file as the answer to its selection announces it; 0 when it does not. */
export function extraireTailleFichierDepuisFCI(fciData: Octets | undefined): number {
  if (!fciData || fciData.length < 2 || fciData[0] !== 0x62) return 0
  const fin = Math.min(2 + (fciData[1] ?? 0), fciData.length)
  for (let i = 2; i + 2 <= fin; ) {
    const [etiquette, taille = 0] = [fciData[i], fciData[i + 1]]
    const suivant = i + 2 + taille
    if (suivant > fin) return 0
    if (etiquette === 0x80 || etiquette === 0x81) {
      return Array.from({ length: taille }, (_, j) => fciData[i + 2 + j] ?? 0).reduce((n, octet) => n * 256 + octet, 0)
    }
    i = suivant
  }
  return 0
}

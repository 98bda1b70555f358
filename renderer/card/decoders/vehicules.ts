import { DISPOSITIONS } from '../../../shared/fichiersCarte'
import type { VehiculeCarte } from '../../store/conversionActivites'
import { normaliserImmatriculation } from '../../store/vehicules'
import { AN_2000 } from './instants'
import { lireEntier, type Octets } from './octets'

export type Generation = 1 | 2

/** 2033-05-18 03:33:20 UTC. */
const DERNIER_USAGE_MAX = 2_000_000_000
const DISTANCE_MAX_KM = 1_000_000

/** The vehicles of a card read: a use that both generations hold counts once, as the first one tells it. */
export function parserUsagesVehiculesCarte(gen1: Octets = [], gen2: Octets = []): VehiculeCarte[] {
  const usages = new Map<string, VehiculeCarte>()
  for (const usage of [...parserVehicules(gen1, 1), ...parserVehicules(gen2, 2)]) {
    const { immatriculation, premierUsage, dernierUsage } = usage
    const cle = `${normaliserImmatriculation(immatriculation)}|${premierUsage}|${dernierUsage}`
    if (!usages.has(cle)) usages.set(cle, usage)
  }
  return [...usages.values()].sort((a, b) => a.premierUsage - b.premierUsage)
}

/** The vehicles in a file of a card, in its order. */
export function parserVehicules(donnees: Octets, generation: Generation = 1): VehiculeCarte[] {
  const taille = DISPOSITIONS.VEHICLES_USED[generation].largeur
  const vehicules = lireGrille(donnees, generation)
  // A record read one byte off can look like another, plausible one: only a file of odd length is searched.
  return vehicules.length > 0 || (donnees.length - 2) % taille === 0 ? vehicules : chercher(donnees, taille)
}

function lireGrille(octets: Octets, generation: Generation): VehiculeCarte[] {
  const taille = DISPOSITIONS.VEHICLES_USED[generation].largeur
  const vehicules: VehiculeCarte[] = []
  const plusRecent = 2 + lireEntier(octets, 0, 2) * taille
  for (let debut = 2; debut + taille <= octets.length; debut += taille) {
    const vehicule = parserEnregistrementVehicule(octets, debut, debut === plusRecent)
    if (vehicule) vehicules.push(vehicule)
  }
  return vehicules
}

/** Finds the records wherever stray bytes have moved them. */
function chercher(octets: Octets, taille: number): VehiculeCarte[] {
  const vehicules: VehiculeCarte[] = []
  for (let debut = 0; debut + taille <= octets.length; ) {
    const vehicule = parserEnregistrementVehicule(octets, debut)
    if (vehicule) vehicules.push(vehicule)
    debut += vehicule ? taille : 1
  }
  return vehicules
}

/** One vehicle use; null when its values cannot be one. Only the newest may have no end yet. */
function parserEnregistrementVehicule(octets: Octets, debut: number, estPlusRecent = false): VehiculeCarte | null {
  if (debut + DISPOSITIONS.VEHICLES_USED[1].largeur > octets.length) return null
  const odometreDebut = lireEntier(octets, debut, 3)
  const premier = lireEntier(octets, debut + 6, 4)
  let odometreFin = lireEntier(octets, debut + 3, 3)
  let dernier = lireEntier(octets, debut + 10, 4)
  // The card was in this vehicle when the file was made. At midnight UTC it begins a new use.
  if (estPlusRecent && dernier === 0xffffffff) {
    odometreFin = odometreDebut
    dernier = premier - (premier % 86_400) + 86_399
  }
  const distance = odometreFin - odometreDebut
  if (distance < 0 || distance >= DISTANCE_MAX_KM) return null
  if (premier <= AN_2000 || premier > dernier || dernier >= DERNIER_USAGE_MAX) return null

  const caracteres = Array.from({ length: 13 }, (_, i) => octets[debut + 16 + i] ?? 0)
  const immatriculation = nettoyerImmatriculation(String.fromCharCode(...caracteres))
  if (immatriculation.length < 4) return null
  return { immatriculation, premierUsage: premier * 1000, dernierUsage: dernier * 1000, odometreDebut, odometreFin }
}

const nettoyerImmatriculation = (texte: string) => texte.replace(/[^ -~]/g, '').trim()

import type { FicheConducteur } from '../../shared/conducteurs'
import { TAILLE_IDENTIFICATION } from '../../shared/fichiersCarte'
import type { NumeroCarte } from '../../shared/numeroCarte'
import {
  chargerConducteurs,
  chercherConducteur,
  detecterConducteursDisponibles,
  mettreAJourConducteur,
  sauvegarderIdentiteConducteurLu,
} from '../store/conducteurs'
import { transmettreParametres } from '../store/parametres'
import { transmettreSalaire } from '../store/salaire'
import { delivranceConnue } from './decoders/identification'

/** Stores whom a card names, and answers the record to go on with. */
export async function enregistrerConducteurLu(
  lu: FicheConducteur,
  identification: Uint8Array,
): Promise<FicheConducteur> {
  const existant = await chercherConducteur(lu.NumeroCarteConduite)
  if (!existant) {
    if (await estPremierConducteur(lu.NumeroCarteConduite)) {
      await transmettreParametres(lu.NumeroCarteConduite)
      await transmettreSalaire(lu.NumeroCarteConduite)
    }
    return sauvegarderIdentiteConducteurLu(lu, null)
  }
  // What a read cut short lacks was made up: cut names, today's date.
  if (identification.length < TAILLE_IDENTIFICATION) return existant
  const dateConnue = delivranceConnue(identification)
  if (dateConnue && estRemplacee(lu, existant)) return existant

  const retenu = await sauvegarderIdentiteConducteurLu(lu, existant)
  // A renewed card keeps its number and brings new dates, perhaps a new name. Earlier versions left out accents.
  if (dateConnue) await mettreAJourConducteur(retenu)
  const { Id, DateCreation } = existant
  return { ...existant, ...retenu, Id, DateCreation }
}

async function estPremierConducteur(carte: NumeroCarte): Promise<boolean> {
  const inscrits = (await chargerConducteurs()).map(({ NumeroCarteConduite }) => NumeroCarteConduite)
  return [...inscrits, ...(await detecterConducteursDisponibles())].every((autre) => autre === carte)
}

/** Whether the first card was issued before the second one of the same driver. */
export const estRemplacee = (carte: FicheConducteur, autre: FicheConducteur) =>
  carte.DateDelivranceCarte < autre.DateDelivranceCarte

import { parserPlacesGnss, parserPlacesSites } from '../../renderer/card/decoders/places'
import type { VehiculeCarte } from '../../renderer/store/conversionActivites'
import { decalerJour } from '../../renderer/store/jourCivil'
import type { FicheConducteur } from '../../shared/conducteurs'
import { JOUR } from '../../shared/fuseaux'
import { carteDeTest } from '../card/carteDeTest'
import { JOURNEES, TITULAIRE, VEHICULES, type Vehicule } from '../card/description'
import { numeroCarte } from '../cartes'
import { ecrireJournees, lireJournees, lireUsage, listerInsertions } from './carte'
import { type InfractionPrevue, planifier } from './emploiDuTemps'
import { tracer } from './lieux'

/**
 * Three years of the test card's holder. They end on `dernierJour` with the days that the test card holds, so that
 * reading the card continues this history.
 */
export function creerConducteurDemo(dernierJour: string) {
  const premierJourCarte = decalerJour(dernierJour, 1 - JOURNEES.length)
  const decalage = (Date.parse(premierJourCarte) - Date.parse(JOURNEES[0]!.date)) / JOUR
  const carte = carteDeTest({ generation: 2, decalage }).gen2!

  const { debut, tournees, infractions, absences } = planifier(decalerJour(premierJourCarte, -1))
  const insertions = listerInsertions(tournees)
  const { sites, positions } = tracer(insertions)
  const journeesCarte = JOURNEES.map((journee) => ({ ...journee, date: decalerJour(journee.date, decalage) }))
  return {
    fiche: creerFiche(decalage),
    activites: lireJournees([
      ...ecrireJournees(tournees, Date.parse(debut), Date.parse(premierJourCarte)),
      ...journeesCarte,
    ]),
    vehicules: [...insertions.map(lireUsage), ...VEHICULES.map((vehicule) => lireVehicule(vehicule, decalage))],
    sites: [...sites, ...parserPlacesSites(carte.get(0x0506)!, 2)],
    positions: [...positions, ...parserPlacesGnss(carte.get(0x0524)!)],
    tournees,
    absences,
    /** Every event that the rules engine finds. Nobody filled in the nights before and after the card's first day. */
    infractions: [...infractions, ...Array<InfractionPrevue>(2).fill({ jour: premierJourCarte, titre: 'Supplément' })],
  }
}

function creerFiche(decalage: number): FicheConducteur {
  const { numero, nom, prenoms, naissance, delivrance, expiration, dernierTelechargement } = TITULAIRE
  const maintenant = new Date().toISOString()
  return {
    Id: 0,
    NumeroCarteConduite: numeroCarte(numero),
    Nom: nom,
    Prenom: prenoms,
    DateNaissance: naissance,
    PaysEmission: 'FR',
    DateDelivranceCarte: decalerJour(delivrance, decalage),
    DateExpirationCarte: decalerJour(expiration, decalage),
    DateCreation: maintenant,
    DateModification: maintenant,
    DateDernierTelechargement: new Date(lireInstant(dernierTelechargement!, decalage)).toISOString(),
  }
}

const lireInstant = (utc: string, decalage: number) => Date.parse(`${utc.replace(' ', 'T')}Z`) + decalage * JOUR

const lireVehicule = (vehicule: Vehicule, decalage: number): VehiculeCarte => ({
  immatriculation: vehicule.immatriculation,
  premierUsage: lireInstant(vehicule.debut, decalage),
  dernierUsage: lireInstant(vehicule.fin, decalage),
  odometreDebut: vehicule.kmDebut,
  odometreFin: vehicule.kmFin,
})

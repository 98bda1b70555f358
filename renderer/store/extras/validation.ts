import { MINUTES_JOUR } from '../../../shared/fuseaux'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { validerRegistreFrais } from '../expenses/validation'
import { estObjet } from '../fichiers'
import { dateKey, estJourCivil } from '../jourCivil'
import type { SyncExtras } from './syncExtras'

/** The record, once nothing in it can surprise whoever merges or shows it; unknown fields of newer versions stay. */
export function validateExtras(valeur: unknown, numeroCarte: NumeroCarte): SyncExtras {
  exiger(
    estObjet(valeur) &&
      valeur.version === 1 &&
      valeur.cardNumber === numeroCarte &&
      estObjet(valeur.notes) &&
      Array.isArray(valeur.placesGnss) &&
      Array.isArray(valeur.placesSites),
    'Format de synchronisation des notes et lieux invalide',
  )
  const activitiesUpdatedAt = valeur.activitiesUpdatedAt ?? 0
  exiger(revisionValide(activitiesUpdatedAt), 'Date des activités synchronisées invalide')
  for (const [jour, note] of Object.entries(valeur.notes as object)) {
    exiger(
      dateKey(jour) && estEntree(note) && (note.text === null || estTexte(note.text)),
      'Note synchronisée invalide',
    )
  }
  for (const position of valeur.placesGnss as unknown[]) verifierLieu(position, false)
  for (const site of valeur.placesSites as unknown[]) verifierLieu(site, true)
  if (valeur.activityCorrections !== undefined) verifierCorrections(valeur.activityCorrections)
  if (valeur.decouches !== undefined) verifierDecouches(valeur.decouches)
  if (valeur.conges !== undefined) verifierConges(valeur.conges)
  if (valeur.salaire !== undefined) verifierSalaire(valeur.salaire)
  if (valeur.frais !== undefined) validerRegistreFrais(valeur.frais)
  return { ...valeur, activitiesUpdatedAt } as unknown as SyncExtras
}

function exiger(condition: boolean, message: string): asserts condition {
  if (!condition) throw new Error(message)
}

const estEntier = (valeur: unknown): valeur is number => Number.isSafeInteger(valeur) && Number(valeur) >= 0
const estTexte = (valeur: unknown): valeur is string => typeof valeur === 'string'
const estNombre = (valeur: unknown): valeur is number => Number.isFinite(valeur)

export const revisionValide = estEntier

const estEntree = (valeur: unknown): valeur is Record<string, unknown> =>
  estObjet(valeur) && revisionValide(valeur.updatedAt)

const estDansBornes = (valeur: unknown, borne: number) => estNombre(valeur) && Math.abs(valeur) <= borne

const TYPES_SITE = new Set<unknown>([0, 1, 2, 3])

function verifierLieu(lieu: unknown, estSite: boolean): void {
  exiger(
    estObjet(lieu) &&
      estEntier(lieu.timestamp) &&
      lieu.timestamp > 0 &&
      estEntier(lieu.odometre) &&
      (estSite ? TYPES_SITE.has(lieu.type) : lieu.type === undefined),
    'Lieu synchronisé invalide',
  )
  const { latitude, longitude } = lieu
  const aUnePosition = !estSite || latitude !== undefined || longitude !== undefined
  exiger(
    !aUnePosition ||
      (estDansBornes(latitude, 90) && estDansBornes(longitude, 180) && !(latitude === 0 && longitude === 0)),
    'Coordonnées synchronisées invalides',
  )
  const autres = [lieu.timestampGnss, lieu.precision, lieu.pays, lieu.region]
  exiger(
    autres.every((champ) => champ === undefined || estEntier(champ)),
    'Champ de lieu synchronisé invalide',
  )
}

function verifierCorrections(corrections: unknown): void {
  const message = 'Corrections synchronisées invalides'
  exiger(estEntree(corrections) && Array.isArray(corrections.entries), message)
  for (const correction of corrections.entries as unknown[]) {
    exiger(estObjet(correction), message)
    const { id, dateJour, minutesDepuisMinuit: minute, nouvelleActivite, dateModification, dureeMinutes } = correction
    exiger([id, nouvelleActivite, dateModification].every(estTexte) && estJourCivil(dateJour), message)
    exiger(estNombre(minute) && minute >= 0 && minute < MINUTES_JOUR, message)
    exiger(correction.isManuelle !== true || (estNombre(dureeMinutes) && dureeMinutes > 0), message)
  }
}

function verifierDecouches(decouches: unknown): void {
  exiger(estObjet(decouches), 'Découchés synchronisés invalides')
  for (const [jour, entree] of Object.entries(decouches)) {
    exiger(
      estJourCivil(jour) && estEntree(entree) && typeof entree.marque === 'boolean',
      'Découché synchronisé invalide',
    )
  }
}

function verifierConges(conges: unknown): void {
  exiger(estObjet(conges), 'Congés synchronisés invalides')
  for (const [id, entree] of Object.entries(conges)) {
    exiger(id !== '' && estEntree(entree), 'Congé synchronisé invalide')
    exiger(entree.periode === null || estPeriode(entree.periode), 'Période de congés synchronisée invalide')
  }
}

function estPeriode(periode: unknown): boolean {
  if (!estObjet(periode)) return false
  const { type, dateDebut, dateFin, heuresParJour: heures, commentaire } = periode
  return (
    estTexte(type) &&
    type !== '' &&
    estJourCivil(dateDebut) &&
    estJourCivil(dateFin) &&
    dateDebut <= dateFin &&
    estNombre(heures) &&
    heures >= 0 &&
    heures <= 24 &&
    (commentaire === undefined || estTexte(commentaire))
  )
}

function verifierSalaire(salaire: unknown): void {
  exiger(estEntree(salaire) && estObjet(salaire.grille), 'Grille de salaire synchronisée invalide')
  exiger(
    Object.values(salaire.grille).every((valeur) => typeof valeur === 'boolean' || estNombre(valeur)),
    'Valeur de grille synchronisée invalide',
  )
}

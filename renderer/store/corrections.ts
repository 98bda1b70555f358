import type { ActiviteCarte } from '../../shared/activiteCarte'
import { typeCorrige } from '../../shared/categorie'
import { heuresMinutes } from '../../shared/deuxChiffres'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { estListeDe, lireListe, write } from './fichiersConducteur'
import { estJourCivil } from './jourCivil'
import { DUREE_MAX } from './lectureHistorique'
import { withDriverDataLock } from './verrou'

/**
 * What the driver changed or added by hand. The stored history stays as the card told it: corrections are put over the
 * records whenever a page needs them as the driver sees them.
 */
export interface CorrectionActivite {
  /** New at every save. */
  id: string
  /** Local day and minute at which the block starts. */
  dateJour: string
  minutesDepuisMinuit: number
  nouvelleActivite: string
  dateModification: string
  /** An activity of its own; without it, a new type for the records that start at that minute. */
  isManuelle?: boolean
  dureeMinutes?: number
}

export const FICHIER_CORRECTIONS = 'activites_modifiees.json'

export const sontCorrections = estListeDe((correction) => 'dateJour' in correction)

export async function chargerOverrides(numeroCarte: NumeroCarte): Promise<CorrectionActivite[]> {
  try {
    return await lireCorrections(numeroCarte)
  } catch (erreur) {
    console.error('Erreur lors du chargement des overrides:', erreur)
    return []
  }
}

/**
 * Changes the type of the records that start at that minute. With `manuelle` the manual activity that starts there
 * takes the new label instead; `duree` tells which one, where there are several.
 */
export function sauvegarderOverride(
  numeroCarte: NumeroCarte,
  jour: string,
  minute: number,
  activite: string,
  manuelle = false,
  duree?: number,
): Promise<void> {
  return modifier(numeroCarte, "Erreur lors de la sauvegarde de l'override:", (corrections) => {
    // Of two that are alike the last one shows.
    const index = corrections.findLastIndex((correction) => commenceA(correction, jour, minute, manuelle, duree))
    const ancienne = corrections[index]
    if (manuelle && !ancienne) throw new Error("Cette activité manuelle n'existe plus.")
    const { isManuelle, dureeMinutes } = ancienne ?? {}
    const nouvelle = {
      ...creerCorrection(jour, minute, activite),
      ...(isManuelle && { isManuelle, dureeMinutes }),
    }
    return ancienne ? corrections.with(index, nouvelle) : [...corrections, nouvelle]
  })
}

/**
 * Removes what the driver changed or added at that minute; with `manuelle`, only the one kind. With `duree` the manual
 * activity of that length goes that shows, and those that are alike: one of them would take its place, as if nothing had
 * happened.
 */
export function supprimerOverride(
  numeroCarte: NumeroCarte,
  jour: string,
  minute: number,
  manuelle?: boolean,
  duree?: number,
): Promise<void> {
  return modifier(numeroCarte, "Erreur lors de la suppression de l'override:", (corrections) => {
    const visees = corrections.filter((correction) => commenceA(correction, jour, minute, manuelle, duree))
    const montree = visees.at(-1)?.nouvelleActivite
    const retirees = duree === undefined ? visees : visees.filter((visee) => visee.nouvelleActivite === montree)
    const restantes = corrections.filter((correction) => !retirees.includes(correction))
    return restantes.length < corrections.length ? restantes : null
  })
}

export function sauvegarderActiviteManuelle(
  numeroCarte: NumeroCarte,
  jour: string,
  minute: number,
  dureeMinutes: number,
  activite: string,
): Promise<void> {
  return modifier(numeroCarte, "Erreur lors de la sauvegarde de l'activité manuelle:", (corrections) => {
    if (!(dureeMinutes > 0)) throw new Error("L'activité doit finir après son début.")
    return [...corrections, { ...creerCorrection(jour, minute, activite), isManuelle: true, dureeMinutes }]
  })
}

function creerCorrection(jour: string, minute: number, activite: string): CorrectionActivite {
  // One invalid entry would hold up the synchronisation and the expenses of this driver.
  if (!estJourCivil(jour) || !(minute >= 0 && minute < MINUTES_JOUR))
    throw new Error('Indiquez un jour et une heure qui existent.')
  return {
    id: crypto.randomUUID(),
    dateJour: jour,
    minutesDepuisMinuit: minute,
    nouvelleActivite: activite,
    dateModification: new Date().toISOString(),
  }
}

const commenceA = (correction: CorrectionActivite, jour: string, minute: number, manuelle?: boolean, duree?: number) =>
  cle(correction.dateJour, correction.minutesDepuisMinuit) === cle(jour, minute) &&
  (manuelle === undefined || (correction.isManuelle === true) === manuelle) &&
  (duree === undefined || correction.dureeMinutes === duree)

async function modifier(
  numeroCarte: NumeroCarte,
  echec: string,
  changer: (corrections: CorrectionActivite[]) => CorrectionActivite[] | null,
): Promise<void> {
  try {
    await withDriverDataLock(numeroCarte, async () => {
      const corrections = changer(await lireCorrections(numeroCarte))
      if (corrections) await write(numeroCarte, FICHIER_CORRECTIONS, corrections)
    })
  } catch (erreur) {
    console.error(echec, erreur)
    throw erreur
  }
}

async function lireCorrections(numeroCarte: NumeroCarte): Promise<CorrectionActivite[]> {
  const echec = 'Corrections locales invalides'
  const contenu = await lireListe(numeroCarte, FICHIER_CORRECTIONS, echec, sontCorrections).catch((cause) => {
    throw new Error(echec, { cause })
  })
  return contenu as CorrectionActivite[]
}

/** The records as the driver sees them: corrected ones in their place, then his manual activities, not sorted in. */
export function appliquerOverrides(
  activites: ActiviteCarte[],
  corrections: readonly CorrectionActivite[] | null | undefined,
): ActiviteCarte[] {
  if (!corrections?.length) return activites
  const manuelles = corrections.filter(({ isManuelle, dureeMinutes = 0 }) => isManuelle && !(dureeMinutes > DUREE_MAX))
  const types = corrections.filter(({ isManuelle }) => !isManuelle)
  return [...corrigerTypes(activites, types), ...manuelles.map(creerActiviteManuelle)]
}

function corrigerTypes(activites: ActiviteCarte[], corrections: readonly CorrectionActivite[]): ActiviteCarte[] {
  const jours = new Set(corrections.map(({ dateJour }) => dateJour))
  const parDebut = new Map(corrections.map((c) => [cle(c.dateJour, c.minutesDepuisMinuit), c]))
  const trouver = (jour: string | undefined, minute: number) =>
    jour && jours.has(jour) ? parDebut.get(cle(jour, minute)) : undefined

  const parJourLocal = activites.map((activite) => trouver(jourLocal(activite), activite.MinutesDepuisMinuit))
  const placees = new Set(parJourLocal)
  return activites.map((activite, i) => {
    let correction = parJourLocal[i]
    if (!correction) {
      // Older corrections name the UTC day. One that found its block on the local day means that block alone: in France
      // every day starts with a record of the UTC day before.
      const ancienne = trouver(activite.DateUTC, activite.MinutesDepuisMinuit)
      if (!placees.has(ancienne)) correction = ancienne
    }
    if (!correction) return activite
    const libelle = correction.nouvelleActivite
    return { ...activite, Activite: libelle, Type: typeCorrige(libelle), IsOverride: true }
  })
}

/** In older histories a block can begin at the second at which the card went into the lorry. */
const cle = (jour: string, minute: number) => `${jour}_${Math.floor(minute)}`

const jourLocal = (activite: ActiviteCarte) => activite.Date || activite.DateTimeLocal?.split(/[T ]/)[0]

/** `DateTimeUTC` holds the local time: it orders the record among the others, it is not its instant. */
function creerActiviteManuelle(correction: CorrectionActivite): ActiviteCarte {
  const { dateJour, minutesDepuisMinuit, nouvelleActivite, dureeMinutes } = correction
  const debut = heuresMinutes(minutesDepuisMinuit)
  return {
    Date: dateJour,
    DateTimeUTC: `${dateJour}T${debut}:00Z`,
    DateTimeLocal: `${dateJour}T${debut}:00`,
    Activite: `Saisie manuelle : ${nouvelleActivite}`,
    Type: typeCorrige(nouvelleActivite),
    Conducteur: '',
    StatutCarte: 'INSÉRÉE',
    Heure: debut,
    HeureFin: dureeMinutes ? heuresMinutes(minutesDepuisMinuit + dureeMinutes) : null,
    MinutesDepuisMinuit: minutesDepuisMinuit,
    DureeMinutes: dureeMinutes,
    DistanceJournee: 0,
    IsOverride: true,
    NumeroCarteConduite: '',
    Vehicule: null,
  }
}

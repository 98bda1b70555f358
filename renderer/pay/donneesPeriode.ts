import type { ActiviteCarte } from '../../shared/activiteCarte'
import { listerTravailNuit, mesurerPeriode, sommer } from '../duties/mesures'
import { cleDateCivile } from '../period/periode'
import type { PeriodeConges } from '../store/conges'
import { calculerDistancePeriode } from '../store/distances'
import { estJourCivil, jourSuivant } from '../store/jourCivil'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'
import { minuitDuJour } from '../texts/dates'
import { estActiviteTravail } from './estActiviteTravail'

/** What a period brings to the pay, in hours; nothing is rounded. */
export interface DonneesPeriode {
  heuresTravaillees: number
  /** Days with at least an hour of work. */
  joursTravailleurs: number
  heuresNuit: number
  dimanchesTravailles: number
  heuresParDimanche: number[]
  kmParcourus: number
  heuresCongesPayes: number
  heuresFormations: number
}

/** An activity belongs whole to the period in which it starts. */
export function calculerDonneesPeriode(
  activites: readonly ActiviteCarte[],
  dateDebut: Date,
  dateFin: Date,
  conges: readonly PeriodeConges[] = [],
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
): DonneesPeriode {
  const mesures = mesurerPeriode(activites, dateDebut, dateFin)
  const travail = mesures.filter(({ activite }) => estActiviteTravail(activite)).sort((a, b) => a.debut - b.debut)
  const minutesParJour = new Map<string, number>()
  for (const { activite, debut } of travail) {
    const jour = cleDateCivile(new Date(debut))
    minutesParJour.set(jour, (minutesParJour.get(jour) ?? 0) + (activite.DureeMinutes || 0))
  }
  const nuit = sommer(listerTravailNuit(mesures, heureDebutNuit, heureFinNuit).map(({ minutes }) => minutes))
  const dimanches = [...minutesParJour].filter(([jour]) => minuitDuJour(jour).getDay() === 0)
  const heuresConges = compterHeuresConges(conges, dateDebut, dateFin)
  return {
    heuresTravaillees: sommer([...minutesParJour.values()]) / 60,
    joursTravailleurs: [...minutesParJour.values()].filter((minutes) => minutes >= 60).length,
    heuresNuit: nuit / 60,
    dimanchesTravailles: dimanches.length,
    heuresParDimanche: dimanches.map(([, minutes]) => minutes / 60),
    kmParcourus: calculerDistancePeriode(activites, dateDebut, dateFin),
    heuresCongesPayes: heuresConges.conges,
    heuresFormations: heuresConges.formations,
  }
}

/** Hours of leave and training on the calendar days that begin in the period. */
export function compterHeuresConges(
  conges: readonly PeriodeConges[] | undefined,
  dateDebut: Date,
  dateFin: Date,
): { conges: number; formations: number } {
  const jours: string[] = []
  for (let jour = cleDateCivile(dateDebut); minuitDuJour(jour) < dateFin; jour = jourSuivant(jour)) {
    if (minuitDuJour(jour) >= dateDebut) jours.push(jour)
  }
  const heures = { conges: 0, formations: 0 }
  for (const { type, dateDebut: premier, dateFin: dernier, heuresParJour } of conges ?? []) {
    if (!estJourCivil(premier) || !estJourCivil(dernier)) continue
    const nombre = jours.filter((jour) => premier <= jour && jour <= dernier).length
    heures[type === 'FORMATION' ? 'formations' : 'conges'] += nombre * (heuresParJour || 7)
  }
  return heures
}

import { appliquerOverrides } from '../renderer/store/corrections'
import type { ActiviteCarte } from '../shared/activiteCarte'

/** What the driver adds by hand, as the pages get it: saisirActivite('2024-05-22 17:00', 90, 'Conduite'). */
export function saisirActivite(debut: string, dureeMinutes: number, nouvelleActivite: string): ActiviteCarte {
  const [dateJour = '', heure = ''] = debut.split(' ')
  const [heures = 0, minutes = 0] = heure.split(':').map(Number)
  const saisie = { dateJour, minutesDepuisMinuit: heures * 60 + minutes, dureeMinutes, nouvelleActivite }
  return appliquerOverrides([], [{ id: '1', dateModification: '', isManuelle: true, ...saisie }])[0]!
}

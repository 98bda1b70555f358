import type { ActiviteParsee } from '../renderer/store/conversionActivites'
import type { ActiviteCarte, TypeActivite } from '../shared/activiteCarte'
import { instant, MINUTE, utcAffiche } from '../shared/fuseaux'
import { CARTE } from './cartes'
import { creerHasard } from './hasard'

const JOUR = 24 * 60 * MINUTE
const LIBELLES = ['Pause', 'Disponibilité', 'Travail', 'Conduite']

export const mars = (jour: number, heureUtc = 0) => Date.UTC(2024, 2, jour, heureUtc)

/** What the driver did: since when, and what. */
export type Vie = { debut: number; type: TypeActivite }[]

/** Changes every few hours, by day and by night, from 1 March 2024 on. */
export function vivre(jours: number, hasard = creerHasard(12)): Vie {
  const vie: Vie = []
  for (let debut = mars(1), type = 0; debut < mars(1 + jours); debut += hasard(1, 400) * MINUTE) {
    type = (type + hasard(1, 3)) % 4
    vie.push({ debut, type: type as TypeActivite })
  }
  return vie
}

/** What a card holds of it when it is read: whole UTC days, each beginning with what went on at midnight. */
export function carte(vie: Vie, premierJour: number, lecture: number): ActiviteParsee[] {
  const activites: ActiviteParsee[] = []
  for (let minuit = mars(premierJour); minuit < lecture; minuit += JOUR) {
    const enCours = vie.findLast(({ debut }) => debut <= minuit)
    const duJour = vie.filter(({ debut }) => minuit < debut && debut < Math.min(minuit + JOUR, lecture))
    for (const { debut, type } of enCours ? [{ ...enCours, debut: minuit }, ...duJour] : duJour) {
      activites.push({
        date: new Date(minuit).toISOString().slice(0, 10),
        dateTimeUTC: utcAffiche(debut, 'Europe/Paris'),
        activite: LIBELLES[type] as string,
        type,
        conducteur: 'Conducteur principal',
        statutCarte: 'Carte insérée (Conducteur seul)',
        heure: new Date(debut).toISOString().slice(11, 16),
        minutesDepuisMinuit: (debut - minuit) / MINUTE,
        distanceJournee: 100,
      })
    }
  }
  return activites
}

/** The lorry is his from 05:00:30 to 17:00 each day. */
export const VEHICULES = Array.from({ length: 60 }, (_, i) => ({
  immatriculation: 'GH-789-JK',
  premierUsage: mars(1 + i, 5) + MINUTE / 2,
  dernierUsage: mars(1 + i, 17),
  odometreDebut: 0,
  odometreFin: 0,
}))

/** Stored records, cut nowhere but where the activity changes; type -1 tells of an overlap or a gap. */
export function relire(activites: readonly ActiviteCarte[]): { debut: string; type: number }[] {
  const vie: { debut: string; type: number }[] = []
  let fin = NaN
  const debuts = activites.map((activite) => ({ activite, debut: instant(activite, 'Europe/Paris') }))
  for (const { activite, debut } of debuts.sort((a, b) => a.debut - b.debut)) {
    if (vie.length > 0 && debut !== fin) vie.push(lisible({ debut, type: -1 }))
    if (vie.at(-1)?.type !== activite.Type) vie.push(lisible({ debut, type: activite.Type }))
    fin = debut + (activite.DureeMinutes ?? NaN) * MINUTE
  }
  return vie
}

const lisible = ({ debut, type }: { debut: number; type: number }) => ({ debut: new Date(debut).toISOString(), type })

/** What a reading at that moment lets the history know. */
export const jusqua = (vie: Vie, lecture: number) => vie.filter(({ debut }) => debut < lecture).map(lisible)

/** Another driver, who never drove on these days, in place of the one whose history this file holds. */
export async function remplacerConducteur(historique: string): Promise<void> {
  const texte = JSON.stringify(await hostBridge.readJsonFile(historique))
  const autre = texte.replaceAll(CARTE, 'AUTRE').replaceAll('"Type":3', '"Type":2')
  await hostBridge.writeJsonFile(historique, JSON.parse(autre))
}

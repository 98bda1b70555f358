/*
 * Runs short chronologies through the reconstruction and checks which records get a new UTC start,
 * and for what motive. A disagreeing record moves only when its local start and its length close
 * the gap between two sound neighbours.
 */
import { describe, expect, it } from 'vitest'
import type { ActiviteCarte } from './activiteCarte'
import { reconstruireChronologieRepos } from './reconstructionHistorique'

/** A record of the summer of 2024 in Europe/Paris; `local` is its start, `utc` the clock stamped on it. */
function activite(local: string, utc: string, DureeMinutes: number, champs: Partial<ActiviteCarte> = {}) {
  // `Heure` and the minutes follow the local stamp, since a record whose local hours contradict
  // each other is never moved.
  const [heures = 0, minutes = 0] = local.slice(11).split(':').map(Number)
  return {
    DateTimeUTC: `${utc}:00 UTC +02:00`,
    DateTimeLocal: `${local}:00`,
    Heure: local.slice(11),
    MinutesDepuisMinuit: heures * 60 + minutes,
    Type: 0,
    Activite: 'Pause',
    StatutCarte: 'Carte insérée',
    Conducteur: 'Conducteur principal',
    DureeMinutes,
    ...champs,
  } as ActiviteCarte
}

/**
 * Both are sound: the rest ends at 06:00 UTC and the work starts at 08:00 UTC, so exactly 120
 * minutes are left to fill.
 */
const REPOS = activite('2024-05-21 22:00', '2024-05-21 20:00', 600)
const TRAVAIL = activite('2024-05-22 10:00', '2024-05-22 08:00', 60, { Type: 2 })

describe('moves the start of a record whose stamps disagree', () => {
  // In the midnight case both copies precede the rest in the list, yet sort after it by local
  // start, 22:00 UTC, and are corrected together.
  it.each([
    {
      cas: 'stamped one day early, touching both neighbours',
      activites: [REPOS, activite('2024-05-22 08:00', '2024-05-21 06:00', 120, { Type: 3 }), TRAVAIL],
      corrections: [{ index: 1, apres: '2024-05-22T06:00:00.000Z', motif: 'decalage_un_jour' }],
    },
    {
      cas: 'one minute short of the next record',
      activites: [REPOS, activite('2024-05-22 08:00', '2024-05-21 06:00', 119, { Type: 3 }), TRAVAIL],
      corrections: [],
    },
    {
      cas: 'a midnight stamped as if it were UTC, stored twice',
      activites: [
        activite('2024-05-22 00:00', '2024-05-22 00:00', 600),
        activite('2024-05-21 22:00', '2024-05-21 20:00', 120),
        activite('2024-05-22 00:00', '2024-05-22 00:00', 600),
        TRAVAIL,
      ],
      corrections: [0, 2].map((index) => ({ index, apres: '2024-05-21T22:00:00.000Z', motif: 'marqueur_minuit' })),
    },
    {
      cas: 'nothing before it to lean on',
      activites: [activite('2024-05-22 08:00', '2024-05-21 06:00', 120, { Type: 3 }), TRAVAIL],
      corrections: [],
    },
  ])('$cas', ({ activites, corrections }) => {
    const resultat = reconstruireChronologieRepos(activites, 'Europe/Paris')
    expect(resultat.corrections).toMatchObject(corrections)
    expect(resultat.corrections).toHaveLength(corrections.length)
    // Records without a correction must keep their stamp to the letter, and the list its order.
    expect(resultat.activites.map(({ DateTimeUTC }) => DateTimeUTC)).toEqual(
      activites.map(({ DateTimeUTC }, i) => corrections.find(({ index }) => index === i)?.apres ?? DateTimeUTC),
    )
  })
})

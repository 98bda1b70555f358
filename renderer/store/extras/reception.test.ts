import { expect, it } from 'vitest'
import { CARTE } from '../../../test/cartes'
import type { CorrectionActivite } from '../corrections'
import type { PositionGnss } from '../places'
import { fusionnerRecu } from './reception'
import { emptyExtras } from './syncExtras'

/** Written as minute, "m" for a manual activity, and the time of the change: "480", "540m", "480@2". */
function correction(texte: string): CorrectionActivite {
  const [, minute, manuelle, moment = '1'] = /^(\d+)(m?)(?:@(\d))?$/.exec(texte)!
  return {
    id: texte,
    dateJour: '2024-05-21',
    minutesDepuisMinuit: Number(minute),
    nouvelleActivite: 'Travail',
    dateModification: `2024-05-22T08:00:0${moment}.000Z`,
    ...(manuelle && { isManuelle: true, dureeMinutes: 30 }),
  }
}
const corrections = (textes: string[]) => textes.map(correction)

it.each([
  { cas: 'a first sign-in', recues: ['1', '2'], ici: ['3'], echangees: [], attendu: ['1', '2', '3'], revision: 8 },
  { cas: 'nothing new', recues: ['1', '2'], ici: ['2', '1'], echangees: ['1'], attendu: ['1', '2'], revision: 5 },
  { cas: 'a deletion here', recues: ['1', '2'], ici: ['2'], echangees: ['1', '2'], attendu: ['2'], revision: 8 },
  { cas: 'a deletion there', recues: ['2'], ici: ['1', '2'], echangees: ['1', '2'], attendu: ['2'], revision: 5 },
  { cas: 'a change here', recues: ['1', '2'], ici: ['1@2', '2'], echangees: ['1', '2'], attendu: ['2', '1@2'] },
  { cas: 'the later of two', recues: ['1@3'], ici: ['1@2'], echangees: ['1'], attendu: ['1@3'], revision: 5 },
  { cas: 'the later of two', recues: ['1@2'], ici: ['1@3'], echangees: ['1'], attendu: ['1@3'], revision: 8 },
  {
    cas: 'an older copy that came back',
    recues: ['1'],
    ici: ['1', '2'],
    echangees: ['1', '2'],
    le: 6,
    attendu: ['1', '2'],
  },
  { cas: 'both kinds at one minute', recues: ['1'], ici: ['1m'], echangees: [], attendu: ['1', '1m'], revision: 8 },
])('joins the corrections of two computers: $cas', ({ recues, ici, echangees, le = 5, attendu, revision = 8 }) => {
  const extras = (entries: string[], updatedAt: number) => ({
    ...emptyExtras(CARTE),
    activityCorrections: { entries: corrections(entries), updatedAt },
  })
  const communes = { entries: corrections(echangees), updatedAt: le }
  const { activityCorrections } = fusionnerRecu(extras(recues, 5), extras(ici, 7), communes)
  expect(activityCorrections).toEqual({ entries: corrections(attendu), updatedAt: revision })
})

it('leaves the positions of the account as they are', () => {
  const position = (latitude: number, odometre: number) => ({ timestamp: 9, latitude, longitude: 2, odometre })
  const extras = (...placesGnss: object[]) => ({ ...emptyExtras(CARTE), placesGnss: placesGnss as PositionGnss[] })
  const recus = extras(position(48, 1), position(47, 1))
  expect(fusionnerRecu(recus, extras(position(47, 2), position(48, 2)))).toEqual(recus)
})

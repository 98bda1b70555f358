import { describe, expect, it } from 'vitest'
import { ecrireDate } from '../texts/dates'
import {
  changerMoisCivil,
  changerPeriode,
  cleDateCivile,
  decalerPeriode,
  libellePeriode,
  type ModeVue,
  suivreAujourdhui,
} from './periode'

const periode = (modeVue: ModeVue, date: Date, dateDebut = new Date(0), dateFin = new Date(0)) =>
  changerPeriode({ modeVue, dateSelectionnee: date, dateDebut, dateFin }, {})
const libelle = (avec: ReturnType<typeof periode>, langue = 'fr') => libellePeriode(avec, langue, 'Du', 'au')

const MERCREDI = new Date(2024, 4, 22, 18)

it.each([
  ['Jour', MERCREDI, 'fr', 'Mercredi 22 mai 2024'],
  ['Jour', MERCREDI, 'en', 'Wednesday, May 22, 2024'],
  ['Semaine', new Date(2024, 4, 26, 23, 59), 'fr', '20–26 mai 2024'],
  ['Semaine', new Date(2024, 4, 20), 'fr', '20–26 mai 2024'],
  ['Mois', MERCREDI, 'fr', 'Mai 2024'],
  ['Annee', MERCREDI, 'fr', '2024'],
] as const)('%s of %s in %s: %s', (mode, date, langue, attendu) => {
  expect(libelle(periode(mode, date), langue)).toBe(attendu)
})

it('lasts 23 hours on the day when the clocks go forward', () => {
  const { dateDebut, dateFin } = periode('Jour', new Date(2024, 2, 31, 12))
  expect(dateFin.getTime() - dateDebut.getTime()).toBe(23 * 3_600_000)
})

it('keeps the object of a bound whose moment stays', () => {
  const semaine = periode('Semaine', new Date(2024, 3, 3))
  const mois = changerPeriode(semaine, { modeVue: 'Mois' })
  expect(mois.dateDebut).toBe(semaine.dateDebut)
  expect(mois.dateFin).not.toBe(semaine.dateFin)
})

it.each([
  { cas: 'the current day', mode: 'Jour', date: MERCREDI, attendu: 'Mercredi 29 mai 2024' },
  { cas: 'an earlier week', mode: 'Semaine', date: new Date(2024, 4, 15), attendu: '13–19 mai 2024' },
] as const)('a week later, whoever left $cas finds the right one', ({ mode, date, attendu }) => {
  expect(libelle(suivreAujourdhui(periode(mode, date), MERCREDI, new Date(2024, 4, 29, 8)))).toBe(attendu)
})

describe('steps', () => {
  it.each([
    { cas: 'a month back from its 31st', mode: 'Mois', de: [2024, 2, 31], sens: -1, vers: '2024-02-29' },
    { cas: 'a month back from the 29th', mode: 'Mois', de: [2024, 1, 29], sens: -1, vers: '2024-01-29' },
    { cas: 'a year on from 29 February', mode: 'Annee', de: [2024, 1, 29], sens: 1, vers: '2025-03-01' },
    { cas: 'a week on over the change of clocks', mode: 'Semaine', de: [2024, 2, 27], sens: 1, vers: '2024-04-03' },
  ] as const)('$cas', ({ mode, de: [annee, mois, jour], sens, vers }) => {
    const { dateSelectionnee } = decalerPeriode(periode(mode, new Date(annee, mois, jour)), sens)
    expect(cleDateCivile(dateSelectionnee)).toBe(vers)
  })

  it('moves a custom range of whole days from midnight to midnight', () => {
    const avant = periode('Personnalise', MERCREDI, new Date(2024, 2, 18), new Date(2024, 2, 25))
    const apres = decalerPeriode(avant, 1)
    expect([apres.dateDebut, apres.dateFin]).toEqual([new Date(2024, 2, 25), new Date(2024, 3, 1)])
    expect(libelle(apres)).toBe('Du 25/03/2024 au 31/03/2024')
    expect(decalerPeriode(apres, -1)).toEqual(avant)
  })

  it('moves any other custom range by its length', () => {
    const avant = periode('Personnalise', MERCREDI, new Date(2024, 2, 30, 12), new Date(2024, 2, 31, 12))
    expect(decalerPeriode(avant, 1).dateFin).toEqual(new Date(2024, 3, 1, 11))
  })
})

it.each([
  [new Date(2024, 11, 31, 8), 12, new Date(2025, 0, 31, 8)],
  [new Date(2024, 0, 31), 1, new Date(2024, 1, 29)],
  [new Date(2025, 0, 31), 1, new Date(2025, 1, 28)],
  [new Date(2024, 0, 15), -1, new Date(2023, 11, 15)],
])('changerMoisCivil(%s, %i)', (date, mois, attendue) => {
  expect(changerMoisCivil(date, mois)).toEqual(attendue)
})

it('writes the days of an English period with the day first, as in the timeline beside it', () => {
  const duree = periode('Personnalise', MERCREDI, new Date(2025, 2, 4), new Date(2025, 2, 13))
  expect(libelle(duree, 'en')).toBe('Du 04/03/2025 au 12/03/2025')
  expect(ecrireDate(new Date(2025, 2, 4), 'en', { day: '2-digit', month: '2-digit' })).toBe('04/03')
})

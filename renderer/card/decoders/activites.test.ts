import { beforeEach, describe, expect, it, vi } from 'vitest'
import { carteDeTest } from '../../../test/card/carteDeTest'
import type { ActiviteParsee } from '../../store/conversionActivites'
import { parserActivites } from './activites'
import { parserHistoriqueCarte } from './historique'

const PARIS = 'Europe/Paris'
const compter = (activites: readonly ActiviteParsee[]) => {
  const jours: Record<string, number> = {}
  for (const { date } of activites) jours[date] = (jours[date] ?? 0) + 1
  return jours
}

const avertir = vi.spyOn(console, 'warn').mockImplementation(() => {})
beforeEach(() => void avertir.mockClear())

describe('activity file', () => {
  const fichier = () => carteDeTest().gen1.get(0x0504)!

  it('holds the days of a ring whose middle record wraps', () => {
    const activites = parserActivites(fichier(), PARIS, true)
    expect(compter(activites)).toEqual({ '2024-05-21': 8, '2024-05-22': 8, '2024-05-23': 7 })
    expect(activites[2]).toEqual({
      date: '2024-05-21',
      dateTimeUTC: '2024-05-21 04:15:00 UTC +02:00',
      activite: 'Conduite',
      type: 3,
      conducteur: 'Conducteur principal',
      statutCarte: 'Carte insérée (Conducteur seul)',
      heure: '04:15',
      minutesDepuisMinuit: 255,
      distanceJournee: 520,
    })
  })

  it.each([
    [0x6000, 'Pause', 'Carte retirée (Saisie manuelle)', '00:00', '2024-05-22 00:00:00 UTC +02:00'],
    [0x2800, 'Hors carte : Disponibilité', 'Carte retirée (Période non renseignée)', '00:00'],
    [0x70d2, 'Saisie manuelle : Travail', 'Carte retirée (Saisie manuelle)', '03:30'],
    [0x5a2c, 'Conduite', 'Carte insérée (Équipage)', '09:16'],
    [0x05dc, 'Pause', 'Carte insérée (Conducteur seul)', '25:00', '2024-05-23 01:00:00 UTC +02:00'],
  ])('change %#: %x is %s', (mot, activite, statutCarte, heure, dateTimeUTC = expect.any(String)) => {
    const journees = [{ date: '2024-05-22', compteur: '0001', distanceKm: 0, changements: [mot, 0xffff, 0x1000] }]
    const { gen1 } = carteDeTest({ journees })
    const attendue = { date: '2024-05-22', activite, statutCarte, heure, dateTimeUTC }
    expect(parserActivites(gen1.get(0x0504)!, PARIS)).toEqual([expect.objectContaining(attendue)])
  })

  it('steps over days with an impossible date, but not over many', () => {
    const journee = (i: number, date: string) => ({
      date,
      compteur: String(i).padStart(4, '0'),
      distanceKm: 0,
      changements: [0x2000],
    })
    const lire = (mauvaises: number) => {
      const dates = ['2024-05-01', ...Array(mauvaises).fill('2024-05-02 12:00'), '2024-05-03']
      return compter(
        parserActivites(carteDeTest({ journees: dates.map((date, i) => journee(i, date)) }).gen1.get(0x0504)!),
      )
    }
    expect(lire(7)).toEqual({ '2024-05-01': 1, '2024-05-03': 1 })
    expect(avertir).toHaveBeenLastCalledWith(
      '[extraireEnregistrementsLineaires] 7 enregistrement(s) rejeté(s) : horodatage hors plage ou non aligné sur minuit UTC',
    )
    expect(lire(8)).toEqual({ '2024-05-01': 1 })
  })

  it('counts a day that stands twice in the ring once', () => {
    const [journee] = [{ date: '2024-05-22', compteur: '0102', distanceKm: 10, changements: [0x2000, 0x10f0] }]
    const { gen1 } = carteDeTest({ journees: [journee!, journee!] })
    expect(parserActivites(gen1.get(0x0504)!)).toHaveLength(2)
  })

  it.each([
    { cas: 'odd length of the second day', octets: [0x00, 0x1b], position: 4 + 5500 + 28 + 2, jours: 1 },
    { cas: 'length of the second day below a header', octets: [0x00, 0x0a], position: 4 + 5500 + 28 + 2, jours: 1 },
    { cas: 'newest record behind the buffer', octets: [0x15, 0xa8], position: 2, jours: 0 },
    { cas: 'newest record is the oldest', octets: [0x15, 0x7c], position: 2, jours: 1 },
  ])('$cas', ({ octets, position, jours }) => {
    const modifie = fichier()
    modifie.set(octets, position)
    expect(Object.keys(compter(parserActivites(modifie, PARIS, true)))).toHaveLength(jours)
  })

  it('may be too short', () => {
    expect(parserActivites(fichier().slice(0, 4))).toEqual([])
    expect(avertir).not.toHaveBeenCalled()
    expect(parserActivites(fichier().slice(0, 3))).toEqual([])
    expect(avertir).toHaveBeenCalledOnce()
  })
})

describe('both generations', () => {
  const lire = ({ gen1, gen2 }: ReturnType<typeof carteDeTest>) =>
    parserHistoriqueCarte(
      { activites: gen1.get(0x0504), vehicules: gen1.get(0x0505) },
      { activites: gen2?.get(0x0504), vehicules: gen2?.get(0x0505) },
      PARIS,
    )

  it('become one history', () => {
    const { activites, vehicules } = lire(carteDeTest({ generation: 2 }))
    expect(compter(activites)).toEqual({ '2024-05-21': 8, '2024-05-22': 9, '2024-05-23': 7 })
    expect(vehicules).toHaveLength(3)
  })

  it('a card of the first alone', () => {
    expect(lire(carteDeTest()).activites).toHaveLength(23)
  })

  it.each([
    { cas: 'one change more', gen2: [0x0000, 0x1078, 0x192c, 0x0258], gagne: true },
    { cas: 'as many changes', gen2: [0x0000, 0x1078, 0x0258], gagne: false },
    { cas: 'more changes, one of the first with another status', gen2: [0x0000, 0x1078, 0x592c, 0x0258], gagne: false },
  ])('day with $cas in the second: second wins $gagne', ({ gen2, gagne }) => {
    const changements = [0x0000, 0x192c, 0x0258]
    const journees = [{ date: '2024-05-22', compteur: '0001', distanceKm: 0, changements, gen2 }]
    expect(lire(carteDeTest({ generation: 2, journees })).activites).toHaveLength(gagne ? 4 : 3)
  })
})

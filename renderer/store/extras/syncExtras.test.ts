import { expect, it } from 'vitest'
import type { ActivitesParJour } from '../../../shared/activiteCarte'
import { CARTE, numeroCarte } from '../../../test/cartes'
import { creerHasard } from '../../../test/hasard'
import { formeStable } from '../formeStable'
import { creerSalaireParDefaut } from '../salaire'
import { mergeExtras } from './fusion'
import { EXTRAS_KEY, packSync, unpackSync } from './paquet'
import { emptyExtras, type SyncExtras } from './syncExtras'
import { validateExtras } from './validation'

const extras = (champs: object = {}) => ({ ...emptyExtras(CARTE), ...champs }) as SyncExtras
const note = (text: string | null, updatedAt: number) => ({ notes: { '2024-05-21': { text, updatedAt } } })
const grille = (tauxHoraire: number, updatedAt: number) => ({
  salaire: { grille: { ...creerSalaireParDefaut(), tauxHoraire }, updatedAt },
})

it.each([
  { cas: 'the later change', a: note('A', 6), b: note('B', 5), attendu: note('A', 6) },
  { cas: 'the greater text at equal times', a: note('A', 5), b: note('B', 5), attendu: note('B', 5) },
  { cas: 'a deletion at equal times', a: note('A', 5), b: note(null, 5), attendu: note(null, 5) },
  { cas: 'a grid that was filled in', a: grille(12.5, 0), b: grille(0, 0), attendu: grille(12.5, 0) },
  { cas: 'a later reset of the grid', a: grille(12.5, 0), b: grille(0, 1), attendu: grille(0, 1) },
])('merges to $cas, in either order', ({ a, b, attendu }) => {
  expect(mergeExtras(extras(a), extras(b))).toEqual(extras(attendu))
  expect(mergeExtras(extras(b), extras(a))).toEqual(extras(attendu))
})

/** Side data as several computers hold them: the same days, changed at different times. */
function genererExtras(hasard: (min: number, max: number) => number): SyncExtras {
  const jours = Array.from({ length: 8 }, (_, i) => `2024-05-2${i}`)
  const entrees = (creer: () => object) =>
    Object.fromEntries(jours.flatMap((jour) => (hasard(0, 1) ? [[jour, { ...creer(), updatedAt: hasard(0, 3) }]] : [])))
  const places = Array.from({ length: hasard(0, 6) }, () => ({ timestamp: hasard(1, 9), odometre: 100 }))
  return extras({
    activitiesUpdatedAt: hasard(0, 9),
    notes: entrees(() => ({ text: hasard(0, 2) ? `note ${hasard(1, 3)}` : null })),
    placesGnss: places.map((place) => ({ ...place, latitude: hasard(1, 3), longitude: 2 })),
    placesSites: places.map((place) => ({ ...place, type: hasard(0, 3) })),
    ...(hasard(0, 3) && { decouches: entrees(() => ({ marque: hasard(0, 1) === 1 })) }),
    ...(hasard(0, 3) && {
      conges: entrees(() => ({
        periode: hasard(0, 2)
          ? { type: 'CONGES', dateDebut: '2024-08-01', dateFin: `2024-08-1${hasard(0, 2)}`, heuresParJour: 7 }
          : null,
      })),
    }),
    ...(hasard(0, 3) && grille(hasard(0, 2), hasard(0, 2))),
    ...(hasard(0, 3) && { activityCorrections: { entries: [], updatedAt: hasard(0, 3) } }),
  })
}

it('merges generated records to the same one in any order, and loses no entry', () => {
  const hasard = creerHasard(11)
  const cles = ({ notes, decouches, conges, placesGnss, placesSites }: SyncExtras) => [
    ...[notes, decouches ?? {}, conges ?? {}].flatMap((bloc, i) => Object.keys(bloc).map((cle) => `${i} ${cle}`)),
    ...placesGnss.map(({ timestamp, latitude }) => `position ${timestamp} ${latitude}`),
    ...placesSites.map(({ timestamp, type }) => `site ${timestamp} ${type}`),
  ]
  for (let essai = 0; essai < 300; essai++) {
    const [a, b, c] = [genererExtras(hasard), genererExtras(hasard), genererExtras(hasard)]
    const fusion = validateExtras(mergeExtras(mergeExtras(a, b), c), CARTE)
    const trier = (x: SyncExtras) => formeStable({ ...x, placesGnss: [], placesSites: [] }) + cles(x).sort().join()
    expect(trier(fusion)).toBe(trier(mergeExtras(c, mergeExtras(b, a))))
    expect(mergeExtras(fusion, a)).toEqual(fusion)
    expect(new Set(cles(fusion))).toEqual(new Set([a, b, c].flatMap(cles)))
  }
})

it('carries fields of newer versions, those of the received record first', () => {
  const fusion = mergeExtras(extras({ pneus: 'recu', freins: 1 }), extras({ pneus: 'local', huile: 2 }))
  expect(fusion).toEqual(extras({ pneus: 'recu', freins: 1, huile: 2 }))
  expect(() => mergeExtras(extras(), emptyExtras(numeroCarte('AUTRE')))).toThrow('Cartes différentes')
})

const lieu = { timestamp: 1716350400, odometre: 1000 }
const correction = {
  id: 'c',
  dateJour: '2024-05-21',
  minutesDepuisMinuit: 480,
  nouvelleActivite: 'Travail',
  dateModification: '2024-05-21T10:00:00.000Z',
}
const conge = { type: 'CONGES', dateDebut: '2024-08-01', dateFin: '2024-08-05', heuresParJour: 7 }

it.each<{ champs: object; message: string | null }>([
  { champs: { notes: { '2024-13-45': { text: 'x', updatedAt: 1 } } }, message: null },
  { champs: { placesSites: [{ ...lieu, type: 3 }] }, message: null },
  { champs: { activityCorrections: { entries: [correction], updatedAt: 1 } }, message: null },
  { champs: { cardNumber: 'AUTRE' }, message: 'Format de synchronisation des notes et lieux invalide' },
  { champs: { activitiesUpdatedAt: 1.5 }, message: 'Date des activités synchronisées invalide' },
  { champs: { notes: { '2024-05-21': { text: 3, updatedAt: 1 } } }, message: 'Note synchronisée invalide' },
  { champs: { placesSites: [{ ...lieu, type: 4 }] }, message: 'Lieu synchronisé invalide' },
  { champs: { placesGnss: [lieu] }, message: 'Coordonnées synchronisées invalides' },
  {
    champs: { placesSites: [{ ...lieu, type: 0, latitude: 0, longitude: 0 }] },
    message: 'Coordonnées synchronisées invalides',
  },
  { champs: { placesSites: [{ ...lieu, type: 0, pays: -1 }] }, message: 'Champ de lieu synchronisé invalide' },
  { champs: { decouches: { '2024-13-45': { marque: true, updatedAt: 1 } } }, message: 'Découché synchronisé invalide' },
  { champs: { conges: null }, message: 'Congés synchronisés invalides' },
  {
    champs: { conges: { id: { periode: { ...conge, dateFin: '2024-07-31' }, updatedAt: 1 } } },
    message: 'Période de congés synchronisée invalide',
  },
  {
    champs: { salaire: { grille: { tauxHoraire: '12' }, updatedAt: 1 } },
    message: 'Valeur de grille synchronisée invalide',
  },
  { champs: { frais: {} }, message: 'Registre de frais invalide' },
  {
    champs: { activityCorrections: { entries: [{ ...correction, isManuelle: true }], updatedAt: 1 } },
    message: 'Corrections synchronisées invalides',
  },
])('checks a record with $champs', ({ champs, message }) => {
  if (message) expect(() => validateExtras(extras(champs), CARTE)).toThrow(message)
  else expect(validateExtras(extras(champs), CARTE)).toEqual(extras(champs))
})

it('travels on the first record of the earliest day, and is found on any record', () => {
  const jour = (nom: string) => [{ Activite: nom }, { Activite: 'Pause' }]
  const activites = {
    '2024-05-22': jour('b'),
    '2024-05-20': [],
    '2024-05-21': jour('a'),
  } as unknown as ActivitesParJour
  const paquet = packSync(activites, extras(note('A', 5)))
  expect(paquet['2024-05-21']?.[0]?.[EXTRAS_KEY]).toEqual(extras(note('A', 5)))
  expect(unpackSync(paquet, CARTE)).toEqual({ activities: activites, extras: extras(note('A', 5)) })

  paquet['2024-05-22']![1]![EXTRAS_KEY] = extras(note('B', 6))
  expect(unpackSync(paquet, CARTE).extras).toEqual(extras(note('B', 6)))
  expect(() => packSync({ '2024-05-20': [] }, extras())).toThrow('Aucune activité disponible')
  expect(() => unpackSync(paquet, numeroCarte('AUTRE'))).toThrow(
    'Format de synchronisation des notes et lieux invalide',
  )
})

import { beforeEach, expect, it, vi } from 'vitest'
import { analyserInfractions } from '../../renderer/analysis/engine/analyserInfractions'
import { convertirActivitesEnJson } from '../../renderer/store/conversionActivites'
import { appliquerOverrides, chargerOverrides } from '../../renderer/store/corrections'
import { loadLocalExtras } from '../../renderer/store/extras/stockage'
import { chargerActivitesDepuisJson } from '../../renderer/store/historique'
import { chargerParametres } from '../../renderer/store/parametres'
import { regrouperParJourLocal } from '../../renderer/store/postTraitement'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { noterEvenements } from '../evenements'
import { installerHostBridge } from '../hostBridge'
import { creerConducteurDemo } from './conducteurDemo'
import { FUSEAU_DEMO, type InfractionPrevue } from './emploiDuTemps'
import { semerConducteurDemo } from './semer'

const CARTE = 'TEST0000000012'
const PROFIL = { fuseauHoraire: FUSEAU_DEMO, categorieMarchandises: 'grand_routier' } as const

function trouverInfractions(activites: readonly ActiviteCarte[], dernierJour: string): InfractionPrevue[] {
  const { evenements } = analyserInfractions(activites, PROFIL, Date.parse(`${dernierJour}T24:00Z`))
  return evenements.map(({ DateHeureDebutLocale, TypeEvenement }) => ({
    jour: DateHeureDebutLocale.slice(0, 10),
    titre: TypeEvenement as InfractionPrevue['titre'],
  }))
}

const trier = (infractions: readonly InfractionPrevue[]) =>
  infractions.map(({ jour, titre }) => `${jour} ${titre}`).sort()

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

// Every weekday, and the weeks in which the clocks change.
it.each(['2026-03-27', '2026-03-28', '2026-03-29', '2026-03-30', '2026-10-25', '2026-10-26', '2026-10-28'])(
  'breaks no other rules than planted when the history ends on %s',
  (dernierJour) => {
    const demo = creerConducteurDemo(dernierJour)
    const records = convertirActivitesEnJson(demo.activites, CARTE, demo.vehicules)
    const historique = Object.values(regrouperParJourLocal({ [dernierJour]: records }, FUSEAU_DEMO)).flat()
    expect(trier(trouverInfractions(historique, dernierJour))).toEqual(trier(demo.infractions))
  },
)

it('lives in the program as a driver who was always there', async () => {
  await installerHostBridge()
  noterEvenements()
  const { infractions } = await semerConducteurDemo('2026-06-28')
  const activites = await chargerActivitesDepuisJson(CARTE, { strict: true })
  expect(await chargerParametres(CARTE)).toMatchObject(PROFIL)
  expect(trier(trouverInfractions(activites, '2026-06-28'))).toEqual(trier(infractions))

  const vues = appliquerOverrides(activites, await chargerOverrides(CARTE))
  expect(vues.filter(({ IsOverride }) => IsOverride)).toHaveLength(4)
  const extras = await loadLocalExtras(CARTE)
  expect(Object.keys(extras.conges ?? {})).toHaveLength(6)
  expect(extras.placesSites.filter(({ latitude }) => latitude === undefined).length).toBeGreaterThan(100)
}, 30_000)

import { beforeEach, expect, it, vi } from 'vitest'
import { analyserInfractions } from '../../renderer/analysis/engine/analyserInfractions'
import type { EvenementReglementaire } from '../../renderer/analysis/engine/evenement'
import { chargerInfractionsDepuisJson } from '../../renderer/analysis/service'
import { convertirActivitesEnJson } from '../../renderer/store/conversionActivites'
import { appliquerOverrides, chargerOverrides } from '../../renderer/store/corrections'
import { loadLocalExtras } from '../../renderer/store/extras/stockage'
import { chargerActivitesDepuisJson } from '../../renderer/store/lectureHistorique'
import { regrouperParJourLocal } from '../../renderer/store/postTraitement'
import { CARTE } from '../cartes'
import { noterEvenements } from '../evenements'
import { installerHostBridge } from '../hostBridge'
import { creerConducteurDemo } from './conducteurDemo'
import { FUSEAU_DEMO, type InfractionPrevue } from './emploiDuTemps'
import { semerConducteurDemo } from './semer'

const PROFIL = { fuseauHoraire: FUSEAU_DEMO, categorieMarchandises: 'grand_routier' } as const

const prevues = (infractions: readonly InfractionPrevue[]) =>
  infractions.map(({ jour, titre }) => `${jour} ${titre}`).sort()

const trouvees = (evenements: readonly EvenementReglementaire[]) =>
  evenements
    .map(({ DateHeureDebutLocale, TypeEvenement }) => `${DateHeureDebutLocale.slice(0, 10)} ${TypeEvenement}`)
    .sort()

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
    const { evenements } = analyserInfractions(historique, PROFIL, Date.parse(`${dernierJour}T24:00Z`))
    expect(trouvees(evenements)).toEqual(prevues(demo.infractions))
  },
)

it('lives in the program as a driver who was always there', async () => {
  await installerHostBridge()
  noterEvenements()
  const { infractions } = await semerConducteurDemo('2026-06-28')
  expect(trouvees(await chargerInfractionsDepuisJson(CARTE))).toEqual(prevues(infractions))

  const vues = appliquerOverrides(await chargerActivitesDepuisJson(CARTE), await chargerOverrides(CARTE))
  expect(vues.filter(({ IsOverride }) => IsOverride)).toHaveLength(4)
  const extras = await loadLocalExtras(CARTE)
  expect(Object.keys(extras.conges ?? {})).toHaveLength(6)
  expect(extras.placesSites.filter(({ latitude }) => latitude === undefined).length).toBeGreaterThan(100)
})

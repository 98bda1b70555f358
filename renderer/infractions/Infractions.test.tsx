// @vitest-environment jsdom
import '../../test/page'
import { readdir } from 'node:fs/promises'
import { screen, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { lireNotation, parJour } from '../../test/notation'
import { ouvrirPage } from '../../test/ouvrirPage'
import { viderCaches } from '../store/caches'
import { Infractions } from './Infractions'
// What the page loads later: on a busy machine that takes longer than a test waits.
import '../analysis/service'
import '../exports/rapports'

const DOSSIER = `exports/${JEAN.NumeroCarteConduite}`
const HISTORIQUE = `${DOSSIER}/activites_traitees_20240628_200000.json`

/** Monday to Friday; on Monday five and a quarter hours at the wheel without a break. */
const SEMAINE = parJour(lireNotation('C5h15 R45 C1h R17h 4{C4h R45 C2h R17h15}', '2024-06-24T06:00+02:00'))

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  viderCaches()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-06-30T12:00') })
  Element.prototype.scrollIntoView = () => {}
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function ouvrir(fichiers: object) {
  await ecrireFichiers(bridge.dossier, {
    ...installation(JEAN),
    [`${DOSSIER}/parametres.json`]: { fuseauHoraire: 'Europe/Paris' },
    ...fichiers,
  })
  ouvrirPage(<Infractions />)
}

const attendreNombre = (nombre: number) => screen.findByRole('button', { name: `Infraction Sérieuse ${nombre}` })
const cliquer = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }))
const nommerJours = () =>
  screen.queryAllByRole('button', { name: / juin 2024/ }).map((jour) => jour.getAttribute('aria-label'))
const panneau = () => within(screen.getByRole('complementary'))

it('tells days without infractions from days that were never read', async () => {
  await ouvrir({ [HISTORIQUE]: SEMAINE })
  await attendreNombre(1)
  expect(nommerJours().slice(22, 29)).toEqual([
    'dimanche 23 juin 2024',
    'lundi 24 juin 2024, 1 infraction détectée, 0 signalement à vérifier',
    ...['mardi 25', 'mercredi 26', 'jeudi 27', 'vendredi 28'].map(
      (jour) => `${jour} juin 2024, 0 infraction détectée, 0 signalement à vérifier`,
    ),
    'samedi 29 juin 2024',
  ])

  await cliquer(/lundi 24/)
  panneau().getByRole('heading', { name: 'Dépassement Conduite Continue' })
  panneau().getByText('5h 15m')
  panneau().getByRole('heading', { name: 'La Règle (RSE)' })
  await cliquer(/jeudi 27/)
  panneau().getByText('Aucune infraction détectée')
  await cliquer(/samedi 29/)
  panneau().getByText('Aucune activité disponible pour cette analyse.')
  await cliquer("J'ai compris ces règles")
  panneau().getByText(/^Sélectionnez un jour pour/)
  expect(document.activeElement?.getAttribute('aria-label')).toBe('samedi 29 juin 2024')
})

it('prints the month shown, unless it was never read', async () => {
  await ouvrir({ [HISTORIQUE]: SEMAINE })
  await attendreNombre(1)
  bridge.shell.openAnswer = { canceled: false, filePaths: [bridge.dossier] }
  const rapport = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Rapport d’infraction' })
  await userEvent.click(rapport())
  await cliquer('Enregistrer')
  await screen.findByText('Le rapport du mois sélectionné a été enregistré en PDF.')
  expect(await readdir(bridge.dossier)).toContain(`Velmora_Infractions_${JEAN.NumeroCarteConduite}_2024-06.pdf`)
  expect(bridge.shell.printed).toMatchObject([{ landscape: false }])

  await cliquer('Mois précédent')
  expect(rapport().disabled).toBe(true)
})

it('lists a severity over the whole history, and goes back to the calendar', async () => {
  await ouvrir({ [HISTORIQUE]: SEMAINE })
  await attendreNombre(1)
  await cliquer('Mois précédent')
  await cliquer(/^Infraction Sérieuse/)
  screen.getByText('lun. 24 juin 2024')
  expect(screen.queryByRole('button', { name: 'Mois précédent' })).toBeNull()
  await cliquer(/^Très Sérieuse/)
  screen.getByText('Aucune infraction de ce type')
  await cliquer(/^Très Sérieuse/)
  screen.getByText('Mai 2024')
})

it('says nothing of a history that cannot be read, until it can', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  await ouvrir({ [HISTORIQUE]: JSON.stringify(SEMAINE).slice(0, 2000) })
  await screen.findByRole('alert')
  expect(nommerJours()).toContain('jeudi 27 juin 2024')
  await cliquer('Infraction Sérieuse')
  expect(screen.getAllByRole('alert').map((alerte) => alerte.textContent)).toEqual(
    Array(2).fill(expect.stringMatching(/^Analyse indisponible/)),
  )

  await ecrireFichiers(bridge.dossier, { [HISTORIQUE]: SEMAINE })
  await userEvent.click(panneau().getByRole('button', { name: 'Rafraîchir' }))
  await screen.findByText('1 infraction détectée')
  await cliquer('Retour au calendrier')
  expect(nommerJours()).toContain('jeudi 27 juin 2024, 0 infraction détectée, 0 signalement à vérifier')
})

it('shows an exempt driver nothing of the European rules', async () => {
  await ouvrir({ [HISTORIQUE]: SEMAINE, [`${DOSSIER}/parametres.json`]: { exemptRSE: true } })
  await attendreNombre(0)
  expect(nommerJours()).toContain('lundi 24 juin 2024, 0 infraction détectée, 0 signalement à vérifier')
  screen.getByText(/exempté de RSE/)
})

it('calls no day of a bus driver free of infractions before he has told his kind of service', async () => {
  const avecTrou = parJour(lireNotation('C2h R1h30x C2h R20h C2h', '2024-06-26T06:00+02:00'))
  await ouvrir({ [HISTORIQUE]: avecTrou, [`${DOSSIER}/parametres.json`]: { regimeTransport: 'voyageurs' } })
  await panneau().findByText(/^Contrôles voyageurs non activés/)
  expect(nommerJours()).toEqual(
    expect.arrayContaining(['mercredi 26 juin 2024, 1 signalement à vérifier', 'jeudi 27 juin 2024']),
  )
  screen.getByRole('button', { name: 'Signalements à vérifier 1' })
  screen.getByRole('button', { name: 'Infraction Sérieuse' })
  await cliquer(/mercredi 26/)
  panneau().getByText('1 signalement à vérifier')
  expect(panneau().queryByText(/infraction/)).toBeNull()
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Rapport d’infraction' }).disabled).toBe(true)
})

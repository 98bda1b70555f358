// @vitest-environment jsdom
import '../../test/page'
import { fireEvent, screen, waitFor, waitForElementToBeRemoved, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { useLocation } from 'react-router'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { lireNotation, parJour } from '../../test/notation'
import { ouvrirPage } from '../../test/ouvrirPage'
import { viderCaches } from '../store/caches'
import { annoncer } from '../store/evenements'
import { Home } from './Home'
// What the page loads later: on a busy machine that takes longer than a test waits.
import '../analysis/service'
import '../exports/classeurs/ecriture'
import '../exports/classeurs/resume'
import '../exports/rapports'

const DOSSIER = `exports/${JEAN.NumeroCarteConduite}`
const HISTORIQUE = `${DOSSIER}/activites_traitees_20240601_000000.json`

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  localStorage.clear()
  viderCaches()
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Opens the page on a day, for a driver with these records. */
async function ouvrir(aujourdhui: string, activites: readonly ActiviteCarte[] | 'abime') {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${aujourdhui}T12:00`) })
  await ecrireFichiers(bridge.dossier, {
    ...installation(JEAN),
    [`${DOSSIER}/parametres.json`]: { fuseauHoraire: 'Europe/Paris' },
    [HISTORIQUE]: activites === 'abime' ? [] : parJour(activites),
  })
  ouvrirPage(
    <>
      <Home />
      <Adresse />
    </>,
  )
  if (activites !== 'abime') await attendreScore()
}

function Adresse() {
  const { pathname, search } = useLocation()
  return <output aria-label="Adresse">{pathname + search}</output>
}

/** What the page loads last. */
const attendreScore = () => screen.findByText('Progression Carrière')
const cliquer = (name: string | RegExp) => userEvent.click(screen.getAllByRole('button', { name })[0]!)
const carte = (libelle: string) => screen.getByText(libelle).closest('div')?.querySelector('dd')?.textContent

it('shows in each view the controls that it needs', async () => {
  await ouvrir('2024-05-22', lireNotation('C4h R45 C2h', '2024-05-22T08:00+02:00'))
  const controles = () =>
    Object.entries({
      jours: screen.queryByRole('navigation', { name: 'Choisir un jour' }),
      nuit: screen.queryByRole('checkbox', { name: 'Nuit hors base' }),
      affichage: screen.queryByRole('group', { name: 'Affichage de la timeline' }),
      pictogrammes: screen.queryByRole('checkbox', { name: 'Pictogrammes' }),
      frais: screen.queryByRole('link', { name: 'Frais' }),
      zoom: screen.queryByRole('slider', { name: 'Zoom de la frise' }),
      disque: screen.queryByRole('heading', { name: 'Disque tachygraphe' }),
      cartes: screen.queryByText('Travail Total'),
    })
      .filter(([, element]) => element)
      .map(([nom]) => nom)
      .join(' ')
  expect(controles()).toBe('affichage pictogrammes frais zoom cartes')
  await cliquer('Jour')
  expect(controles()).toBe('jours nuit affichage pictogrammes frais zoom disque')
  await userEvent.click(screen.getByRole('link', { name: 'Frais' }))
  expect(screen.getByLabelText('Adresse').textContent).toBe('/frais?date=2024-05-22')
  await cliquer('Mois')
  expect(controles()).toBe('affichage pictogrammes cartes')
  await cliquer('Année')
  expect(controles()).toBe('frais zoom cartes')
  await cliquer('Période personnalisée')
  await cliquer('Appliquer')
  expect(controles()).toBe('pictogrammes frais zoom cartes')
})

it('moves to a month and to a year, on a day that they have', async () => {
  await ouvrir('2024-03-31', lireNotation('C1h', '2023-05-22T08:00+02:00'))
  const choisir = async (liste: string, option: string) => {
    await cliquer(liste)
    await userEvent.click(screen.getByRole('option', { name: option }))
  }
  await choisir('Choisir le mois', 'Février')
  expect(screen.getByText('Février 2024')).toBeTruthy()
  await cliquer('Jour')
  expect(screen.getByText('Jeudi 29 février 2024')).toBeTruthy()
  await choisir('Choisir l’année', '2023')
  expect(screen.getByText('Mai 2023')).toBeTruthy()
  await cliquer('Jour')
  expect(screen.getByText('Mercredi 1 mars 2023')).toBeTruthy()
})

it('draws the duties that touch a week, and counts those that end in it', async () => {
  await ouvrir('2025-03-12', [
    ...lireNotation('T8h R160h', '2025-03-09T22:00+01:00'),
    ...lireNotation('C8h R11h', '2025-03-16T22:00+01:00'),
  ])
  await cliquer('Service')
  expect(screen.getAllByText('22:00 → 06:00')).toHaveLength(2)
  expect([carte('Temps de service'), carte('Conduite')]).toEqual(['8h00', '0h00'])
  expect(localStorage.getItem('velmora.timeline.affichage')).toBe('service')

  await cliquer('Jour')
  await cliquer(/dimanche 16 mars/)
  expect(screen.getByText('Aucun service sur cette période.')).toBeTruthy()
  await cliquer('Semaine suivante')
  await cliquer(/lundi 17 mars/)
  expect(screen.getByRole('img', { name: /Disque tachygraphe · 16\/03\/2025 22:00 – 17\/03\/2025 06:00/ })).toBeTruthy()
})

it('tells the hours on one vehicle, also where it was not used', async () => {
  const Vehicule = { Immatriculation: 'ab-123-cd', PremierUsage: '', DernierUsage: '' }
  await ouvrir('2024-05-22', [
    ...lireNotation('C2h05', '2024-05-22T08:00+02:00').map((activite) => ({ ...activite, Vehicule })),
    ...lireNotation('C1h', '2024-05-23T08:00+02:00'),
  ])
  await cliquer(/Rechercher une immatriculation/)
  await userEvent.keyboard('123{Enter}')
  const releve = () => screen.getByRole('region', { name: /^Heures/ }).textContent
  expect(releve()).toMatch(/^Heures : AB-123-CDConduite2h05Autre travail0h00/)
  expect(screen.getByRole('region', { name: /toutes les activités/ }).textContent).toContain('Conduite3h05')

  await cliquer('Période suivante')
  expect(releve()).toMatch(/^Heures : ab-123-cdConduite0h00/)
  expect(screen.getByText('Aucune activité pour ce véhicule sur cette période.')).toBeTruthy()
})

it('says when a history cannot be read, and tries again', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir('2024-05-22', 'abime')
  expect((await screen.findByRole('alert')).textContent).toMatch(/^Vos activités n’ont pas pu être chargées/)
  await cliquer('PDF')
  const avis = await screen.findByRole('alert', { name: 'PDF' })
  await userEvent.click(within(avis).getByRole('button', { name: 'Fermer' }))
  await waitForElementToBeRemoved(avis)
  await ecrireFichiers(bridge.dossier, { [HISTORIQUE]: parJour(lireNotation('C1h', '2024-05-22T08:00+02:00')) })
  await cliquer('Rafraîchir')
  await attendreScore()
  expect([carte('Conduite'), screen.queryByRole('alert')]).toEqual(['1h00', null])
})

it('lets the driver write on while a card read changes his days', async () => {
  await ecrireFichiers(bridge.dossier, { [`${DOSSIER}/notes.json`]: { '2024-05-22': 'Quai 4' } })
  await ouvrir('2024-05-22', lireNotation('C4h', '2024-05-22T08:00+02:00'))
  await cliquer(/^Modifier la note/)
  await userEvent.keyboard(' fermé')
  await ecrireFichiers(bridge.dossier, { [HISTORIQUE]: parJour(lireNotation('C5h', '2024-05-22T08:00+02:00')) })
  annoncer('velmora:data-refreshed', { numeroCarte: JEAN.NumeroCarteConduite })
  await waitFor(() => expect(carte('Conduite')).toBe('5h00'))
  // He comes back to the window after the weekend.
  vi.setSystemTime('2024-05-27T07:00')
  fireEvent(document, new Event('visibilitychange'))
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Quai 4 fermé')
})

it('shows the current week to whoever left it there, but moves nothing under his hand', async () => {
  await ouvrir('2024-05-26', lireNotation('C4h', '2024-05-22T08:00+02:00'))
  const revenir = (quand: string, evenement: string) => {
    vi.setSystemTime(quand)
    fireEvent(document, new Event(evenement))
    return screen.getByText(/ 2024$/, { selector: '[aria-live]' }).textContent
  }
  expect(revenir('2024-05-26T23:58', 'pointermove')).toBe('20–26 mai 2024')
  expect(revenir('2024-05-27T00:02', 'pointermove')).toBe('20–26 mai 2024')
  // The window waited in the tray, then on a screen that went dark.
  expect(revenir('2024-06-03T07:00', 'visibilitychange')).toBe('3–9 juin 2024')
  expect(revenir('2024-06-10T07:00', 'pointermove')).toBe('10–16 juin 2024')
})

it('prints its figures under their titles, also of a duty that began before the week', async () => {
  await ouvrir('2024-05-22', lireNotation('C4h30 R45 C2h T1h30 D30 R11h', '2024-05-19T20:30+02:00'))
  bridge.shell.openAnswer = { canceled: false, filePaths: [bridge.dossier] }
  await cliquer('PDF')
  await cliquer('Enregistrer')
  await waitFor(() => expect(bridge.shell.printed).toHaveLength(1))
  const { body } = new DOMParser().parseFromString(bridge.shell.printed[0]!.html, 'text/html')
  const [titres, lundi] = [...body.querySelectorAll('tr')].map(({ cells }) => [...cells].map((c) => c.textContent))
  expect(titres!.map((titre, i) => `${titre} ${lundi![i]}`)).toEqual([
    'Date 20/05/2024',
    'Conduite 2h',
    'Travail 1h30',
    'Disponibilité 0h30',
    'Temps de service 4h',
    'Amplitude ',
    'Nuit 4h',
    'Repos 0h45',
    'Distance 0,0 km',
  ])
})

it('tells why there is no report, and is ready for the next one', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir('2024-05-22', lireNotation('C4h', '2024-05-22T08:00+02:00'))
  bridge.shell.openAnswer = { canceled: false, filePaths: [bridge.dossier] }
  const enregistrer = async () => {
    await cliquer('Excel')
    expect(screen.getByLabelText<HTMLInputElement>('Nom du fichier').value).toBe(
      'Velmora_Resume_Semaine_20-05-2024.xlsx',
    )
    await cliquer('Enregistrer')
  }
  bridge.avantRequete = (canal) => {
    if (canal === 'write-binary-file') throw new Error('ENOSPC: no space left on device')
  }
  await enregistrer()
  expect((await screen.findByRole('alert')).textContent).toBe(
    'Une erreur est survenueUne erreur est survenue : Le disque est plein.',
  )
  expect(bridge.requetes.some(({ canal }) => canal === 'write-binary-file')).toBe(true)

  bridge.avantRequete = () => {}
  await enregistrer()
  await userEvent.click(await screen.findByRole('button', { name: 'Ouvrir' }))
  const fichier = `${bridge.dossier}/Velmora_Resume_Semaine_20-05-2024.xlsx`
  await waitFor(() => expect(bridge.shell.opened).toEqual([fichier]))

  await cliquer('Période suivante')
  await cliquer('PDF')
  expect(await screen.findByText('Aucune activité à exporter.')).toBeTruthy()
})

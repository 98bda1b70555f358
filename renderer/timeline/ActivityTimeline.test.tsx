// @vitest-environment jsdom
import { CARTE } from '../../test/cartes'
import '../../test/page'

import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useEffect, useMemo, useState } from 'react'
import { beforeEach, expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { lireNotation } from '../../test/notation'
import { DialogProvider } from '../dialogs/DialogProvider'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { ParametresProvider } from '../settings/ParametresContext'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { appliquerOverrides, chargerOverrides, sauvegarderActiviteManuelle } from '../store/corrections'
import { useDecouchesScore } from '../store/useDecouchesScore'
import { ActivityTimeline } from './ActivityTimeline'

const FICHE = { NumeroCarteConduite: CARTE, Prenom: 'JEAN', Nom: 'DUPONT', PaysEmission: 'FR' }

let bridge: BridgeDeTest
beforeEach(async () => {
  bridge = await installerHostBridge()
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await hostBridge.writeJsonFile(`${bridge.dossier}/exports/conducteurs.json`, [FICHE])
})

const lireFichier = (nom: string) => hostBridge.readJsonFile(`${bridge.dossier}/exports/${CARTE}/${nom}`)

interface PageProps {
  historique: ActiviteCarte[]
  mode?: 'jour' | 'service'
}

/** 22 and 23 May 2024, as the home page shows them. */
function Page({ historique, mode = 'jour' }: PageProps) {
  const { setConducteurActuel, numeroCarteActuel } = useConducteur()
  const [activites, setActivites] = useState(historique)
  const decouches = useDecouchesScore(numeroCarteActuel)
  const datesDecouches = useMemo(() => new Set(decouches), [decouches])
  const charger = async () => setActivites(appliquerOverrides(historique, await chargerOverrides(CARTE)))
  useEffect(() => void setConducteurActuel(FICHE as never), [setConducteurActuel])
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => void charger(), [])
  return (
    <ActivityTimeline
      activites={activites}
      datesDecouches={datesDecouches}
      servicesDisponibles
      modeAffichage={mode}
      servicesSelectionnes={construireServicesVueService(activites, 'Europe/Paris')}
      debutPeriode={new Date(2024, 4, 22)}
      finPeriode={new Date(2024, 4, 24)}
      onRefresh={charger}
    />
  )
}

async function ouvrir(props: PageProps) {
  render(
    <ConducteurProvider>
      <ParametresProvider>
        <DialogProvider>
          <div id="timeline-selection-portal" />
          <Page {...props} />
        </DialogProvider>
      </ParametresProvider>
    </ConducteurProvider>,
  )
  await screen.findAllByRole('option')
  // Drivers and settings are loaded.
  await waitFor(() => expect(bridge.requetes.length).toBeGreaterThan(5))
}

const bloc = (nom: RegExp) => screen.findByRole('option', { name: nom })
const choisir = async (entree: RegExp) => userEvent.click(await screen.findByRole('menuitem', { name: entree }))
const cliquer = (nom: string) => userEvent.click(screen.getByRole('button', { name: nom }))

it('corrects the stored record, whichever of its pieces was clicked', async () => {
  await ouvrir({ historique: lireNotation('T90 C30', '2024-05-22T23:30+02:00'), mode: 'service' })
  // The part after midnight.
  fireEvent.contextMenu(await bloc(/^Autre travail/), { clientX: 1000 })
  expect(screen.getByRole('menu').textContent).toMatch(/^23 mai.*23:30 - 01:00/)
  await choisir(/Modifier l'activité/)
  await userEvent.click(screen.getByRole('radio', { name: 'Repos' }))
  await cliquer('Enregistrer')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(await lireFichier('activites_modifiees.json')).toMatchObject([
    { dateJour: '2024-05-22', minutesDepuisMinuit: 1410, nouvelleActivite: 'Repos' },
  ])
})

it('keeps a manual activity and the correction of the record at the same minute apart', async () => {
  await sauvegarderActiviteManuelle(CARTE, '2024-05-22', 480, 60, 'Travail')
  await ouvrir({ historique: lireNotation('C2h', '2024-05-22T08:00+02:00') })
  for (const [activite, type] of [
    [/^Conduite/, 'Disponibilité'],
    [/^Autre travail/, 'Conduite'],
  ] as const) {
    fireEvent.contextMenu(await bloc(activite))
    await choisir(/Modifier l'activité/)
    await userEvent.click(screen.getByRole('radio', { name: type }))
    await cliquer('Enregistrer')
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  }
  fireEvent.contextMenu(await bloc(/^Disponibilité/))
  await choisir(/Réinitialiser/)
  await waitFor(() => expect(screen.getAllByRole('option', { name: /^Conduite/ })).toHaveLength(2))
  expect(await lireFichier('activites_modifiees.json')).toMatchObject([
    { isManuelle: true, dureeMinutes: 60, nouvelleActivite: 'Conduite' },
  ])
})

it('removes the manual activity that was clicked, and no other that starts with it', async () => {
  await sauvegarderActiviteManuelle(CARTE, '2024-05-22', 480, 240, 'Travail')
  await sauvegarderActiviteManuelle(CARTE, '2024-05-22', 480, 60, 'Conduite')
  await ouvrir({ historique: [] })
  fireEvent.contextMenu(await bloc(/^Autre travail/))
  await choisir(/Réinitialiser/)
  await waitFor(() => expect(screen.queryByRole('option', { name: /^Autre travail/ })).toBeNull())
  expect(await lireFichier('activites_modifiees.json')).toMatchObject([{ nouvelleActivite: 'Conduite' }])
})

it.each([
  { saisie: '1230', jusque: '23/05/2024 12:30:00' },
  { saisie: '00:00', jusque: '24/05/2024 00:00:00' },
])('adds an activity until $saisie to the clicked day, but none that ends too early', async ({ saisie, jusque }) => {
  await ouvrir({ historique: lireNotation('C2h', '2024-05-22T08:00+02:00') })
  fireEvent.contextMenu(screen.getAllByRole('listbox')[1]!, { clientX: 600 })
  expect(screen.getByRole('menu').textContent).toMatch(/^23 mai.*12:00/)
  await choisir(/Ajouter une activité/)
  const fin = screen.getByLabelText('Fin')
  await userEvent.clear(fin)
  await userEvent.type(fin, '2h')
  await cliquer('Ajouter')
  expect(screen.getByRole('dialog')).toBeTruthy()
  expect(await lireFichier('activites_modifiees.json')).toBeNull()

  await userEvent.clear(fin)
  await userEvent.type(fin, saisie)
  await cliquer('Ajouter')
  expect((await bloc(/^Autre travail/)).getAttribute('aria-label')).toContain(`23/05/2024 08:00:00 → ${jusque}`)
})

it('offers to add an activity on a free day, which one rest fills', async () => {
  await ouvrir({ historique: lireNotation('R24h', '2024-05-22T00:00+02:00') })
  fireEvent.contextMenu(await bloc(/^Repos/))
  await choisir(/Ajouter une activité/)
  await cliquer('Ajouter')
  expect((await bloc(/^Autre travail/)).getAttribute('aria-label')).toContain('22/05/2024 08:00:00')
})

it('keeps what the driver wrote when it could not be stored, and says so', async () => {
  await ouvrir({ historique: lireNotation('C2h', '2024-05-22T08:00+02:00') })
  fireEvent.contextMenu(await bloc(/^Conduite/))
  await choisir(/note/)
  await userEvent.type(screen.getByRole('textbox'), 'Retard   ')
  await cliquer('+ Incident')
  const fichier = `${bridge.dossier}/exports/${CARTE}/notes.json`
  bridge.echouer('write-json-file', fichier, 'Disque plein')
  await cliquer('Enregistrer la note')
  await screen.findByText('Une erreur est survenue : Disque plein')
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Retard - Incident')

  await cliquer('Enregistrer la note')
  await screen.findByRole('button', { name: /^Modifier la note du mercredi 22 mai/ })
  expect(await lireFichier('notes.json')).toEqual({ '2024-05-22': 'Retard - Incident' })

  // Who opens his note again goes on behind it.
  fireEvent.contextMenu(await bloc(/^Conduite/))
  await choisir(/note/)
  await userEvent.keyboard(' clos')
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Retard - Incident clos')
})

it('is read, measured and marked by keyboard alone', async () => {
  await ouvrir({ historique: lireNotation('C2h R45 C2h', '2024-05-22T08:00+02:00') })
  const [premier] = screen.getAllByRole('option')
  premier!.focus()
  await userEvent.keyboard('{ArrowRight} {End}{ArrowRight} ')
  expect(document.activeElement).toBe(screen.getAllByRole('option')[2])
  expect(screen.getByRole('status').textContent).toBe('Travail: 2h 00mRepos: 0h 45m2 sélectionné(s)')

  await userEvent.keyboard('{Enter}{ArrowUp}{Enter}')
  await screen.findByTitle('Nuit hors base')
  expect(await lireFichier('decouches.json')).toEqual({ '2024-05-22': true })
  expect(document.activeElement).toBe(screen.getAllByRole('option')[2])
})

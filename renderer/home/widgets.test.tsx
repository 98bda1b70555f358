// @vitest-environment jsdom
import '../../test/page'
import { fireEvent, render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { useState } from 'react'
import { expect, it, vi } from 'vitest'
import type { SuiviHebdomadaire } from '../analysis/engine/suiviHebdomadaire'
import { FiltreVehiculeTimeline } from './FiltreVehiculeTimeline'
import { placerPanneau } from './placerPanneau'
import { SelecteurJourAccueil } from './SelecteurJourAccueil'
import { SuiviReglementaire } from './SuiviReglementaire'

function Filtre({ surChoix }: { surChoix: (valeur: string) => void }) {
  const [valeur, setValeur] = useState('')
  return (
    <FiltreVehiculeTimeline
      plaques={['AB-123-CD', 'EF-456-GH']}
      valeur={valeur}
      libelleSelection={valeur || 'Tous'}
      sansVehicule={false}
      disabled={false}
      onChange={(choix) => {
        surChoix(choix)
        setValeur(choix)
      }}
    />
  )
}

it('finds a vehicle by a part of its registration, with the keyboard alone', async () => {
  const surChoix = vi.fn()
  render(<Filtre surChoix={surChoix} />)
  const options = () => screen.queryAllByRole('option').map(({ textContent }) => textContent)
  const actif = () => document.getElementById(screen.getByRole('combobox').getAttribute('aria-activedescendant')!)
  await userEvent.tab()
  await userEvent.keyboard('{ArrowDown}')
  expect(options()).toEqual(['Tous les véhicules', 'AB-123-CD', 'EF-456-GH'])
  await userEvent.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}{ArrowDown}{ArrowDown}')
  expect(actif()?.textContent).toBe('EF-456-GH')
  await userEvent.keyboard('zz{Enter}')
  expect(screen.getByRole('status').textContent).toBe('Aucune immatriculation trouvée sur cette période.')
  await userEvent.keyboard('{Backspace}{Backspace}b 123{Enter}')
  expect(surChoix.mock.calls).toEqual([['AB123CD']])
  expect(document.activeElement).toBe(screen.getByRole('button', { name: /: AB123CD$/ }))

  await userEvent.keyboard('{Enter}{Escape}')
  expect([options(), document.activeElement?.getAttribute('aria-expanded')]).toEqual([[], 'false'])
  await userEvent.keyboard('{Enter}{Tab}')
  expect([options(), document.activeElement?.getAttribute('aria-label')]).toEqual([[], 'Effacer le filtre véhicule'])
  fireEvent.click(document.activeElement!)
  expect(surChoix).toHaveBeenLastCalledWith('')
})

it.each([
  { cas: 'below', top: 100, bottom: 140, place: { top: 144, left: 1012, width: 280, maxHeight: 280 } },
  { cas: 'above', top: 408, bottom: 442, hauteur: 600, place: { bottom: 196, left: 1012, width: 280, maxHeight: 280 } },
  {
    cas: 'where it can',
    top: 58,
    bottom: 98,
    hauteur: 156,
    place: { top: 102, left: 1012, width: 280, maxHeight: 96 },
  },
])('opens the vehicle list $cas', ({ top, bottom, hauteur = 1000, place }) => {
  const page = { left: 280, right: 1300 }
  expect(placerPanneau({ left: 1150, right: 1290, top, bottom }, page, { largeur: 1600, hauteur })).toEqual(place)
})

it('chooses among the days around a Sunday', () => {
  const surChoix = vi.fn()
  render(
    <SelecteurJourAccueil
      date={new Date(2024, 4, 26, 15)}
      datesDecouches={new Set(['2024-05-21'])}
      onSelect={(date) => surChoix(date.toDateString())}
    />,
  )
  const noms = screen.getAllByRole('button').map((bouton) => bouton.getAttribute('aria-label'))
  expect([noms[1], noms[2], noms[7]]).toEqual([
    'lundi 20 mai 2024',
    'mardi 21 mai 2024, Nuit hors base',
    'dimanche 26 mai 2024',
  ])
  fireEvent.click(screen.getByRole('button', { name: 'Semaine précédente' }))
  fireEvent.click(screen.getByRole('button', { name: /mardi/ }))
  expect(surChoix.mock.calls.flat()).toEqual(['Sun May 19 2024', 'Tue May 21 2024'])
})

it.each([
  { nombre: 0, partiel: true, texte: '—' },
  { nombre: 2, partiel: true, texte: 'Au moins 2 / 3' },
  { nombre: 1, partiel: false, texte: '1 / 3' },
])('tells how many short rests are used up: $texte', ({ nombre, partiel, texte }) => {
  const suivi: SuiviHebdomadaire = {
    observationUtc: '2024-05-26T22:30:00.000Z',
    fuseauHoraire: 'Europe/Paris',
    conduite: { semaineDu: '2024-05-27', nombre: 0, partiel: false },
    repos: { depuisUtc: null, nombre, partiel },
  }
  render(<SuiviReglementaire suivi={suivi} />)
  expect(screen.getByText('Activités enregistrées jusqu’au 27 mai 2024, 00:30')).toBeTruthy()
  expect(screen.getByText('Plus de 9 h de conduite · Semaine du 27 mai 2024')).toBeTruthy()
  expect(screen.getByText(texte)).toBeTruthy()
})

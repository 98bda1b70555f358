// @vitest-environment jsdom
import { fireEvent } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { ecarterSecondsClics } from './doubleClic'

ecarterSecondsClics()
let depart = 0

it.each([
  { recus: 2, ou: 'an arrow', page: '<button id="un"><i id="deux">›</i></button>' },
  { recus: 2, ou: 'the edge of a button, then on it', page: '<p id="un"><button id="deux">Annuler</button></p>' },
  { recus: 1, ou: 'a switch', page: '<button id="un">Tri</button>', suite: 'aria-pressed' },
  { recus: 1, ou: 'a list', page: '<button id="un">Mois</button>', suite: 'aria-expanded' },
  { recus: 1, ou: 'a tick box', page: '<label id="un"><input type="checkbox">Nuit</label>' },
  { recus: 1, ou: 'a button that saves', page: '<button id="un" type="submit">Enregistrer</button>' },
  { recus: 1, ou: 'what comes to its place', page: '<button id="un">Déclarer</button><a id="deux">Supprimer</a>' },
])('of two clicks on $ou, $recus count', ({ recus, page, suite }) => {
  document.body.innerHTML = page
  const un = document.querySelector('#un')!
  let compte = 0
  const cliquer = (cible: Element, screenX: number) => {
    cible.addEventListener('click', () => compte++, { once: true })
    // jsdom has no pointer events of its own.
    cible.dispatchEvent(new MouseEvent('pointerdown', { screenX, bubbles: true }))
    // Where the hand has moved, Chromium counts from one again.
    fireEvent.click(cible, { detail: 1 })
  }
  // Far from the case before.
  depart += 100
  cliquer(un, depart)
  if (suite) un.setAttribute(suite, 'true')
  cliquer(document.querySelector('#deux') ?? un, depart + 8)
  expect(compte).toBe(recus)
})

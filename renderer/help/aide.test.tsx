// @vitest-environment jsdom
import '../../test/page'
import { render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { expect, it } from 'vitest'
import { Aide } from './Aide'
import { filtrerRubriques, lireRubriques } from './questions'
import { renderTextWithLinks } from './renderTextWithLinks'

const questions = () => screen.queryAllByRole('button', { expanded: false }).length

it('finds questions by their answers, whatever the case, and counts them', async () => {
  render(<Aide />, { wrapper: MemoryRouter })
  expect(questions()).toBe(51)
  const champ = screen.getByRole('searchbox')
  await userEvent.type(champ, 'CARTE')
  const trouvees = questions()
  expect(trouvees).toBeGreaterThan(5)
  expect(screen.getByRole('status').textContent).toBe(`${trouvees} questions`)
  await userEvent.clear(champ)
  await userEvent.type(champ, 'zzz')
  expect([questions(), screen.queryByRole('status')]).toEqual([0, null])
  expect(screen.getByText('Aucune réponse ne correspond à votre recherche.')).toBeTruthy()
  await userEvent.clear(champ)
  await userEvent.type(champ, '  ')
  expect([questions(), screen.getByRole('status').textContent]).toEqual([51, '51 questions'])
})

it.each([
  ["n'est pas detecte", 'Mon lecteur n’est pas détecté'],
  ['verstosse', 'Welche Verstöße gibt es?'],
  ['wlacz', 'Włącz czytnik'],
])('finds %j in %j', (recherche, q) => {
  const rubriques = lireRubriques(() => [{ q, a: '' }])
  expect(filtrerRubriques(rubriques, null, recherche)).toEqual(rubriques)
})

it('links each address of an answer, up to a blank or a closing bracket', () => {
  render(
    <p>{renderTextWithLinks('Voir (velmora.example/fr/boutique). Ou https://a.example/b et https://a.example/c !')}</p>,
  )
  const liens = screen.getAllByRole('link').map((lien) => lien.getAttribute('href'))
  expect(liens).toEqual(['https://velmora.example/fr/boutique', 'https://a.example/b', 'https://a.example/c'])
})

// @vitest-environment jsdom
import '../../test/page'
import { render, screen } from '@testing-library/react'
import { expect, it, vi } from 'vitest'
import { installerService } from '../../test/service/installerService'
import { DialogProvider } from '../dialogs/DialogProvider'
import i18n from '../texts'
import { Soutien } from './Soutien'

/**
 * The type is `unknown` so that a test can serve a broken answer. It is set before rendering,
 * since the page asks for the donations only once.
 */
async function ouvrir(dons: unknown) {
  const { service } = await installerService()
  service.support.dons = dons
  render(
    <DialogProvider>
      <Soutien />
    </DialogProvider>,
  )
}

/**
 * The uneven spaces test the cutting of the name down to "Marie". `champs` comes last and so
 * overrides the defaults.
 */
const creerDons = (nombre: number, champs: object = {}) =>
  Array.from({ length: nombre }, (_, id) => ({
    id,
    donatorName: `  Marie  Anne Durand `,
    platform: 'paypal',
    donationDate: '2025-03-03T10:00:00Z',
    ...champs,
  }))

// At the limit there is no closing line; one more gives the singular, five more the plural.
it.each([
  { nombre: 20, suite: null },
  { nombre: 21, suite: '... et 1 autre don' },
  { nombre: 25, suite: '... et 5 autres dons' },
])('lists the last twenty of $nombre donations', async ({ nombre, suite }) => {
  await ouvrir(creerDons(nombre))
  expect(await screen.findAllByText('Marie')).toHaveLength(20)
  expect(screen.queryByText(/^\.\.\. et/)?.textContent ?? null).toBe(suite)
  expect(screen.getAllByText('3 mars 2025')).toHaveLength(20)
})

// The null entry is dropped. In the other, a blank name becomes "Anonyme", an unknown platform is
// shown as it stands, and an unreadable date is left out.
it('shows what can be shown of a list that is partly broken', async () => {
  await ouvrir([
    null,
    ...creerDons(1, { donatorName: ' ', platform: 'Virement', donationDate: 'hier', message: 'Merci' }),
  ])
  await screen.findByText('Anonyme')
  expect(screen.getByRole('listitem').textContent).toBe('Anonymevia Virement"Merci"')
})

it.each([{ erreur: 'non' }, null])('takes %j for no donation', async (dons) => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir(dons)
  await screen.findByText(/Aucun don n'a encore été enregistré/)
})

it('writes amounts as the reader does', async () => {
  await i18n.changeLanguage('en')
  await ouvrir([])
  await screen.findByText(/Be the first/)
  for (const montant of ['€13.20/month', '€25/year', '~€198/year']) expect(screen.getByText(montant)).toBeDefined()
  // Puts back the language that the other tests of this file read.
  await i18n.changeLanguage('fr')
})

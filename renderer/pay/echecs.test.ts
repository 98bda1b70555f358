import { afterAll, expect, it } from 'vitest'
import { CARTE } from '../../test/cartes'
import { ajouterConges } from '../store/conges'
import { registreFraisVide, totalFraisCentimes } from '../store/expenses/modele'
import { trouverTarifFrais } from '../store/expenses/registre'
import i18n from '../texts'
import { traduireEchec } from '../texts/traduireEchec'
import { eurosVersCentimes } from './expenses/fraisPresentation'

afterAll(() => i18n.changeLanguage('fr'))

it.each([
  ['12,345', () => eurosVersCentimes('12,345'), 'Enter a positive amount with two decimals at most.'],
  ['90071992547409.92', () => eurosVersCentimes('90071992547409.92'), 'This amount is too high.'],
  ['no day', () => trouverTarifFrais(registreFraisVide(), '', 'repas', 'national'), 'Expense data not valid'],
  ['a sum too high', () => totalFraisCentimes(2, Number.MAX_SAFE_INTEGER), 'Quantity or unit rate not valid'],
  ['25 hours', () => ajouterConges(CARTE, '2026-01-01', '2026-01-02', 25, ''), 'Enter 0 to 24 hours per day.'],
  ['a damaged file', () => Promise.reject(new Error('JSON invalide : notes.json (3 octets)')), 'Damaged data'],
])('tells a driver in his language why %s is refused', async (_cas, agir, attendu) => {
  await i18n.changeLanguage('en')
  const echec = await (async () => agir())().catch((erreur: unknown) => erreur)
  expect(traduireEchec(echec)).toBe(attendu)
})

import { setTimeout as attendre } from 'node:timers/promises'
import { expect, it } from 'vitest'
import { ecritures } from './travaux'

it('waits for running work, and for what follows at once', async () => {
  const faits: string[] = []
  const travailler = (nom: string) => ecritures.suivre(attendre(20).then(() => faits.push(nom)))
  void travailler('premier')
    .then(() => attendre(5))
    .then(() => travailler('suivant'))
  void ecritures.suivre(Promise.reject(new Error())).catch(() => {})
  await ecritures.attendre(3000)
  expect(faits).toEqual(['premier', 'suivant'])
})

it('does not wait for ever', async () => {
  void ecritures.suivre(new Promise(() => {}))
  const debut = performance.now()
  await ecritures.attendre(100)
  expect(performance.now() - debut).toBeLessThan(1000)
})

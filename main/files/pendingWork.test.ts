import { setTimeout as attendre } from 'node:timers/promises'
import { expect, it } from 'vitest'
import { pendingWrites } from './pendingWork'

it('waits for running work, and for what follows at once', async () => {
  const faits: string[] = []
  const travailler = (nom: string) => pendingWrites.track(attendre(20).then(() => faits.push(nom)))
  void travailler('premier')
    .then(() => attendre(5))
    .then(() => travailler('suivant'))
  void pendingWrites.track(Promise.reject(new Error())).catch(() => {})
  await pendingWrites.settle(3000)
  expect(faits).toEqual(['premier', 'suivant'])
})

it('waits for what a busy page has only begun', async () => {
  const faits: string[] = []
  const page = attendre(50).then(() => {
    void pendingWrites.track(attendre(20).then(() => faits.push('note')))
  })
  await pendingWrites.settle(3000, () => page)
  expect(faits).toEqual(['note'])
})

it('does not wait for ever', async () => {
  void pendingWrites.track(new Promise(() => {}))
  const debut = performance.now()
  await pendingWrites.settle(100)
  expect(performance.now() - debut).toBeLessThan(1000)
})

/*
 * Checks with timed actions that those of one card run one after another, that a failed one does
 * not stop the next, and that another card does not wait.
 */
import { setTimeout as attendre } from 'node:timers/promises'
import { expect, it } from 'vitest'
import { withDriverDataLock } from './verrou'

it('runs the actions of one card in turn, whatever became of the one before', async () => {
  const journal: string[] = []
  const action = (nom: string, duree: number, echec?: string) => async () => {
    journal.push(`${nom} begins`)
    await attendre(duree)
    journal.push(`${nom} ends`)
    if (echec) throw new Error(echec)
    return nom
  }
  const resultats = [
    withDriverDataLock('A', action('A1', 50, 'disque plein')),
    withDriverDataLock('A', action('A2', 0)),
    withDriverDataLock('B', action('B1', 0)),
  ]
  // Even the first action begins only after the call that queued it has returned.
  expect(journal).toEqual([])

  await expect(resultats[0]).rejects.toThrow('disque plein')
  expect(await Promise.all(resultats.slice(1))).toEqual(['A2', 'B1'])
  expect(journal).toEqual(['A1 begins', 'B1 begins', 'B1 ends', 'A1 ends', 'A2 begins', 'A2 ends'])
})

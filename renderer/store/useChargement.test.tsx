// @vitest-environment jsdom
import '../../test/page'
import { act, renderHook } from '@testing-library/react'
import { expect, it, vi } from 'vitest'
import { useChargement } from './useChargement'

it('drops late answers, and keeps an answer until its revision is there', async () => {
  const enAttente: ((reponse: string | Promise<string>) => void)[] = []
  const charger = () => new Promise<string>((repondre) => enAttente.push(repondre))
  const repondre = (rang: number, reponse: string | Promise<string>) => act(async () => enAttente[rang]?.(reponse))
  const [mai, juin] = [{ mois: 5 }, { mois: 6 }]
  const { result, rerender } = renderHook(
    ({ demande, revision }) => useChargement(demande, charger, 'Erreur:', revision),
    { initialProps: { demande: mai, revision: 0 } },
  )
  rerender({ demande: juin, revision: 0 })
  await repondre(1, 'juin')
  await repondre(0, 'mai')
  expect(result.current).toEqual({ etat: 'pret', valeur: 'juin' })

  rerender({ demande: juin, revision: 1 })
  expect(result.current).toEqual({ etat: 'pret', valeur: 'juin' })
  const consigner = vi.spyOn(console, 'error').mockReturnValue()
  await repondre(2, Promise.reject('disque plein'))
  expect(result.current).toEqual({ etat: 'echec', erreur: 'disque plein' })
  expect(consigner.mock.calls).toEqual([['Erreur:', 'disque plein']])

  rerender({ demande: mai, revision: 1 })
  expect(result.current).toEqual({ etat: 'en_cours' })
})

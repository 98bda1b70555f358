// @vitest-environment jsdom

import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, it } from 'vitest'
import { numeroCarte } from '../../test/cartes'
import { installerHostBridge } from '../../test/hostBridge'
import { toggleDecouche } from './decouches'
import { useDecouchesScore } from './useDecouchesScore'

const A = numeroCarte('A')
const B = numeroCarte('B')

it('follows the marks of the current driver, and of no other one', async () => {
  await installerHostBridge()
  await toggleDecouche(A, '2024-05-21')
  await toggleDecouche(B, '2024-05-23')
  const { result, rerender } = renderHook(({ carte }) => useDecouchesScore(carte), { initialProps: { carte: A } })
  await waitFor(() => expect(result.current).toEqual(['2024-05-21']))

  const avant = result.current
  await act(() => toggleDecouche(B, '2024-05-24'))
  expect(result.current).toBe(avant)
  await act(() => toggleDecouche(A, '2024-05-20'))
  await waitFor(() => expect(result.current).toEqual(['2024-05-20', '2024-05-21']))

  rerender({ carte: B })
  expect(result.current).toEqual([])
  await waitFor(() => expect(result.current).toEqual(['2024-05-23', '2024-05-24']))
})

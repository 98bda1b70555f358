import { expect, it } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { lireNotation } from '../../test/notation'
import { creerFragment } from '../store/sources'
import { listerReposEntiers } from './reposEntiers'

const soir = (notation: string, debut = '2024-05-22T16:50+02:00') => lireNotation(notation, debut)

it.each<{ cas: string; historique: ActiviteCarte[]; attendu: (number | undefined)[] }>([
  { cas: 'over midnight', historique: soir('T1h R6h10 R5h30 T1h'), attendu: [undefined, 700, 700, undefined] },
  {
    cas: 'through the hour that comes twice',
    historique: soir('R7h10 R6h30 T1h', '2024-10-26T16:50+02:00'),
    attendu: [820, 820, undefined],
  },
  {
    cas: 'under another name',
    historique: soir('R1h R10h').map((repos, i) => (i ? { ...repos, Activite: 'Repos' } : repos)),
    attendu: [660, 660],
  },
  { cas: 'until unrecorded time', historique: soir('R1h R2hx R3h'), attendu: [60, undefined, 180] },
  {
    cas: 'until a gap in the history',
    historique: [...soir('R1h'), ...soir('R2h', '2024-05-22T18:00+02:00')],
    attendu: [60, 120],
  },
])('a rest goes on $cas', ({ historique, attendu }) => {
  expect(listerReposEntiers(historique, historique)).toEqual(attendu)
})

it('gives a piece of a rest the length of the whole one', () => {
  const [repos, suite] = soir('R6h10 R5h30')
  const debut = Date.UTC(2024, 4, 22, 16)
  const morceau = creerFragment(repos!, debut, debut + 600_000, 'Europe/Paris')
  expect(listerReposEntiers([repos!, suite!], [morceau])).toEqual([700])
})

import { expect, it } from 'vitest'
import { creerHasard } from '../../../test/hasard'
import { type ChoixRepos, type ContributionRepos, resoudreAffectationRepos } from './affectationRepos'

it('finds what trying every assignment finds', () => {
  const hasard = creerHasard(3)
  for (let essai = 0; essai < 500; essai++) {
    const semaines = hasard(2, 5)
    const repos = Array.from({ length: hasard(1, 6) }, (_, debut) => choixAuHasard(hasard, debut, semaines))
    expect(resoudreAffectationRepos(semaines, repos), JSON.stringify(repos)).toEqual(toutEssayer(semaines, repos))
  }
})

function choixAuHasard(hasard: (min: number, max: number) => number, debut: number, semaines: number): ChoixRepos {
  const semaine = hasard(0, semaines - 1)
  const normal = hasard(0, 1) === 1
  const seule = [{ semaine, normal }]
  if (semaine === semaines - 1 || hasard(0, 1)) return { debut, variantes: [seule] }
  const suivante = { semaine: semaine + 1, normal }
  return { debut, variantes: [seule, [suivante], ...(normal ? [[...seule, { ...suivante, normal: false }]] : [])] }
}

function toutEssayer(semaines: number, repos: readonly ChoixRepos[]) {
  const affectations = repos.reduce<ContributionRepos[][]>(
    (debuts, { variantes }) => debuts.flatMap((debut) => variantes.map((variante) => [...debut, ...variante])),
    [[]],
  )
  const indices = Array.from({ length: semaines }, (_, i) => i)
  const satisfaits = affectations.map((contributions) =>
    indices.map((i) => {
      const deLaPaire = contributions.filter(({ semaine }) => semaine === i || semaine === i - 1)
      return i > 0 && deLaPaire.length >= 2 && deLaPaire.some(({ normal }) => normal)
    }),
  )
  return {
    echecs: Math.min(...satisfaits.map((paires) => paires.slice(1).filter((valide) => !valide).length)),
    pairesPossibles: indices.map((i) => satisfaits.some((paires) => paires[i])),
  }
}

import { analyserInfractions } from '../renderer/analysis/engine/analyserInfractions'
import { historiqueVille } from '../test/demo/historiqueVille'

/** Prints how long the rules engine takes for a busy city driver's history. */
for (const annees of [1, 4, 8]) {
  const activites = Object.values(historiqueVille(annees)).flat()
  const mesures = Array.from({ length: 5 }, () => {
    const debut = performance.now()
    analyserInfractions(activites, { fuseauHoraire: 'Europe/Paris' })
    return performance.now() - debut
  })
  const [premiere = 0] = mesures
  const meilleure = mesures.reduce((a, b) => Math.min(a, b))
  console.log(
    `${annees} year(s), ${activites.length} records: ${Math.round(premiere)} ms, then ${Math.round(meilleure)} ms`,
  )
}

/** Prints how long the home page's figures take for four years of a busy driver: at first, then for another month. */
import { analyserInfractions } from '../renderer/analysis/engine/analyserInfractions'
import {
  construireServicesVueService,
  servicesFinissantDansPeriode,
} from '../renderer/duties/construireServicesVueService'
import { preparerActivitesPourFiltreVehicule } from '../renderer/duties/fragments'
import { calculerTotauxVueService } from '../renderer/duties/totauxServices'
import { calculerStatistiquesAvancees } from '../renderer/statistics/calculerStatistiquesAvancees'
import { calculerStatistiques } from '../renderer/statistics/statistiquesPeriode'
import { calculerVelmoScore } from '../renderer/statistics/velmoScore'
import { historiqueVille } from '../test/demo/historiqueVille'

const FUSEAU = 'Europe/Paris'
const activites = Object.values(historiqueVille(4)).flat()
const { evenements } = analyserInfractions(activites, { fuseauHoraire: FUSEAU })

const mesures: Record<string, number[]> = {}
async function mesurer<T>(titre: string, action: () => T | Promise<T>): Promise<T> {
  const depart = performance.now()
  const resultat = await action()
  mesures[titre] = [...(mesures[titre] ?? []), performance.now() - depart]
  return resultat
}

for (let essai = 0; essai < 5; essai++) {
  // A new list, of which nothing is known yet.
  const historique = [...activites]
  const services = await mesurer('duties, statistics and score', async () => {
    const services = await mesurer('  duties', () => construireServicesVueService(historique, FUSEAU))
    const carriere = await mesurer('  statistics', () => calculerStatistiquesAvancees(null, 21, 6, historique))
    await mesurer('  score', () => calculerVelmoScore(carriere, evenements))
    return services
  })
  for (const [i, titre] of ['the first month shown', 'the next month'].entries()) {
    await mesurer(titre, async () => {
      const [debut, fin] = [new Date(2026, 4 - i, 1), new Date(2026, 5 - i, 1)]
      const duMois = servicesFinissantDansPeriode(services, debut, fin, FUSEAU)
      calculerTotauxVueService(duMois, FUSEAU, 21, 6)
      await calculerStatistiques(debut, fin, null, 21, 6, historique)
      preparerActivitesPourFiltreVehicule(historique, debut, fin, FUSEAU)
    })
  }
}

console.log(`${activites.length} records`)
for (const [titre, durees] of Object.entries(mesures)) {
  const mediane = durees.sort((a, b) => a - b)[2] ?? 0
  console.log(`${titre.padEnd(52)} ${Math.round(mediane)} ms`)
}

import { HEURE, MINUTE } from '../../../shared/fuseaux'
import { type Composant, estRepos, estTravail } from './blocs'
import { dureeDe, dureeTotale, enHeures } from './durees'
import { creerEvenement, type EvenementReglementaire } from './evenement'
import type { PeriodeTravail } from './periodesTravail'
import type { ServiceControle } from './profil'

const LIMITE_EQUIPAGE = 18 * HEURE
const LIMITES: Record<ServiceControle, number> = { demande: 12 * HEURE, regulier: 13 * HEURE, occasionnel: 14 * HEURE }

/** The longest duty that enough rest inside it can justify. */
const AMPLITUDE_PROLONGEE = 14 * HEURE
const TRAVAIL_MAXIMAL_PROLONGEE = 9 * HEURE

/** Duty length of passenger drivers, from the first activity to the last. */
export function detecterInfractionsAmplitude(
  periode: PeriodeTravail,
  service: ServiceControle,
  fuseau: string,
): EvenementReglementaire[] {
  const blocs = retirerReposExterieurs(periode.blocs)
  const [premier] = blocs
  const fin = blocs.at(-1)?.fin
  if (!premier || fin === undefined) return []
  const { debut } = premier
  const amplitude = fin - debut
  const equipage = blocs.some((bloc) => bloc.equipage)
  const limite = equipage ? LIMITE_EQUIPAGE : LIMITES[service]
  if (amplitude <= limite || (!equipage && service !== 'occasionnel' && estCoupee(blocs, amplitude))) return []
  const { heures, minutes } = enHeures(amplitude)
  return [
    creerEvenement({
      titre: 'Amplitude voyageurs excessive',
      debut,
      fin,
      fuseau,
      texte: `Amplitude: ${heures}h${minutes}min ; limite: ${limite / HEURE}h ; service: ${service}`,
    }),
  ]
}

function retirerReposExterieurs(blocs: Composant): Composant {
  const premier = blocs.findIndex((bloc) => !estRepos(bloc))
  const dernier = blocs.findLastIndex((bloc) => !estRepos(bloc))
  return premier === -1 ? [] : blocs.slice(premier, dernier + 1)
}

/** Whether little work and long rests in between allow the longer duty. */
function estCoupee(blocs: Composant, amplitude: number): boolean {
  if (amplitude > AMPLITUDE_PROLONGEE || dureeTotale(blocs.filter(estTravail)) > TRAVAIL_MAXIMAL_PROLONGEE) return false
  const [seul, chacunDeDeux] = amplitude <= 13 * HEURE ? [150 * MINUTE, 90 * MINUTE] : [180 * MINUTE, 120 * MINUTE]
  const repos = blocs.filter(estRepos).map(dureeDe)
  return repos.some((duree) => duree >= seul) || repos.filter((duree) => duree >= chacunDeDeux).length >= 2
}

import type { ActiviteCarte, TypeActivite, UsageVehicule } from '../../shared/activiteCarte'
import { horairesMorceau, horlogeLocale } from '../store/horaires'
import { lierSegment } from '../store/sources'
import type { ServiceSitue } from './service'

/** Time between two neighbouring bounds of the history. */
export interface Segment {
  debut: number
  fin: number
  type: TypeActivite
  /** Null where no record covers it, or several. */
  source: ActiviteCarte | null
  vehicule: UsageVehicule | null
}

/** A duty of these segments. One that ends with the history's last known instant, `observation`, may have none. */
export function creerService(segments: readonly Segment[], fuseau: string, observation = NaN): ServiceSitue {
  const debut = segments[0]?.debut ?? observation
  let finsActivites: Map<ActiviteCarte, Date> | undefined
  let activites: ActiviteCarte[] | undefined
  return {
    id: `service-${debut}`,
    debut: new Date(debut),
    fin: new Date(observation || (segments.at(-1)?.fin ?? NaN)),
    fuseau,
    // A history holds a thousand duties and a page shows a few: only their records are ever written.
    get finsActivites() {
      finsActivites ??= new Map(segments.map((segment) => [creerActivite(segment, fuseau), new Date(segment.fin)]))
      return finsActivites
    },
    get activites() {
      activites ??= [...this.finsActivites.keys()]
      return activites
    },
  }
}

const LIBELLES = ['Repos', 'Disponibilité', 'Travail', 'Conduite', 'Période non renseignée'] as const

function creerActivite(segment: Segment, fuseau: string): ActiviteCarte {
  const { debut, fin, type, source, vehicule } = segment
  const debutLocal = horlogeLocale(debut, fuseau)
  const activite = {
    Conducteur: '',
    StatutCarte: '',
    NumeroCarteConduite: '',
    DistanceJournee: 0,
    ...source,
    ...horairesMorceau(debut, fin, debutLocal, horlogeLocale(fin, fuseau)),
    DateTimeUTC: new Date(debut).toISOString(),
    DateTimeLocal: debutLocal,
    Type: type,
    Activite: LIBELLES[type],
    Vehicule: vehicule,
  }
  lierSegment(activite, source)
  return activite
}

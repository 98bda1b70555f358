import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { type Categorie, categorieActiviteReleve } from '../../../shared/categorie'
import { decalageMinutes, JOUR, MINUTE } from '../../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../../shared/periodeInconnue'
import { chercherChangement } from '../../duties/jours'
import type { Service } from '../../duties/service'
import { obtenirDateHeure } from '../../store/dateHeure'
import { instantDebut } from '../../store/debuts'

/** What an arc of the disc shows, in the order of its legend. */
export type TypeTrace = 'driving' | 'work' | 'availability' | 'rest' | 'unknown' | 'other'

/** One arc of a dial, in minutes of a local day. */
export interface TraceDisque extends Plage {
  type: TypeTrace
}

interface Plage {
  /** YYYY-MM-DD. */
  jour: string
  debut: number
  duree: number
}

export type TotauxDisque = Record<TypeTrace, number>

/** By the `Type` of a duty's records. */
const TYPES_SERVICE: readonly TypeTrace[] = ['rest', 'availability', 'work', 'driving', 'unknown']

const TYPES_CATEGORIE: Record<Categorie, TypeTrace> = {
  conduite: 'driving',
  travail: 'work',
  disponibilite: 'availability',
  repos: 'rest',
}

/** By the label, which is what the driver corrects. */
export function typeTrace(activite: ActiviteCarte): TypeTrace {
  if (estPeriodeInconnueHorsCarte(activite)) return 'unknown'
  const categorie = categorieActiviteReleve(activite)
  return categorie ? TYPES_CATEGORIE[categorie] : 'other'
}

/** The arcs of a day's records. */
export const tracesDuJour = (activites: readonly ActiviteCarte[], fuseau: string): TraceDisque[] =>
  activites.flatMap((activite) => {
    const debut = instantDebut(activite, fuseau)
    const type = typeTrace(activite)
    return plagesCiviles(debut, debut + (activite.DureeMinutes ?? 0) * MINUTE, fuseau).map((plage) => ({
      ...plage,
      type,
    }))
  })

/** The arcs of a duty, which may lie on several days. */
export const tracesDuService = ({ activites, finsActivites }: Service, fuseau: string): TraceDisque[] =>
  activites.flatMap((activite) => {
    const fin = finsActivites.get(activite)?.getTime() ?? NaN
    const type = TYPES_SERVICE[activite.Type] ?? 'other'
    return plagesCiviles(instantDebut(activite, fuseau), fin, fuseau).map((plage) => ({ ...plage, type }))
  })

/**
 * Where a stretch of time lies on the clock, cut at midnight and where the clocks change: an hour that is skipped stays
 * empty, one that comes twice is there twice.
 */
export function plagesCiviles(debut: number, fin: number, fuseau: string): Plage[] {
  const plages: Plage[] = []
  for (let curseur = debut; curseur < fin; ) {
    const decalage = decalageMinutes(curseur, fuseau)
    const horloge = curseur + decalage * MINUTE
    const minuit = Math.floor(horloge / JOUR) * JOUR
    let borne = Math.min(fin, minuit + JOUR - decalage * MINUTE)
    const aChange = (ms: number) => decalageMinutes(ms, fuseau) !== decalage
    if (aChange(borne - 1)) borne = chercherChangement(curseur, borne - 1, aChange)
    plages.push({
      jour: new Date(minuit).toISOString().slice(0, 10),
      debut: (horloge - minuit) / MINUTE,
      duree: (borne - curseur) / MINUTE,
    })
    curseur = borne
  }
  return plages
}

/** Minutes by type: up to the end that is given for a record, else by its own length. */
export function cumulerActivites(
  activites: readonly ActiviteCarte[],
  fins?: ReadonlyMap<ActiviteCarte, Date>,
): TotauxDisque {
  return cumuler(
    activites.map((activite) => {
      const fin = fins?.get(activite)
      const duree = fin ? (fin.getTime() - obtenirDateHeure(activite).getTime()) / MINUTE : activite.DureeMinutes
      return { type: typeTrace(activite), duree: duree ?? 0 }
    }),
  )
}

export function cumuler(durees: readonly Pick<TraceDisque, 'type' | 'duree'>[]): TotauxDisque {
  const totaux = { driving: 0, work: 0, availability: 0, rest: 0, unknown: 0, other: 0 }
  for (const { type, duree } of durees) if (duree > 0) totaux[type] += duree
  return totaux
}

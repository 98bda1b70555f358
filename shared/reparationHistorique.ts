import type { ActiviteCarte, ActivitesParJour } from './activiteCarte'
import { utcAffiche } from './fuseaux'
import { type MotifReparation, reconstruireChronologieRepos } from './reconstructionHistorique'
import { reparerBornes } from './reparationBornes'

/** What a repair changes in one record. */
export interface HistoryRepairDetail {
  local: string
  avant: string
  apres: string
  motif: MotifReparation
  dureeAvant: number | null
  dureeApres: number | null
  activiteAvant: string
  activiteApres: string
  typeAvant: number
  typeApres: number
  dureeChange: boolean
  activiteChange: boolean
}

/**
 * A driver's history with its provable repairs, and the list of them; `lecture` is the newest saved reading of the card.
 *
 * The pages show the result, and the main process computes it again before writing: both must get the same JSON text, so
 * the order of days, records and members is part of it. Records of other cards come out unchanged.
 */
export function reconstruireHistorique(
  parJour: ActivitesParJour,
  numeroCarte: string,
  fuseau: string,
  lecture: readonly ActiviteCarte[] = [],
): { activities: ActivitesParJour; details: HistoryRepairDetail[] } {
  const activites = Object.values(parJour).flat()
  const candidates = activites.map((activite) =>
    activite.NumeroCarteConduite ? activite : { ...activite, NumeroCarteConduite: numeroCarte },
  )
  const chronologie = reconstruireChronologieRepos(candidates, fuseau)
  const bornes = reparerBornes(chronologie.activites, numeroCarte, fuseau, lecture)
  const motifs = new Map([...chronologie.corrections, ...bornes.corrections].map(({ index, motif }) => [index, motif]))

  const details: HistoryRepairDetail[] = []
  for (const [index, motif] of motifs) {
    const source = activites[index]
    const finale = bornes.activites[index]
    if (!source || finale?.NumeroCarteConduite !== numeroCarte) continue
    const { activite, detail } = reparer(source, finale, fuseau, motif)
    activites[index] = activite
    details.push(detail)
  }

  const activities: ActivitesParJour = {}
  let debut = 0
  for (const [jour, { length }] of Object.entries(parJour)) {
    activities[jour] = activites.slice(debut, debut + length)
    debut += length
  }
  return { activities, details }
}

function reparer(source: ActiviteCarte, finale: ActiviteCarte, fuseau: string, motif: MotifReparation) {
  const { DateTimeUTC: avant, DureeMinutes, Type, Activite, StatutCarte } = source
  const apres = utcAffiche(Date.parse(finale.DateTimeUTC), fuseau)
  const dureeChange = finale.DureeMinutes !== DureeMinutes
  const activiteChange = finale.Type !== Type || finale.StatutCarte !== StatutCarte || finale.Activite !== Activite

  const activite: ActiviteCarte = { ...source, DateTimeUTC: apres }
  // What the card said first stays with the record through later repairs.
  if (avant) activite.DateTimeUTCOriginal ??= avant
  if (dureeChange) activite.DureeMinutes = finale.DureeMinutes
  if (activiteChange) {
    activite.Type = finale.Type
    activite.StatutCarte = finale.StatutCarte
    activite.Activite = finale.Activite
  }
  if (dureeChange || activiteChange) activite.ReparationOriginale ??= { DureeMinutes, Type, Activite, StatutCarte }

  const detail: HistoryRepairDetail = {
    local: source.DateTimeLocal ?? '',
    avant,
    apres,
    motif,
    dureeAvant: DureeMinutes ?? null,
    dureeApres: finale.DureeMinutes ?? null,
    activiteAvant: Activite,
    activiteApres: finale.Activite,
    typeAvant: Type,
    typeApres: finale.Type,
    dureeChange,
    activiteChange,
  }
  return { activite, detail }
}

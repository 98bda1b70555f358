import type { ActiviteCarte } from '../../shared/activiteCarte'
import { decalageEcrit, MINUTE } from '../../shared/fuseaux'

/**
 * Wall-clock date-times: a `Date` of this computer whose calendar fields are the record's local time.
 *
 * Periods, statistics, pay and exports count in them, against bounds that are this computer's midnights. They are no
 * instants: whatever measures or orders activities uses `instant`.
 */
export function obtenirDateHeure(activite: Partial<ActiviteCarte>): Date {
  return (
    lireDateTimeLocal(activite.DateTimeLocal) ??
    lireDateEtHeure(activite.Date, activite.Heure) ??
    lireHorlogeDecalee(activite.DateTimeUTC) ??
    lireDateEtHeure(activite.Date, '00:00') ??
    aujourdhuiA(activite.Heure)
  )
}

/** The end of a record, from its length, the next record or its end time; null when nothing tells it. */
export function obtenirDateHeureFin(activite: ActiviteCarte, suivante?: ActiviteCarte | null): Date | null {
  const debut = obtenirDateHeure(activite)
  if (activite.DureeMinutes && activite.DureeMinutes > 0) {
    return new Date(debut.getTime() + activite.DureeMinutes * MINUTE)
  }
  if (suivante) return obtenirDateHeure(suivante)
  if (!activite.HeureFin) return null
  const [heure = 0, minute = 0] = activite.HeureFin.split(':').map(Number)
  const fin = new Date(debut.getFullYear(), debut.getMonth(), debut.getDate(), heure, minute)
  return Number.isNaN(fin.getTime()) ? null : fin
}

export function filtrerActivitesParPeriode(
  activites: readonly ActiviteCarte[],
  debut: Date,
  fin: Date,
): ActiviteCarte[] {
  return activites.filter((activite) => {
    const date = obtenirDateHeure(activite)
    return debut <= date && date < fin
  })
}

function lireDateTimeLocal(texte: string | undefined): Date | null {
  return texte ? siValide(new Date(texte.includes('T') ? texte : texte.replace(' ', 'T'))) : null
}

function lireDateEtHeure(jour: string | undefined, heureDuJour: string | undefined): Date | null {
  if (!jour || !heureDuJour) return null
  const [annee = NaN, mois = NaN, date = NaN] = jour.split('-').map(Number)
  const [heure = NaN, minute = NaN] = heureDuJour.split(':').map(Number)
  return siValide(new Date(annee, mois - 1, date, heure, minute))
}

/** The UTC clock moved by the offset written behind it. */
function lireHorlogeDecalee(texte: string | undefined): Date | null {
  const [horloge = ''] = texte?.split(' UTC ') ?? []
  const [jour, heure] = horloge.split(' ')
  if (!jour || !heure) return null
  const utc = Date.parse(`${jour}T${heure}Z`)
  const local = new Date(utc + (decalageEcrit(texte) ?? 0) * MINUTE)
  return siValide(
    new Date(
      local.getUTCFullYear(),
      local.getUTCMonth(),
      local.getUTCDate(),
      local.getUTCHours(),
      local.getUTCMinutes(),
      local.getUTCSeconds(),
    ),
  )
}

function aujourdhuiA(heureDuJour = '00:00'): Date {
  const [heure, minute] = heureDuJour.split(':').map((texte) => Number(texte) || 0)
  const maintenant = new Date()
  return new Date(maintenant.getFullYear(), maintenant.getMonth(), maintenant.getDate(), heure ?? 0, minute ?? 0)
}

const siValide = (date: Date): Date | null => (Number.isNaN(date.getTime()) ? null : date)

import type { ActiviteCarte } from '../../shared/activiteCarte'
import { JOUR, lireHorloge, MINUTE, premierInstant } from '../../shared/fuseaux'
import { estActiviteManuelle } from './activiteManuelle'
import { debutCoherent, instantDebut } from './debuts'
import { decouvrir, type Plage } from './plages'
import { creerFragment } from './sources'

/**
 * A corrected history in which the driver's own activities replace what the card recorded under them, so that no hour
 * counts twice. Of two of his own the one that began last counts, as in the duties.
 */
export function couperSousAjouts(historique: ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  const ajoutees = historique
    .filter(estActiviteManuelle)
    .map((activite) => ({ activite, ...situerAjout(activite, fuseau) }))
    .filter(({ debut, fin }) => fin > debut)
    .sort((a, b) => a.debut - b.debut)
  if (ajoutees.length === 0) return historique
  const rangs = new Map(ajoutees.map(({ activite }, rang) => [activite, rang]))

  return historique.flatMap((activite, i) => {
    const rang = rangs.get(activite)
    const plage = rang === undefined ? situerReleve(activite, historique[i + 1], fuseau) : ajoutees[rang]!
    // What lasted no time goes as well: without the next record it would grow.
    if (!(plage.fin >= plage.debut)) return activite
    const restes = decouvrir(plage, ajoutees, rang === undefined ? 0 : rang + 1)
    const estEntiere =
      restes[0]?.debut === plage.debut &&
      restes[0].fin === plage.fin &&
      (rang === undefined || plage.fin - plage.debut === lireDuree(activite))
    return estEntiere ? activite : restes.map(({ debut, fin }) => creerFragment(activite, debut, fin, fuseau))
  })
}

/** The driver tells the times of the clock: work from 1 to 5 lasts three hours in the night in which it is put forward. */
function situerAjout(activite: ActiviteCarte, fuseau: string): Plage {
  const debut = instantDebut(activite, fuseau)
  const duree = lireDuree(activite)
  const fin = premierInstant(lireHorloge(activite.DateTimeLocal ?? '') + duree, fuseau)
  return { debut, fin: fin > debut ? fin : debut + duree }
}

/** A record without a length lasts until the next one. Before a gap nobody knows, and there is nothing to cut. */
function situerReleve(activite: ActiviteCarte, suivante: ActiviteCarte | undefined, fuseau: string): Plage {
  const debut = debutCoherent(activite, fuseau)
  const duree = lireDuree(activite)
  if (duree > 0) return { debut, fin: debut + duree }
  const fin = suivante && !estActiviteManuelle(suivante) ? debutCoherent(suivante, fuseau) : NaN
  return { debut, fin: fin - debut <= JOUR ? fin : NaN }
}

const lireDuree = ({ DureeMinutes }: ActiviteCarte) => Math.round((DureeMinutes ?? 0) * MINUTE)

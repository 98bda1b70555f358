import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { lireHorloge, MINUTE, premierInstant } from '../../shared/fuseaux'
import { estActiviteManuelle } from './activiteManuelle'
import { instantDebut } from './debuts'
import { decouvrir } from './plages'
import { creerFragment } from './sources'

/**
 * A corrected history in which the driver's own activities replace the card's rests under them: nobody rests while he
 * works. So do they with a record that he has made something else, or a free day would last more than 24 hours. Of two of
 * his own the one that began last counts, as in the duties. Recorded driving, work and availability stay whole.
 */
export function couperRepos(historique: ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  const situer = (activite: ActiviteCarte) => {
    const debut = instantDebut(activite, fuseau)
    const duree = lireDuree(activite)
    // He tells the times of the clock: work from 1 to 5 lasts three hours in the night in which it is put forward.
    const finSaisie = estActiviteManuelle(activite)
      ? premierInstant(lireHorloge(activite.DateTimeLocal ?? '') + duree, fuseau)
      : NaN
    return { debut, fin: finSaisie > debut ? finSaisie : debut + duree }
  }
  const ajoutees = historique
    .filter(estActiviteManuelle)
    .map((activite) => ({ activite, ...situer(activite) }))
    .filter(({ debut, fin }) => fin > debut)
    .sort((a, b) => a.debut - b.debut)
  if (ajoutees.length === 0) return historique
  const rangs = new Map(ajoutees.map(({ activite }, rang) => [activite, rang]))

  return historique.flatMap((activite) => {
    const cede = activite.IsOverride || categorieActiviteReleve(activite) === 'repos'
    if (!cede) return activite
    const plage = situer(activite)
    // How long the last rest before a gap lasted nobody knows: there is nothing to cut.
    if (!(plage.fin > plage.debut)) return activite
    const restes = decouvrir(plage, ajoutees, (rangs.get(activite) ?? -1) + 1)
    const estEntiere =
      restes[0]?.debut === plage.debut && restes[0].fin === plage.fin && plage.fin - plage.debut === lireDuree(activite)
    return estEntiere ? activite : restes.map(({ debut, fin }) => creerFragment(activite, debut, fin, fuseau))
  })
}

const lireDuree = ({ DureeMinutes }: ActiviteCarte) => Math.round((DureeMinutes ?? 0) * MINUTE)

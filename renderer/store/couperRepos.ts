import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { MINUTE } from '../../shared/fuseaux'
import { estActiviteManuelle } from './activiteManuelle'
import { instantDebut } from './debuts'
import { decouvrir } from './plages'
import { creerFragment } from './sources'

/**
 * A corrected history in which the driver's own activities replace the card's rests under them: nobody rests while he
 * works. So do they with a record that he has made something else, or a free day would last more than 24 hours. Recorded
 * driving, work and availability stay whole.
 */
export function couperRepos(historique: ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  const situer = (activite: ActiviteCarte) => {
    const debut = instantDebut(activite, fuseau)
    return { debut, fin: debut + Math.round((activite.DureeMinutes ?? 0) * MINUTE) }
  }
  const ajoutees = historique
    .filter(estActiviteManuelle)
    .map(situer)
    .filter(({ debut, fin }) => fin > debut)
    .sort((a, b) => a.debut - b.debut)
  if (ajoutees.length === 0) return historique

  return historique.flatMap((activite) => {
    const cede = activite.IsOverride || categorieActiviteReleve(activite) === 'repos'
    if (!cede || estActiviteManuelle(activite)) return activite
    const plage = situer(activite)
    // How long the last rest before a gap lasted nobody knows: there is nothing to cut.
    if (!(plage.fin > plage.debut)) return activite
    const restes = decouvrir(plage, ajoutees)
    const estEntiere = restes[0]?.debut === plage.debut && restes[0].fin === plage.fin
    return estEntiere ? activite : restes.map(({ debut, fin }) => creerFragment(activite, debut, fin, fuseau))
  })
}

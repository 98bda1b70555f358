import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { MINUTE } from '../../shared/fuseaux'
import { estActiviteManuelle } from './activiteManuelle'
import { instantDebut } from './debuts'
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
    const { debut, fin } = situer(activite)
    // How long the last rest before a gap lasted nobody knows: there is nothing to cut.
    if (!(fin > debut)) return activite
    const restes: ActiviteCarte[] = []
    let reste = debut
    for (const ajoutee of ajoutees) {
      if (ajoutee.debut >= fin) break
      if (ajoutee.fin <= reste) continue
      if (ajoutee.debut > reste) restes.push(creerFragment(activite, reste, ajoutee.debut, fuseau))
      reste = ajoutee.fin
    }
    if (reste === debut) return activite
    return reste < fin ? [...restes, creerFragment(activite, reste, fin, fuseau)] : restes
  })
}

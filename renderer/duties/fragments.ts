import type { ActiviteCarte } from '../../shared/activiteCarte'
import { instant, JOUR, MINUTE } from '../../shared/fuseaux'
import { estActiviteManuelle } from '../store/activiteManuelle'
import { instantDebut } from '../store/debuts'
import { parHistorique } from '../store/parHistorique'
import { decouvrir, type Plage } from '../store/plages'
import { creerFragment } from '../store/sources'
import { jourLocal, prochainJour } from './jours'

/** A stretch of time that belongs to one record. */
interface Troncon extends Plage {
  activite: ActiviteCarte
}

/**
 * The records of a period, cut at the midnights of the driver's zone, each piece linked to its stored record. The bounds
 * are instants.
 */
export function preparerActivitesPourFiltreVehicule(
  activites: readonly ActiviteCarte[],
  debutPeriode: Date,
  finPeriode: Date,
  fuseau: string,
): ActiviteCarte[] {
  const [premier, limite] = [debutPeriode.getTime(), finPeriode.getTime()]
  const fragments: ActiviteCarte[] = []
  if (!(premier < limite)) return fragments
  const troncons = repartir(activites, fuseau)
  let minuit = Number.NEGATIVE_INFINITY
  for (let i = trouverPremier(troncons, premier); (troncons[i]?.debut ?? limite) < limite; i++) {
    const troncon = troncons[i]!
    const finTroncon = Math.min(troncon.fin, limite)
    for (let debut = Math.max(troncon.debut, premier); debut < finTroncon; ) {
      if (debut >= minuit) minuit = prochainJour(debut, fuseau)
      const fin = Math.min(finTroncon, minuit)
      fragments.push(creerFragment(troncon.activite, debut, fin, fuseau))
      debut = fin
    }
  }
  return fragments
}

/** The index of the first stretch that ends after an instant. */
function trouverPremier(troncons: readonly Troncon[], instant: number): number {
  let [bas, haut] = [0, troncons.length]
  while (bas < haut) {
    const milieu = (bas + haut) >> 1
    if (troncons[milieu]!.fin > instant) haut = milieu
    else bas = milieu + 1
  }
  return bas
}

/**
 * Gives every moment of a history to one record at most, in order.
 *
 * A card record lasts until the next one begins. What the driver adds interrupts them from its start to its end; while
 * two additions run, the one that began last counts.
 */
const repartir = parHistorique((activites, fuseau: string): readonly Troncon[] => {
  const datees = activites
    .map((activite) => ({ activite, debut: instantDebut(activite, fuseau), manuelle: estActiviteManuelle(activite) }))
    .filter(({ debut }) => !Number.isNaN(debut))
    .sort((a, b) => a.debut - b.debut)
  const situer = (manuelles: boolean): Troncon[] =>
    datees
      .filter(({ manuelle }) => manuelle === manuelles)
      .map(({ activite, debut }, i, suite) => {
        const suivante = suite[i + 1]?.debut ?? Number.POSITIVE_INFINITY
        const fin = lireFin(activite, debut, suivante, fuseau)
        return { activite, debut, fin: manuelles ? fin : Math.min(fin, suivante) }
      })
      .filter(({ debut, fin }) => fin > debut)

  const ajoutees = situer(true).reduce<Troncon[]>((dessous, ajoutee) => recouvrir(dessous, [ajoutee]), [])
  return recouvrir(situer(false), ajoutees)
})

/** Stretches with others over them; those of each list are in order and do not overlap. */
function recouvrir(dessous: readonly Troncon[], dessus: readonly Troncon[]): Troncon[] {
  if (dessus.length === 0) return [...dessous]
  const visibles: Troncon[] = [...dessus]
  let premier = 0
  for (const troncon of dessous) {
    while ((dessus[premier]?.fin ?? Number.POSITIVE_INFINITY) <= troncon.debut) premier++
    for (const reste of decouvrir(troncon, dessus, premier)) visibles.push({ ...troncon, ...reste })
  }
  return visibles.sort((a, b) => a.debut - b.debut)
}

/** The end that a record tells, else the start of the next one when that comes within 24 hours; NaN without either. */
function lireFin({ DureeMinutes, HeureFin }: ActiviteCarte, debut: number, suivante: number, fuseau: string): number {
  if (typeof DureeMinutes === 'number' && DureeMinutes >= 0) return debut + DureeMinutes * MINUTE
  const jour = jourLocal(debut, fuseau)
  const fin = /^\d{2}:\d{2}$/.test(HeureFin ?? '') ? instant({ DateTimeLocal: `${jour}T${HeureFin}:00` }, fuseau) : NaN
  if (fin > debut) return fin
  return suivante - debut <= JOUR ? suivante : NaN
}

import type { CorrectionActivite } from '../corrections'
import { formeStable } from '../formeStable'
import { fusionnerPlacesGnss } from '../places'
import { mergeExtras } from './fusion'
import type { SyncCorrections, SyncExtras } from './syncExtras'

/**
 * The record of the account joined with what this computer knows.
 *
 * Corrections have no time of their own in the record: what was deleted or added here shows against the list on which
 * this computer and the account last agreed, `echangees`. Without one nothing counts as deleted, nor when the account's
 * list is older than that: a copy that came back tells nothing of what was deleted since.
 */
export function fusionnerRecu(recu: SyncExtras, local: SyncExtras, echangees?: SyncCorrections | null): SyncExtras {
  const activityCorrections = fusionnerCorrections(recu.activityCorrections, local.activityCorrections, echangees)
  return {
    ...mergeExtras(recu, local),
    // The account's order and fields stay: two computers that each put their own first would send them to and fro.
    placesGnss: fusionnerPlacesGnss([...recu.placesGnss, ...local.placesGnss], recu.placesGnss),
    ...(activityCorrections && { activityCorrections }),
  }
}

function fusionnerCorrections(
  recues: SyncCorrections | undefined,
  locales: SyncCorrections | undefined,
  echangees?: SyncCorrections | null,
): SyncCorrections | undefined {
  if (!recues || !locales) return recues ?? locales
  const communes = echangees && echangees.updatedAt <= recues.updatedAt ? echangees.entries : []
  const [idsRecus, idsLocaux, idsEchanges] = [recues.entries, locales.entries, communes].map(
    (corrections) => new Set(corrections.map(({ id }) => id)),
  )
  const restantes = recues.entries.filter(({ id }) => idsLocaux!.has(id) || !idsEchanges!.has(id))
  const ajoutees = locales.entries.filter(({ id }) => !idsRecus!.has(id) && !idsEchanges!.has(id))

  // A change is a new entry in place of the old one: two computers may each have made theirs.
  const [modifieesLa, modifieesIci] = [restantes, ajoutees].map(
    (c) => new Map(c.map((entree) => [cle(entree), entree])),
  )
  const estDepassee = (entree: CorrectionActivite, ailleurs: Map<string, CorrectionActivite>) => {
    const autre = ailleurs.get(cle(entree))
    return autre !== undefined && moment(autre) > moment(entree)
  }
  const entries = [
    ...restantes.filter((entree) => !estDepassee(entree, modifieesIci!)),
    ...ajoutees.filter((entree) => !estDepassee(entree, modifieesLa!)),
  ]
  if (formeStable(entries) === formeStable(recues.entries)) return recues
  return { entries, updatedAt: Math.max(recues.updatedAt, locales.updatedAt) + 1 }
}

/** What the correction is about. Manual activities may overlap: only the same time is the same activity. */
const cle = ({ dateJour, minutesDepuisMinuit, isManuelle, dureeMinutes }: CorrectionActivite) =>
  `${dateJour} ${minutesDepuisMinuit} ${isManuelle ? dureeMinutes : ''}`

/** The id decides between two changes of one instant. */
const moment = ({ dateModification, id }: CorrectionActivite) => `${dateModification} ${id}`

import type { ActiviteCarte } from './activiteCarte'
import {
  CARTE_INSEREE,
  CARTE_RETIREE,
  CARTE_RETIREE_SANS_PRECISION,
  MARQUE_HORS_CARTE,
  MARQUE_MANUELLE,
  NON_RENSEIGNE_OU_INCONNU,
  SAISIE_MANUELLE,
} from './renseignements'

type Renseignement = Pick<ActiviteCarte, 'StatutCarte' | 'Activite' | 'IsOverride'>

/** Whether nobody knows what the driver did: the card was out and the period was never filled in. */
export function estPeriodeInconnueHorsCarte({ StatutCarte: statut, Activite: activite, IsOverride }: Renseignement) {
  if (IsOverride || SAISIE_MANUELLE.test(statut) || MARQUE_MANUELLE.test(activite)) return false
  if (CARTE_RETIREE.test(statut) && NON_RENSEIGNE_OU_INCONNU.test(statut)) return true
  return MARQUE_HORS_CARTE.test(activite) && !CARTE_INSEREE.test(statut)
}

/** Whether the card's status leaves open what the driver did, even with the card in. */
export function statutAmbigu({ StatutCarte: statut, Activite: activite, IsOverride }: Renseignement): boolean {
  if (IsOverride || MARQUE_MANUELLE.test(activite)) return false
  return CARTE_RETIREE_SANS_PRECISION.test(statut) || NON_RENSEIGNE_OU_INCONNU.test(statut)
}

import type { ActiviteCarte } from './activiteCarte'

type Renseignement = Pick<ActiviteCarte, 'StatutCarte' | 'Activite' | 'IsOverride'>

const SAISIE_MANUELLE = /^saisie manuelle\s*:/i
const STATUT_MANUEL = /saisie manuelle|manual entry|manually entered/i
const CARTE_RETIREE = /retir|withdrawn|not inserted/i
const NON_RENSEIGNE = /non renseign|inconnu|unknown/i
const CARTE_INSEREE = /ins[ée]r[ée]e|\binserted\b/i
const HORS_CARTE = /^hors carte\s*:/i

/** Whether nobody knows what the driver did: the card was out and the period was never filled in. */
export function estPeriodeInconnueHorsCarte({ StatutCarte: statut, Activite: activite, IsOverride }: Renseignement) {
  if (IsOverride || STATUT_MANUEL.test(statut) || SAISIE_MANUELLE.test(activite)) return false
  if (CARTE_RETIREE.test(statut) && NON_RENSEIGNE.test(statut)) return true
  return HORS_CARTE.test(activite) && !CARTE_INSEREE.test(statut)
}

/** Whether the card's status leaves open what the driver did, even with the card in. */
export function statutAmbigu({ StatutCarte: statut, Activite: activite, IsOverride }: Renseignement): boolean {
  if (IsOverride || SAISIE_MANUELLE.test(activite)) return false
  return /^\s*carte retir[ée]e?\s*$/i.test(statut) || NON_RENSEIGNE.test(statut)
}

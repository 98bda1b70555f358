import { deuxChiffres } from '../../shared/deuxChiffres'
import { MINUTE } from '../../shared/fuseaux'
import type { LigneCompensation } from '../analysis/engine/dettesCompensation'
import { enHeures } from '../analysis/engine/durees'
import { comparerTextes } from '../analysis/engine/evenement'

/** A compensation was identified, but the rules behind it remain to be verified. */
export const estTrouvee = ({ etat, rattachement }: LigneCompensation) =>
  etat === 'a_verifier' && rattachement !== undefined

export const estCouverte = ({ etat }: LigneCompensation) => etat === 'compensee' || etat === 'couverte'

export const estPassee = (echeanceUtc: string, maintenant: number) => Date.parse(echeanceUtc) <= maintenant

/** Whether no deadline is left by which the rest could still be made up for. */
export const estHistorique = ({ echeancesUtc }: LigneCompensation, maintenant: number) =>
  echeancesUtc.every((echeance) => estPassee(echeance, maintenant))

/** Key of the line's state in the texts "compensations". */
export function nommerEtat(ligne: LigneCompensation, maintenant: number): string {
  const { etat } = ligne
  if (estTrouvee(ligne)) return 'found'
  if (etat === 'a_verifier' || (etat === 'en_attente' && estHistorique(ligne, maintenant))) return 'inconclusive'
  return `states.${etat}`
}

/** Key of the words behind the hours that were missing. */
export function nommerMontant(ligne: LigneCompensation, maintenant: number): string {
  if (estTrouvee(ligne)) return 'foundAmount'
  if (ligne.etat === 'depassee') return 'missingAmount'
  if (estCouverte(ligne)) return 'coveredAmount'
  if (estHistorique(ligne, maintenant)) return 'historicalAmount'
  return ligne.etat === 'a_verifier' ? 'potential' : 'toRecover'
}

const PRIORITES: readonly LigneCompensation['etat'][] = ['depassee', 'en_attente', 'a_verifier']

/** The lines that ask something of the driver, most pressing first, then those that are settled or nearly so. */
export function grouperLignes(lignes: readonly LigneCompensation[]) {
  const ouvertes = lignes.filter((ligne) => !estCouverte(ligne) && !estTrouvee(ligne))
  return {
    ouvertes: ouvertes.sort(
      (a, b) =>
        PRIORITES.indexOf(a.etat) - PRIORITES.indexOf(b.etat) ||
        (a.etat === 'a_verifier'
          ? comparerTextes(b.debutReposUtc, a.debutReposUtc)
          : comparerTextes(a.echeancesUtc[0] ?? '', b.echeancesUtc[0] ?? '')),
    ),
    trouvees: lignes.filter(estTrouvee),
    couvertes: lignes.filter(estCouverte),
  }
}

/** Minutes as 21 h 00. */
export function duree(minutes: number): string {
  const entieres = enHeures(minutes * MINUTE)
  return `${entieres.heures} h ${deuxChiffres(entieres.minutes)}`
}

import { chargerParametresGlobaux } from '../../store/parametres'

/** The driver's consent to usage statistics, as the settings file says at this moment. */
export async function estAutorise(): Promise<boolean> {
  return (await chargerParametresGlobaux()).accepteStatistiques === true
}

let revision = 0
let changementsEnCours = 0

/**
 * Names the present state of the consent, or null while it changes. Whoever starts under one state and waits compares
 * again before anything is stored or sent.
 */
export const revisionAccord = (): number | null => (changementsEnCours > 0 ? null : revision)

/** Runs a change of the consent, which ends all that began before it. */
export async function changerAccord(changement: () => Promise<void>): Promise<void> {
  revision++
  changementsEnCours++
  try {
    await changement()
  } finally {
    changementsEnCours--
  }
}

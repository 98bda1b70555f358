import type { ActiviteCarte } from '../../shared/activiteCarte'

export type Categorie = 'conduite' | 'travail' | 'disponibilite' | 'repos'

const CATEGORIES = new Map<string, Categorie>([
  ['conduite', 'conduite'],
  ['travail', 'travail'],
  ['autre travail', 'travail'],
  ['disponibilite', 'disponibilite'],
  ['repos', 'repos'],
  ['pause', 'repos'],
])

type Libelle = Pick<ActiviteCarte, 'Activite'>

/** What the driver did, as the label tells it: that is what he corrects. Undefined for an unrecorded period. */
export const categorieActiviteReleve = (activite: Libelle): Categorie | undefined =>
  CATEGORIES.get(motActivite(activite))

/** A history knows a dozen labels, and asks for them at every record. */
const mots = new Map<string, string>()

/** The label in lower case, without accents, and without the mark of what was entered by hand. */
export function motActivite({ Activite: libelle }: Libelle): string {
  let mot = mots.get(libelle)
  if (mot === undefined) {
    mot = (libelle ?? '')
      .trim()
      .toLowerCase()
      .replace(/^saisie manuelle\s*:\s*/, '')
      .normalize('NFD')
      .replace(/\p{M}/gu, '')
    mots.set(libelle, mot)
  }
  return mot
}

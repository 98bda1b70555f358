import type { ActiviteCarte, TypeActivite } from './activiteCarte'
import { MARQUE_MANUELLE } from './renseignements'

/** What the driver did, read from a record's label in ways that differ on purpose. */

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
    mot = (libelle ?? '').trim().toLowerCase().replace(MARQUE_MANUELLE, '').normalize('NFD').replace(/\p{M}/gu, '')
    mots.set(libelle, mot)
  }
  return mot
}

const MOTS_CONTENUS: readonly (readonly [RegExp, TypeActivite])[] = [
  [/conduite|driving/i, 3],
  [/travail|work/i, 2],
  [/dispo|availab/i, 1],
  [/repos|pause|rest|break/i, 0],
]

/** From any word inside the label, French or English: the cut into duties knows all that older histories hold. */
export const typeSelonMotContenu = ({ Activite: libelle }: Libelle): TypeActivite | undefined =>
  MOTS_CONTENUS.find(([motif]) => motif.test(libelle))?.[1]

/** Of the label that the driver chose for a correction: what is none of the others is availability. */
export function typeCorrige(libelle: string): TypeActivite {
  switch (libelle.toLowerCase()) {
    case 'conduite':
      return 3
    case 'travail':
      return 2
    case 'repos':
    case 'pause':
      return 0
    default:
      return 1
  }
}

/** Unlike for `categorieActiviteReleve`, a rest that was entered by hand, and bears the mark of it, is none. */
export const estReposSansMarque = ({ Activite: libelle }: Libelle): boolean => /^(repos|pause)$/i.test(libelle)

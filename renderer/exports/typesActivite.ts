import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Categorie, categorieActiviteReleve } from '../../shared/categorie'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import { MARQUE_MANUELLE } from '../../shared/renseignements'
import type { LibellesExport } from './mots/fr'

/** What reports call an activity. */

const LIBELLES: Record<Categorie, string> = {
  conduite: 'Conduite',
  travail: 'Autre Travail',
  disponibilite: 'Disponibilité',
  repos: 'Repos',
}

/**
 * The French label under which reports add up a record.
 *
 * Given a label alone, as workbooks do, what the driver entered by hand counts with its kind. Given the record, as the
 * printed report does, it keeps a label and a total of its own, and a period of which nobody knows anything is "Inconnu".
 */
export function obtenirLibelleTypeActivite(activite: string | ActiviteCarte): string {
  const libelle = typeof activite === 'string' ? activite : activite.Activite
  if (typeof activite !== 'string') {
    if (estPeriodeInconnueHorsCarte(activite)) return 'Inconnu'
    if (MARQUE_MANUELLE.test(libelle)) return libelle
  }
  const categorie = categorieActiviteReleve({ Activite: libelle })
  return categorie ? LIBELLES[categorie] : libelle
}

const MOTS: Record<string, keyof LibellesExport> = {
  conduite: 'conduite',
  travail: 'travail',
  'autre travail': 'autreTravail',
  repos: 'repos',
  pause: 'repos',
  disponibilité: 'dispo',
  disponibilite: 'dispo',
  inconnu: 'inconnu',
  nuit: 'nuit',
}

/** The report's word for a French label; a label that reports don't know stands as it is. */
export function libelleActiviteExport(libelle: string, mots: LibellesExport): string {
  const sansMarque = libelle.replace(MARQUE_MANUELLE, '')
  const cle = sansMarque.toLowerCase()
  if (!Object.hasOwn(MOTS, cle)) return libelle
  const mot = mots[MOTS[cle]!]
  return sansMarque === libelle ? mot : `${mots.manuel} : ${mot}`
}

/** What the classes and words of a kind of activity end in. */
export type SuffixeActivite = 'conduite' | 'travail' | 'dispo' | 'repos'

const SUFFIXES: Record<Categorie, SuffixeActivite> = {
  conduite: 'conduite',
  travail: 'travail',
  disponibilite: 'dispo',
  repos: 'repos',
}

export function suffixeTypeActivite(libelle: string): SuffixeActivite | undefined {
  const categorie = categorieActiviteReleve({ Activite: libelle })
  return categorie && SUFFIXES[categorie]
}

import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer } from './evenements'
import { estObjet } from './fichiers'
import { estListeDe, lireListe, write } from './fichiersConducteur'
import { estJourCivil } from './jourCivil'
import { withDriverDataLock } from './verrou'

/** A period of paid leave or training, both days included. */
export interface PeriodeConges {
  id: string
  /** "CONGES", or "FORMATION" for FIMO and FCO courses. */
  type: string
  dateDebut: string
  dateFin: string
  heuresParJour: number
  commentaire?: string
}

export const FICHIER_CONGES = 'conges.json'

/** The latest first: a driver who adds one sees it. */
export async function chargerConges(numeroCarte: NumeroCarte | null | undefined): Promise<PeriodeConges[]> {
  if (!numeroCarte) return []
  try {
    const periodes = (await lireConges(numeroCarte)).filter(aUnIdentifiant)
    return periodes.sort((a, b) => (a.dateDebut < b.dateDebut ? 1 : -1))
  } catch (erreur) {
    console.error('Erreur lors du chargement des congés:', erreur)
    return []
  }
}

export async function ajouterConges(
  numeroCarte: NumeroCarte,
  dateDebut: string,
  dateFin: string,
  heuresParJour: number,
  type: string,
): Promise<void> {
  // One invalid period would hold up the synchronisation and the expenses of this driver.
  if (!estJourCivil(dateDebut) || !estJourCivil(dateFin)) throw new Error('Indiquez deux dates du calendrier.')
  if (dateDebut > dateFin) throw new Error('La date de fin précède la date de début.')
  if (!(heuresParJour >= 0 && heuresParJour <= 24)) throw new Error('Indiquez de 0 à 24 heures par jour.')
  const periode: PeriodeConges = {
    id: crypto.randomUUID(),
    type: type || 'CONGES',
    dateDebut,
    dateFin,
    heuresParJour,
  }
  await modifierConges(numeroCarte, (periodes) => [...periodes, periode])
}

export const supprimerConges = (numeroCarte: NumeroCarte, id: string): Promise<void> =>
  modifierConges(numeroCarte, (periodes) => periodes.filter((periode) => !aUnIdentifiant(periode) || periode.id !== id))

async function modifierConges(numeroCarte: NumeroCarte, changer: (periodes: unknown[]) => unknown[]): Promise<void> {
  await withDriverDataLock(numeroCarte, async () => {
    await write(numeroCarte, FICHIER_CONGES, changer(await lireConges(numeroCarte)))
  })
  annoncer('velmora:extras-changed', { numeroCarte })
}

/** Raises when the file cannot be read: a change must not start from nothing. */
const lireConges = (numeroCarte: NumeroCarte) =>
  lireListe(numeroCarte, FICHIER_CONGES, 'Fichier de congés invalide', sontConges)

export const sontConges = estListeDe((periode) => aUnIdentifiant(periode) && 'dateDebut' in periode)

export const aUnIdentifiant = (periode: unknown): periode is PeriodeConges =>
  estObjet(periode) && typeof periode.id === 'string' && periode.id !== ''

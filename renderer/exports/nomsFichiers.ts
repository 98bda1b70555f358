import type { Periode } from '../period/periode'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'

/** The names that the save box offers. */

/**
 * A period as part of a file name. Years and periods of the driver's own have both their bounds, the first alone, or no
 * part at all.
 */
export function nommerPeriode(
  { modeVue, dateDebut, dateFin }: Pick<Periode, 'modeVue' | 'dateDebut' | 'dateFin'>,
  langue: string,
  longue: 'bornes' | 'debut' | 'rien',
): string {
  // In the language's own order: an English name puts the month first, and earlier exports are found by their names.
  const ecrire = (date: Date) =>
    date.toLocaleDateString(langue, { day: '2-digit', month: '2-digit', year: 'numeric' }).replaceAll('/', '-')
  const debut = ecrire(dateDebut)
  switch (modeVue) {
    case 'Jour':
      return `_${debut}`
    case 'Semaine':
      return `_Semaine_${debut}`
    case 'Mois':
      return `_${dateDebut.toLocaleDateString(langue, { month: 'long', year: 'numeric' }).replace(/\s/g, '_')}`
    default:
      if (longue === 'rien') return ''
      return longue === 'debut' ? `_${debut}` : `_Perso_${debut}_au_${ecrire(new Date(dateFin.getTime() - 1))}`
  }
}

/** A vehicle as part of a file name, without what file systems refuse. */
export const nommerVehicule = (filtre: string, libelle: string) =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: no file name holds them
  filtre === FILTRE_SANS_VEHICULE ? 'Sans_vehicule' : libelle.replace(/[<>:"/\\|?*\u0000-\u001f]/g, '_')

import { horodatageFichier } from '../../shared/horodatageFichier'

/** The 14 digits of a name's stamp, or "0" when it has none. */
const cle = (nom: string) => /(\d{8})_(\d{6})/.exec(nom)?.slice(1).join('') ?? '0'

/** When a file was written, by the stamp of its name, read as local time; 0 without one. */
export function lireHorodatage(nom: string): number {
  const [, jour = '', heure = ''] = /_(\d{8})_(\d{6})/.exec(nom) ?? []
  const texte = `${jour}T${heure}`.replace(/^(....)(..)(..T..)(..)(..)$/, '$1-$2-$3:$4:$5')
  return Date.parse(texte) || 0
}

/** Newest stamp first, names without one last. */
export function trierParHorodatageDecroissant(noms: readonly string[]): string[] {
  return noms
    .map((nom) => ({ nom, cle: cle(nom) }))
    .sort((a, b) => (a.cle < b.cle ? 1 : a.cle > b.cle ? -1 : 0))
    .map(({ nom }) => nom)
}

/**
 * The stamp of a family's next file: now, or one second after the newest stamp when that lies ahead.
 *
 * Clocks go back in autumn, were wrong once, or stamped a repaired history in UTC: a new reading must still sort last.
 */
export function prochainHorodatage(noms: readonly string[], maintenant = new Date()): string {
  const actuel = horodatageFichier(maintenant)
  const plusRecent = /(\d{4})(\d{2})(\d{2})_(\d{2})(\d{2})(\d{2})/.exec(trierParHorodatageDecroissant(noms)[0] ?? '')
  if (!plusRecent || plusRecent[0] < actuel) return actuel
  const [annee = 0, mois = 0, jour = 0, heure = 0, minute = 0, seconde = 0] = plusRecent.slice(1).map(Number)
  const suivant = new Date(Date.UTC(annee, mois - 1, jour, heure, minute, seconde + 1))
  return suivant.toISOString().slice(0, 19).replace(/[-:]/g, '').replace('T', '_')
}

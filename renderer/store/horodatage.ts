/** The stamp YYYYMMDD_HHMMSS of a file name, in this computer's time. */
export function horodatageFichier(date = new Date()): string {
  const deux = (nombre: number) => String(nombre).padStart(2, '0')
  const jour = `${String(date.getFullYear()).padStart(4, '0')}${deux(date.getMonth() + 1)}${deux(date.getDate())}`
  return `${jour}_${deux(date.getHours())}${deux(date.getMinutes())}${deux(date.getSeconds())}`
}

/** The 14 digits of a name's stamp, or "0" when it has none. */
const cle = (nom: string) => /(\d{8})_(\d{6})/.exec(nom)?.slice(1).join('') ?? '0'

/** Newest stamp first, names without one last. */
export function trierParHorodatageDecroissant(noms: readonly string[]): string[] {
  return noms
    .map((nom) => ({ nom, cle: cle(nom) }))
    .sort((a, b) => (a.cle < b.cle ? 1 : a.cle > b.cle ? -1 : 0))
    .map(({ nom }) => nom)
}

/** Where the platform cannot list its zones. */
const FUSEAUX_DE_SECOURS = [
  'Europe/Paris',
  'Europe/Brussels',
  'Europe/Luxembourg',
  'Europe/Amsterdam',
  'Europe/Berlin',
  'Europe/Madrid',
  'Europe/Rome',
  'Europe/Zurich',
  'Europe/Lisbon',
  'Europe/London',
  'Europe/Dublin',
  'Europe/Warsaw',
  'Europe/Prague',
  'Europe/Vienna',
  'Europe/Bucharest',
  'Europe/Sofia',
  'Europe/Athens',
  'UTC',
]

/** The zones to choose from, the computer's own among them. */
export function fuseauxDisponibles(fuseauSysteme: string): string[] {
  const fuseaux = Intl.supportedValuesOf?.('timeZone') ?? FUSEAUX_DE_SECOURS
  return fuseaux.includes(fuseauSysteme) ? fuseaux : [fuseauSysteme, ...fuseaux]
}

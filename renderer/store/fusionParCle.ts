/** The union of two objects, its keys in ascending order; `fusionner` gets the value of each side that has one. */
export function fusionParCle<T>(
  a: Readonly<Record<string, T>>,
  b: Readonly<Record<string, T>>,
  fusionner: (a: T | undefined, b: T | undefined) => T,
): Record<string, T> {
  const cles = [...new Set([...Object.keys(a), ...Object.keys(b)])].sort()
  return Object.fromEntries(cles.map((cle) => [cle, fusionner(valeurPropre(a, cle), valeurPropre(b, cle))]))
}

/** Identifiers come from outside: "constructor" is one like any other, and every plain object seems to have it. */
export const valeurPropre = <T>(objet: Readonly<Record<string, T>>, cle: string): T | undefined =>
  Object.hasOwn(objet, cle) ? objet[cle] : undefined

/**
 * The compact JSON text of a value with the members of every object in the order of their names: two values are equal
 * when their texts are, whatever file or computer they come from.
 */
export function formeStable(valeur: unknown): string {
  if (Array.isArray(valeur)) return `[${valeur.map(formeStable).join(',')}]`
  if (typeof valeur !== 'object' || valeur === null) return JSON.stringify(valeur) ?? 'null'
  const membres = Object.entries(valeur)
    .filter(([, contenu]) => contenu !== undefined)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([nom, contenu]) => `${JSON.stringify(nom)}:${formeStable(contenu)}`)
  return `{${membres.join(',')}}`
}

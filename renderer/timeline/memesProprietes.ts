/**
 * Whether two sets of properties say the same: lists and sets by what they hold, dates by their moment, all else by
 * identity. Rows are compared with it, since drawing one anew costs far more than looking through its records.
 */
export function memesProprietes<Proprietes extends object>(a: Proprietes, b: Proprietes): boolean {
  return (Object.keys(b) as (keyof Proprietes)[]).every((cle) => estPareil(a[cle], b[cle]))
}

function estPareil(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime()
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((valeur, i) => estPareil(valeur, b[i]))
  if (a instanceof Set && b instanceof Set) return a.size === b.size && [...a].every((valeur) => b.has(valeur))
  return false
}

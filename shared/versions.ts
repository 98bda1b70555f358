/** -1, 0 or 1: dot-separated numbers from the left; a piece that is missing or no number counts as 0. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const [first, second] = [a, b].map((version) => version.split('.').map((piece) => Number(piece) || 0))
  for (let i = 0; i < Math.max(first!.length, second!.length); i++) {
    const difference = (first![i] ?? 0) - (second![i] ?? 0)
    if (difference !== 0) return difference < 0 ? -1 : 1
  }
  return 0
}

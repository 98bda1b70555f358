const caches = new Set<() => void>()

/** Whoever keeps results computed from a driver's history registers here how to forget them. */
export function enregistrerCache(vider: () => void): void {
  caches.add(vider)
}

export function viderCaches(): void {
  for (const vider of caches) vider()
}

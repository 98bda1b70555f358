const PROTOCOLS = ['http:', 'https:', 'mailto:']

/** Addresses come from pages and from the network: one that names a local program must not reach the system. */
export function checkAddress(address: string): string {
  const parsed = URL.canParse(address) ? new URL(address) : null
  if (!parsed || !PROTOCOLS.includes(parsed.protocol)) {
    throw new Error(`Cette adresse ne peut pas être ouverte : ${address}`)
  }
  return parsed.href
}

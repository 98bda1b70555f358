/** The digest of a text's UTF-8 bytes, in lower-case hexadecimal. */
export async function sha256(texte: string): Promise<string> {
  const octets = new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(texte)))
  return Array.from(octets, (octet) => octet.toString(16).padStart(2, '0')).join('')
}

/** The digest of bytes, or of a text's UTF-8 bytes, in lower-case hexadecimal. */
export async function sha256(contenu: string | Uint8Array<ArrayBuffer>): Promise<string> {
  const octets = typeof contenu === 'string' ? new TextEncoder().encode(contenu) : contenu
  const empreinte = new Uint8Array(await crypto.subtle.digest('SHA-256', octets))
  return Array.from(empreinte, (octet) => octet.toString(16).padStart(2, '0')).join('')
}

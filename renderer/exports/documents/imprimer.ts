/** Prints a finished document: the PDF file's bytes. */
export async function imprimer(document: string, { paysage = false } = {}): Promise<Uint8Array> {
  if (!globalThis.hostBridge) throw new Error("hostBridge non disponible. L'application doit être redémarrée.")
  if (!hostBridge.generatePdfFromHtml) {
    console.error('hostBridge:', Object.keys(hostBridge))
    throw new Error(
      "Fonction generatePdfFromHtml non disponible. Assurez-vous que l'application est à jour et redémarrée.",
    )
  }
  return paysage
    ? hostBridge.generatePdfFromHtml(document, { landscape: true })
    : hostBridge.generatePdfFromHtml(document)
}

/** Asked before a document is built for nothing. */
export function verifierImpression(): void {
  if (!globalThis.hostBridge?.generatePdfFromHtml) throw new Error('Fonction generatePdfFromHtml non disponible.')
}

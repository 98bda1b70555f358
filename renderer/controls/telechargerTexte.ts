/** Hands a text to the driver as a download: where it lands, Chromium and he decide. */
export function telechargerTexte(nom: string, texte: string, type = 'text/plain'): void {
  const adresse = URL.createObjectURL(new Blob([texte], { type }))
  const lien = Object.assign(document.createElement('a'), { href: adresse, download: nom })
  lien.click()
  // The download begins after this function has ended.
  setTimeout(() => URL.revokeObjectURL(adresse), 60_000)
}

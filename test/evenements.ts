import { onTestFinished, vi } from 'vitest'

/** Gives a test in Node.js the window on which the stores tell the pages what changed; answers what they tell. */
export function noterEvenements(): { nom: string; detail: unknown }[] {
  const annonces: { nom: string; detail: unknown }[] = []
  const fenetre = new EventTarget()
  const distribuer = fenetre.dispatchEvent.bind(fenetre)
  fenetre.dispatchEvent = (evenement) => {
    annonces.push({ nom: evenement.type, detail: (evenement as CustomEvent).detail })
    return distribuer(evenement)
  }
  // Where texts loaded after this look for a language.
  Object.assign(fenetre, { location: new URL('https://velmora/') })
  vi.stubGlobal('window', fenetre)
  onTestFinished(() => {
    vi.unstubAllGlobals()
  })
  return annonces
}

/** Windows waits as long for the second half of a double click. */
const ATTENTE_MS = 500
/** A hand moves as far meanwhile, in pixels. Chromium counts anew after two. */
const ECART = 10

/**
 * Many drivers click everything twice. The second half counts only where it does the same once more, as on an arrow:
 * elsewhere it would undo or repeat what the first has done, or meet what has opened or moved there.
 */
export function ecarterSecondsClics(): void {
  let premier = { instant: Number.NEGATIVE_INFINITY, x: 0, y: 0, bouton: document.body as Element, etat: '' }
  let estDeTrop = false
  addEventListener(
    'pointerdown',
    (appui) => {
      // On the screen: the window itself moves when it is maximised.
      const { timeStamp: instant, screenX: x, screenY: y } = appui
      const cible = appui.target as Element
      const suit = instant - premier.instant < ATTENTE_MS && Math.hypot(x - premier.x, y - premier.y) < ECART
      estDeTrop = appui.button === 0 && suit && !peutServirEncore(premier, cible)
      if (appui.button !== 0 || estDeTrop) return
      const bouton = cible.closest('a,button,label,summary') ?? cible
      premier = { instant, x, y, bouton, etat: lireEtat(bouton) }
    },
    true,
  )
  for (const sorte of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    addEventListener(
      sorte,
      (clic) => {
        // Keys click without a press, and count none.
        if (!estDeTrop || clic.detail === 0) return
        clic.stopPropagation()
        // The focus stays in what has opened, too.
        clic.preventDefault()
      },
      true,
    )
  }
}

/** Whoever first met the space around a button, or one that took no mouse yet, has done nothing so far. */
function peutServirEncore({ bouton, etat }: { bouton: Element; etat: string }, cible: Element): boolean {
  // A number is selected by the first click, to be typed over: the second one would take that back.
  const { value } = cible as HTMLInputElement
  const estChoisi = value && String(getSelection()) === value
  return bouton.contains(cible) && !estChoisi && !bouton.matches('[type=submit]') && lireEtat(bouton) === etat
}

/** What a button offers. */
function lireEtat(bouton: Element): string {
  const { ariaLabel, ariaExpanded, ariaPressed, textContent } = bouton
  const { checked } = ((bouton as HTMLLabelElement).control ?? bouton) as HTMLInputElement
  return [ariaLabel, ariaExpanded, ariaPressed, textContent, checked, bouton.closest('details')?.open].join()
}

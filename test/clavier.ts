import type { Page } from 'playwright-core'

/** Works a page without the mouse. */
export function prendreClavier(page: Page) {
  /** The name of the element that has the focus. */
  const actif = () =>
    page.evaluate(() => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent)
  const touches = async (...suite: string[]) => {
    for (const touche of suite) await page.keyboard.press(touche)
  }
  /** Presses Tab until an element with this name has the focus; a page that is still being drawn gets its time. */
  async function allerA(nom: string | RegExp): Promise<void> {
    for (const fin = Date.now() + 60_000; Date.now() < fin; ) {
      await touches('Tab')
      if ((await actif())?.match(nom)) return
    }
    throw new Error(`The Tab key does not reach ${nom}`)
  }
  return { actif, touches, allerA }
}

import type { Theme } from '../store/parametres'

const CLASSES: Record<Theme, string> = { Dark: 'dark', Light: 'light', Amber: 'amber' }

/** Draws the whole document in a theme. */
export function appliquerThemeAuDocument(theme: Theme): void {
  const { classList } = document.documentElement
  classList.remove(...Object.values(CLASSES))
  classList.add(CLASSES[theme])
}

/** The theme of a settings file; whatever is not one is the dark one. */
export function themeEnregistre(theme: unknown): Theme {
  return theme === 'Light' || theme === 'Amber' ? theme : 'Dark'
}

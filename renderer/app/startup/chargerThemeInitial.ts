import { appliquerThemeAuDocument, themeEnregistre } from '../../settings/theme'
import { chargerParametresGlobaux } from '../../store/parametres'

/** The document starts dark; the theme of the installation follows before any driver is known. */
export async function chargerThemeInitial(): Promise<void> {
  try {
    const { theme } = await chargerParametresGlobaux()
    appliquerThemeAuDocument(themeEnregistre(theme))
  } catch (erreur) {
    console.error('Erreur lors du chargement du thème initial:', erreur)
  }
}

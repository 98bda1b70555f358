import { fuseauParDefaut } from '../../shared/fuseaux'
import {
  COULEURS_ACTIVITE_DEFAUT,
  type CouleursActivites,
  HEURE_DEBUT_NUIT_DEFAUT,
  HEURE_FIN_NUIT_DEFAUT,
  type ParametresEnregistres,
  type Theme,
} from '../store/parametres'
import { type Langue, langueSupportee } from '../texts'
import { themeEnregistre } from './theme'

/** The settings that apply now, each with a value. */
export interface Reglages
  extends Required<
    Pick<
      ParametresEnregistres,
      | 'accepteStatistiques'
      | 'exemptRSE'
      | 'iconeVehicule'
      | 'heureDebutNuit'
      | 'heureFinNuit'
      | 'interpretationPause6h'
      | 'fuseauHoraire'
      | 'regimeTransport'
      | 'categorieMarchandises'
      | 'serviceVoyageurs'
    >
  > {
  theme: Theme
  langue: Langue
  couleurs: CouleursActivites
}

/** Without those that are no text: one would keep the settings page from opening. */
const retenirCouleurs = (couleurs: object | null | undefined): Partial<CouleursActivites> =>
  Object.fromEntries(Object.entries(couleurs ?? {}).filter(([, couleur]) => typeof couleur === 'string'))

/**
 * What the current driver's file says, or the global one without a driver.
 *
 * Consent and vehicle icon belong to the installation: they always come from the global file.
 */
export function lireReglages(
  courants: ParametresEnregistres,
  globaux: ParametresEnregistres,
  langueParDefaut: string,
): Reglages {
  return {
    theme: themeEnregistre(courants.theme),
    langue: langueSupportee(courants.langue || globaux.langue || langueParDefaut),
    couleurs: { ...COULEURS_ACTIVITE_DEFAUT, ...retenirCouleurs(courants.couleurs) },
    accepteStatistiques: globaux.accepteStatistiques === true,
    iconeVehicule: globaux.iconeVehicule || 'truck',
    exemptRSE: Boolean(courants.exemptRSE),
    heureDebutNuit: courants.heureDebutNuit ?? HEURE_DEBUT_NUIT_DEFAUT,
    heureFinNuit: courants.heureFinNuit ?? HEURE_FIN_NUIT_DEFAUT,
    interpretationPause6h: courants.interpretationPause6h ?? 'amplitude9h',
    fuseauHoraire: courants.fuseauHoraire || fuseauParDefaut(),
    regimeTransport: courants.regimeTransport ?? 'marchandises',
    categorieMarchandises: courants.categorieMarchandises ?? 'non_defini',
    serviceVoyageurs: courants.serviceVoyageurs ?? 'non_defini',
  }
}

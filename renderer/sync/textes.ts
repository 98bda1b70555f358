import { useTranslation } from 'react-i18next'
import i18n from '../texts'

const SECTION = 'pages.synchronisation'

/** A text of the synchronisation outside the pages, in the language of the moment. */
export const texte = (cle: string, valeurs?: Record<string, string | number>): string =>
  i18n.t(`${SECTION}.${cle}`, valeurs)

/** The same texts for a component. */
export const useTextes = () => useTranslation(undefined, { keyPrefix: SECTION }).t

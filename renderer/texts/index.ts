import { createInstance } from 'i18next'
import LanguageDetector from 'i18next-browser-languagedetector'
import { initReactI18next } from 'react-i18next'
import { catalogues, type Textes } from './catalogues'
import { langueInterface, langueSupportee, langues, localeAffichage } from './langues'

export { catalogues } from './catalogues'
export * from './langues'

/**
 * The interface texts, in the language of the moment.
 *
 * Ready as soon as this module is loaded, so the first page drawn already speaks the driver's language. Components read
 * texts with `useTranslation`, other code with `i18n.t`.
 */
const i18n = createInstance()
export default i18n

i18n.on('languageChanged', (langue) => {
  const code = langueSupportee(langue)
  if (typeof document !== 'undefined') document.documentElement.lang = langueInterface(code)
  globalThis.hostBridge?.setInterfaceLanguage?.(code)
})

void i18n
  .use(LanguageDetector)
  .use(initReactI18next)
  .init({
    initAsync: false,
    resources: Object.fromEntries(
      langues.map((code) => [langueInterface(code), { translation: avecGrandsNombres(catalogues[code]) }]),
    ),
    supportedLngs: langues.map(langueInterface),
    fallbackLng: 'fr',
    nsSeparator: false,
    interpolation: { escapeValue: false },
    react: { useSuspense: false },
    detection: {
      order: ['querystring', 'cookie', 'localStorage', 'sessionStorage', 'navigator', 'htmlTag', 'path', 'subdomain'],
      caches: ['localStorage'],
      convertDetectedLanguage: langueDetectee,
    },
  })

i18n.services.formatter?.add('day_month_year', (valeur: unknown, langue) =>
  valeur instanceof Date
    ? valeur.toLocaleDateString(localeAffichage(langue), { day: 'numeric', month: 'long', year: 'numeric' })
    : (valeur as string),
)

/** An exact match further down the list (the page's own "fr") would win over "en-US", so regions go first. */
function langueDetectee(code: string): string {
  const langue = langueSupportee(code)
  return new RegExp(`^${langue}([-_]|$)`, 'i').test(code) ? langueInterface(langue) : code
}

/** Whole millions have a plural form of their own in French, Portuguese and Spanish: where it is missing, the usual one. */
function avecGrandsNombres(textes: Textes): Textes {
  const complets: Record<string, Textes[string]> = {}
  for (const [cle, texte] of Object.entries(textes)) {
    complets[cle] = typeof texte === 'string' || Array.isArray(texte) ? texte : avecGrandsNombres(texte as Textes)
    const grand = cle.replace(/_other$/, '_many')
    if (!(grand in textes)) complets[grand] = texte
  }
  return complets
}

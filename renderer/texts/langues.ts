import { ADRESSES } from '../../shared/adresses'
import { type Langue, langueSupportee } from '../../shared/langues'

export { type Langue, langueSupportee, langues } from '../../shared/langues'

/** Each language as its speakers write it. */
export const nomsLangues: Record<Langue, string> = {
  fr: 'Français',
  en: 'English',
  de: 'Deutsch',
  pl: 'Polski',
  pt: 'Português (Portugal)',
  es: 'Español',
}

/** How dates, numbers and amounts are written. */
export const locales: Record<Langue, string> = {
  fr: 'fr-FR',
  en: 'en-GB',
  de: 'de-DE',
  pl: 'pl-PL',
  pt: 'pt-PT',
  es: 'es-ES',
}

export function localeAffichage(code: unknown): string {
  return locales[langueSupportee(code)]
}

/** The code under which a catalogue is registered: Portuguese is that of Portugal. */
export function langueInterface(code: string): string {
  return /^pt([-_]|$)/i.test(code) ? 'pt-PT' : code
}

/** The release notes in a language, else in French, else those given. */
export function notesDansLaLangue<T>(
  code: unknown,
  traductions?: Partial<Record<string, T[]>> | null,
  notesParDefaut: T[] = [],
): T[] {
  const candidates = [traductions?.[langueSupportee(code)], traductions?.fr]
  return candidates.find((notes) => Array.isArray(notes) && notes.length > 0) ?? notesParDefaut
}

/** A page of the public web site, whose Portuguese pages lie at its root. */
export function urlSiteVelmora(code: unknown, chemin: string): string {
  const langue = langueSupportee(code)
  return `${ADRESSES.site}${langue === 'pt' ? '' : `/${langue}`}${chemin}`
}

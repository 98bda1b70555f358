/** The six languages of the program, under the codes that settings store and both halves exchange. */
export const langues = ['fr', 'en', 'de', 'pl', 'pt', 'es'] as const
export type Langue = (typeof langues)[number]

/** The supported language of any code, whatever its region and case; French for everything else. */
export function langueSupportee(code: unknown): Langue {
  const langue = typeof code === 'string' ? code.toLowerCase().split(/[-_]/, 1)[0] : undefined
  return langues.find((connue) => connue === langue) ?? 'fr'
}

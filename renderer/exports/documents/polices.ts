import anta from '@fontsource/anta/files/anta-latin-400-normal.woff2?inline'
import antaExt from '@fontsource/anta/files/anta-latin-ext-400-normal.woff2?inline'
import interExt from '@fontsource-variable/inter/files/inter-latin-ext-wght-normal.woff2?inline'
import inter from '@fontsource-variable/inter/files/inter-latin-wght-normal.woff2?inline'

const police = (famille: string, fichier: string, graisses: string) =>
  `@font-face { font-family: ${famille}; font-weight: ${graisses}; src: url(${fichier}) format('woff2'); }`

/** The pages' own faces inside the document, which may load nothing. Each has a second file for letters such as Polish ones. */
export const POLICES = [
  police('Inter', inter, '100 900'),
  police('InterExt', interExt, '100 900'),
  police('Anta', anta, '400'),
  police('AntaExt', antaExt, '400'),
].join('\n')

export const TEXTE = 'Inter, InterExt, system-ui, sans-serif'
export const TITRE = `Anta, AntaExt, ${TEXTE}`

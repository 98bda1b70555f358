import { CATEGORIES, type Categorie } from './categories'

export interface Question {
  q: string
  a: string
}

export interface Rubrique extends Categorie {
  label: string
  questions: readonly Question[]
}

/** The catalogue's questions in a language; a value that is no list counts as none. */
export const lireRubriques = (lire: (cle: string) => unknown): Rubrique[] =>
  CATEGORIES.map((categorie) => {
    const questions = lire(`pages.help.categories.${categorie.cle}.questions`)
    return {
      ...categorie,
      label: String(lire(`pages.help.categories.${categorie.cle}.label`)),
      questions: Array.isArray(questions) ? questions : [],
    }
  })

/** What is left of the subjects for a search; `choisie` is the key of one subject, or null for all. */
export function filtrerRubriques(
  rubriques: readonly Rubrique[],
  choisie: string | null,
  recherche: string,
): readonly Rubrique[] {
  const terme = simplifier(recherche.trim())
  const voulues = choisie ? rubriques.filter(({ cle }) => cle === choisie) : rubriques
  if (!terme) return voulues
  return voulues
    .map((rubrique) => ({
      ...rubrique,
      questions: rubrique.questions.filter(({ q, a }) => simplifier(`${q}\n${a}`).includes(terme)),
    }))
    .filter(({ questions }) => questions.length > 0)
}

/** Few type accents and curved apostrophes into a search: "n'est pas detecte" finds "n’est pas détecté". */
const simplifier = (texte: string) =>
  // In capitals, "ß" is "SS".
  texte.toUpperCase().replaceAll('’', "'").replaceAll('Ł', 'L').normalize('NFD').replace(/\p{M}/gu, '')

export const compterQuestions = (rubriques: readonly Rubrique[]) =>
  rubriques.reduce((total, { questions }) => total + questions.length, 0)

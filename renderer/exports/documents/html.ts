const ENTITES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

export const echapperHtml = (texte: string): string => texte.replace(/[&<>"']/g, (signe) => ENTITES[signe]!)

/** A finished piece of a document. */
export class Html {
  constructor(readonly texte: string) {}
}

type Contenu = Html | string | number | false | null | undefined | readonly Contenu[]

/** Writes a piece of a document: whatever is put into it stands there letter for letter, unless it is `Html` itself. */
export function html(morceaux: TemplateStringsArray, ...contenus: readonly Contenu[]): Html {
  let texte = morceaux[0]!
  for (let i = 0; i < contenus.length; i++) texte += ecrire(contenus[i]) + morceaux[i + 1]!
  return new Html(texte)
}

function ecrire(contenu: Contenu): string {
  if (contenu instanceof Html) return contenu.texte
  if (typeof contenu === 'string') return echapperHtml(contenu)
  if (typeof contenu === 'number') return String(contenu)
  if (!contenu) return ''
  return (contenu as readonly Contenu[]).map(ecrire).join('')
}

/** Writes a long list part by part: in between, the page answers the driver. */
export async function ecrireListe<T>(
  elements: readonly T[],
  taille: number,
  ecrire: (element: T) => Contenu,
): Promise<Html> {
  let texte = ''
  for (let i = 0; i < elements.length; i += taille) {
    if (i > 0) await new Promise((suite) => setTimeout(suite))
    texte += html`${elements.slice(i, i + taille).map(ecrire)}`.texte
  }
  return new Html(texte)
}

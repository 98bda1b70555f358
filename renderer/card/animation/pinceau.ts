/** Small helpers to draw on a canvas, in the units of the scene. */

export type Contexte = CanvasRenderingContext2D
export type Couleur = readonly [rouge: number, vert: number, bleu: number]

export function rgba([rouge, vert, bleu]: Couleur, opacite: number): string {
  return `rgba(${rouge},${vert},${bleu},${Math.min(1, Math.max(0, opacite))})`
}

/** Fast at first, then coming to rest. */
export const adoucir = (x: number) => 1 - (1 - x) ** 3

/** Begins a new path that is one rounded rectangle. */
export function arrondi(ctx: Contexte, x: number, y: number, largeur: number, hauteur: number, rayon: number): void {
  ctx.beginPath()
  ctx.roundRect(x, y, largeur, hauteur, rayon)
}

export function boite(
  ctx: Contexte,
  x: number,
  y: number,
  largeur: number,
  hauteur: number,
  rayon: number,
  couleur: string | CanvasGradient,
): void {
  arrondi(ctx, x, y, largeur, hauteur, rayon)
  ctx.fillStyle = couleur
  ctx.fill()
}

export function ligne(ctx: Contexte, couleur: string, epaisseur: number, ...points: [x: number, y: number][]): void {
  ctx.beginPath()
  for (const [x, y] of points) ctx.lineTo(x, y)
  ctx.strokeStyle = couleur
  ctx.lineWidth = epaisseur
  ctx.stroke()
}

export function degrade(fond: CanvasGradient, etapes: readonly (readonly [position: number, couleur: string])[]) {
  for (const [position, couleur] of etapes) fond.addColorStop(position, couleur)
  return fond
}

interface StyleTexte {
  taille: number
  couleur: string
  graisse?: number
  espacement?: number
  centre?: boolean
  /** The text shrinks to fit. */
  largeurMax?: number
}

/** Letter-spaced text with its top at y. */
export function texte(ctx: Contexte, contenu: string, x: number, y: number, style: StyleTexte): void {
  const { couleur, graisse = 600, centre = false, largeurMax = Number.POSITIVE_INFINITY } = style
  let { taille, espacement = 0 } = style
  const mesurer = () => {
    ctx.font = `${graisse} ${taille}px "Segoe UI", Roboto, sans-serif`
    const largeurs = [...contenu].map((lettre) => ctx.measureText(lettre).width + espacement)
    return { largeurs, total: largeurs.reduce((somme, largeur) => somme + largeur, -espacement) }
  }
  let mesure = mesurer()
  if (mesure.total > largeurMax) {
    const reduction = largeurMax / mesure.total
    taille *= reduction
    espacement *= reduction
    mesure = mesurer()
  }
  ctx.textBaseline = 'top'
  ctx.fillStyle = couleur
  let position = centre ? x - mesure.total / 2 : x
  for (const [i, lettre] of [...contenu].entries()) {
    ctx.fillText(lettre, position, y)
    position += mesure.largeurs[i] ?? 0
  }
}

import { DH, DW, DX, DY } from './geometrie'
import { boite, type Contexte, type Couleur, rgba, texte } from './pinceau'

interface Document {
  extension: string
  accent: Couleur
  /** Where the loop stands while data flow in; null when they do not. */
  phase: number | null
  complet: boolean
}

const BARRES = [58, 42, 50]

export function dessinerDocument(ctx: Contexte, { extension, accent, phase, complet }: Document): void {
  ctx.save()
  if (phase !== null) {
    ctx.translate(0, 2.5 * Math.sin(2 * Math.PI * phase))
    boite(ctx, DX + 13, DY - 11, DW, DH, 11, rgba(accent, 0.13))
    boite(ctx, DX + 7, DY - 6, DW, DH, 11, '#2B3444')
  }
  dessinerFeuille(ctx)
  texte(ctx, `.${extension}`, DX + 15, DY + 50, { taille: 19, graisse: 700, couleur: '#22465E' })
  for (const [i, largeur] of BARRES.entries()) {
    const y = DY + 90 + 11 * i
    boite(ctx, DX + 15, y, largeur, 3.4, 1.7, '#B7CCD8')
    const part = phase === null ? Number(complet) : (1.2 * phase + 0.22 * i) % 1
    if (part > 0) boite(ctx, DX + 15, y, largeur * part, 3.4, 1.7, rgba(accent, 0.95))
  }
  ctx.restore()
}

/** A sheet whose upper right corner is folded. */
function dessinerFeuille(ctx: Contexte): void {
  const [droite, bas, haut] = [DX + DW, DY + DH, DY + 11]
  ctx.beginPath()
  ctx.moveTo(DX + 11, haut)
  ctx.lineTo(droite - 28, haut)
  ctx.lineTo(droite, DY + 37)
  ctx.lineTo(droite, bas - 11)
  ctx.arcTo(droite, bas, droite - 11, bas, 11)
  ctx.lineTo(DX + 11, bas)
  ctx.arcTo(DX, bas, DX, bas - 11, 11)
  ctx.lineTo(DX, haut + 11)
  ctx.arcTo(DX, haut, DX + 11, haut, 11)
  ctx.fillStyle = '#E9F3F8'
  ctx.fill()

  ctx.beginPath()
  ctx.moveTo(droite - 28, haut)
  ctx.lineTo(droite - 28, DY + 29)
  ctx.quadraticCurveTo(droite - 28, DY + 37, droite - 18, DY + 37)
  ctx.lineTo(droite, DY + 37)
  ctx.closePath()
  ctx.fillStyle = '#AFC8D8'
  ctx.fill()
}

import { CH, CW, HORS } from './geometrie'
import { boite, type Contexte, type Couleur, degrade, ligne, rgba, texte } from './pinceau'

interface Carte {
  /** Written along the card's edge. */
  libelle: string
  accent: Couleur
  /** How far down the card is being read; null when it is not. */
  balayage: number | null
}

const TEXTE = '#93A8BC'
const LIGNES = [
  [10, 27, 3.4],
  [21, 20, 2.8],
  [31, 24, 2.8],
  [41, 16, 2.8],
] as const

export function dessinerCarte(ctx: Contexte, x: number, y: number, { libelle, accent, balayage }: Carte): void {
  ctx.save()
  ctx.translate(x, y)
  boite(ctx, 2, 4, CW, CH, 10, 'rgba(0,0,0,0.4)')
  boite(
    ctx,
    0,
    0,
    CW,
    CH,
    10,
    degrade(ctx.createLinearGradient(0, 0, CW, CH), [
      [0, '#FBFEFF'],
      [1, '#C2D7E8'],
    ]),
  )

  ctx.save()
  ctx.clip()
  ctx.fillStyle = '#1D3A5C'
  ctx.fillRect(0, 0, 22, CH)
  ligne(ctx, 'rgba(255,255,255,0.1)', 2, [20, 0], [20, CH])
  dessinerLibelle(ctx, libelle)
  dessinerPhoto(ctx)
  for (const [haut, largeur, hauteur] of LIGNES) {
    const lue = balayage !== null && haut + hauteur < balayage
    boite(ctx, 73, haut, largeur, hauteur, hauteur / 2, lue ? rgba(accent, 0.95) : TEXTE)
  }
  dessinerPuce(ctx)
  boite(ctx, 32, 157, 56, 3.2, 1.6, TEXTE)
  if (balayage !== null) dessinerBalayage(ctx, balayage, accent)
  ctx.restore()

  ctx.beginPath()
  ctx.roundRect(0.5, 0.5, CW - 1, CH - 1, 10)
  ctx.strokeStyle = 'rgba(255,255,255,0.2)'
  ctx.lineWidth = 1
  ctx.stroke()
  ctx.restore()
}

function dessinerLibelle(ctx: Contexte, libelle: string): void {
  const taille = 6.4
  ctx.save()
  ctx.translate(15, HORS - 4)
  ctx.rotate(-Math.PI / 2)
  const style = { taille, graisse: 700, espacement: 0.45, couleur: '#DCEAF6', largeurMax: HORS - 10 }
  texte(ctx, libelle, 0, -taille, style)
  ctx.restore()
}

function dessinerPhoto(ctx: Contexte): void {
  ctx.save()
  boite(ctx, 32, 7, 34, 42, 4, '#8FA6BC')
  ctx.clip()
  ctx.fillStyle = '#C6D6E4'
  ctx.beginPath()
  ctx.arc(49, 24, 9, 0, 2 * Math.PI)
  ctx.fill()
  ctx.beginPath()
  ctx.arc(49, 57, 17, Math.PI, 2 * Math.PI)
  ctx.fill()
  ctx.restore()
}

function dessinerPuce(ctx: Contexte): void {
  const contour = '#B6985C'
  boite(ctx, 38, 120, 34, 28, 4, '#E3C789')
  ctx.strokeStyle = contour
  ctx.lineWidth = 0.9
  ctx.stroke()
  ligne(ctx, contour, 0.9, [38, 134], [72, 134])
  for (const x of [49, 61]) ligne(ctx, contour, 0.9, [x, 120], [x, 148])
}

function dessinerBalayage(ctx: Contexte, y: number, accent: Couleur): void {
  ctx.fillStyle = degrade(ctx.createLinearGradient(0, y - 22, 0, y), [
    [0, rgba(accent, 0)],
    [1, rgba(accent, 0.55)],
  ])
  ctx.fillRect(0, y - 22, CW, 22)
  ctx.save()
  ctx.shadowColor = rgba(accent, 0.9)
  ctx.shadowBlur = 9
  ligne(ctx, rgba(accent, 1), 2.4, [1, y], [CW - 1, y])
  ctx.restore()
}

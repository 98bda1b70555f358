import { RH, RW } from './geometrie'
import { arrondi, boite, type Contexte, type Couleur, degrade, ligne, rgba, texte } from './pinceau'

export type Temoin = 'eteint' | 'rouge' | 'vert'

const TEMOIN_ROUGE: Couleur = [239, 68, 68]
const TEMOIN_VERT: Couleur = [52, 211, 110]

export function dessinerLecteur(ctx: Contexte, x: number, y: number, libelle: string, temoin: Temoin): void {
  ctx.save()
  ctx.translate(x, y)
  dessinerCable(ctx)
  ctx.fillStyle = 'rgba(0,0,0,0.45)'
  ctx.beginPath()
  ctx.ellipse(RW / 2, RH + 7, RW / 2, 10, 0, 0, 2 * Math.PI)
  ctx.fill()

  boite(
    ctx,
    0,
    0,
    RW,
    RH,
    16,
    degrade(ctx.createLinearGradient(0, 0, 0.7 * RW, RH), [
      [0, '#2C3038'],
      [0.42, '#15171C'],
      [1, '#08090C'],
    ]),
  )
  ctx.save()
  ctx.clip()
  ctx.fillStyle = degrade(ctx.createLinearGradient(0, 0, 30, 0), [
    [0, 'rgba(255,255,255,0.1)'],
    [1, 'rgba(255,255,255,0)'],
  ])
  ctx.fillRect(0, 0, 30, RH)
  boite(ctx, 7, -10, RW - 14, 21, 7, '#000')
  ligne(ctx, '#3E444E', 1, [11, 10.5], [RW - 11, 10.5])
  ligne(ctx, 'rgba(255,255,255,0.06)', 1, [6, 18], [RW - 6, 18])
  ctx.restore()

  dessinerLogo(ctx, RW / 2 - 23, 36, 46)
  texte(ctx, 'VELMORA', RW / 2, 90, { taille: 13.5, graisse: 700, espacement: 1.9, couleur: '#FFF', centre: true })
  texte(ctx, libelle, RW / 2, 108, { taille: 5.9, espacement: 1.2, couleur: '#79838F', centre: true })
  dessinerTemoin(ctx, temoin)
  arrondi(ctx, 0.5, 0.5, RW - 1, RH - 1, 16)
  ctx.strokeStyle = 'rgba(255,255,255,0.12)'
  ctx.lineWidth = 1
  ctx.stroke()
  ctx.restore()
}

function dessinerCable(ctx: Contexte): void {
  ctx.beginPath()
  ctx.moveTo(RW / 2 - 8, RH - 16)
  ctx.bezierCurveTo(RW / 2 - 14, RH + 42, -22, RH + 36, -52, RH + 70)
  ctx.lineCap = 'round'
  for (const [couleur, epaisseur] of [
    ['#0A0B0E', 7],
    ['#1A1D23', 2.8],
  ] as const) {
    ctx.strokeStyle = couleur
    ctx.lineWidth = epaisseur
    ctx.stroke()
  }
  ctx.lineCap = 'butt'
}

/** The steering wheel of the program's icon. */
function dessinerLogo(ctx: Contexte, x: number, y: number, taille: number): void {
  ctx.save()
  ctx.translate(x, y)
  ctx.scale(taille / 360, taille / 360)
  ctx.globalAlpha *= 0.96
  ctx.strokeStyle = ctx.fillStyle = '#FFF'
  ctx.lineWidth = 50
  ctx.beginPath()
  ctx.arc(180, 180, 155, 0, 2 * Math.PI)
  ctx.stroke()
  const rayons = new Path2D('M44 160H316V208L236 220 208 254V324H152V254L124 220 44 208Z')
  rayons.arc(180, 198, 26, 0, 2 * Math.PI)
  ctx.fill(rayons, 'evenodd')
  ctx.restore()
}

/** The lamp behind the contact plate. */
function dessinerTemoin(ctx: Contexte, temoin: Temoin): void {
  ctx.save()
  ctx.translate(RW / 2 - 15, 128)
  if (temoin === 'eteint') {
    boite(ctx, 0, 0, 30, 24, 3.5, '#B9A06A')
    dessinerContacts(ctx, '#8F7538', '#7E672F')
  } else {
    const couleur = temoin === 'rouge' ? TEMOIN_ROUGE : TEMOIN_VERT
    ctx.fillStyle = degrade(ctx.createRadialGradient(15, 12, 7.2, 15, 12, 45), [
      [0, rgba(couleur, 0.5)],
      [0.45, rgba(couleur, 0.16)],
      [1, rgba(couleur, 0)],
    ])
    ctx.fillRect(-30, -24, 90, 72)
    const lueur = degrade(ctx.createRadialGradient(15, 12, 1, 15, 12, 18.6), [
      [0, '#FFF1C9'],
      [0.35, rgba(couleur, 1)],
      [1, rgba(couleur, 0.85)],
    ])
    boite(ctx, 0, 0, 30, 24, 3.5, lueur)
    dessinerContacts(ctx, '#F2D488', 'rgba(60,20,10,0.72)')
  }
  ctx.restore()
}

function dessinerContacts(ctx: Contexte, contour: string, contacts: string): void {
  ctx.strokeStyle = contour
  ctx.lineWidth = 1.2
  ctx.stroke()
  ligne(ctx, contacts, 1.4, [1.5, 12], [28.5, 12])
  for (const x of [0.34 * 30, 0.66 * 30]) ligne(ctx, contacts, 1.4, [x, 1.5], [x, 22.5])
}

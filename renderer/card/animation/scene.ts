import type { EtatMateriel } from '../etatPage'
import { dessinerCarte } from './carte'
import { dessinerDocument } from './document'
import { CFX, CFY, CW, CX, CY, DH, DW, DX, DY, HORS, RFX, RFY, RW, RX, RY } from './geometrie'
import { dessinerLecteur, type Temoin } from './lecteur'
import { boite, type Contexte, type Couleur, ligne, rgba } from './pinceau'

/** One moment of the animation. */
export interface Instant {
  etat: EtatMateriel
  extension: string
  accent: Couleur
  libelles: { conducteur: string; lecteur: string }
  /** Position in the loop, 0 to 1. */
  u: number
  /** How far the card has come into the reader, 0 to 1. */
  entree: number
  /** How much of the result's badge shows, 0 to 1. */
  revelation: number
  /** False when the driver's system asks for less motion. */
  mouvement: boolean
}

/** The card goes into the reader, which reads it. */
export function dessinerLecture(ctx: Contexte, instant: Instant): void {
  const { etat, accent, libelles, u, entree, mouvement } = instant
  const enCours = etat === 'enCours'
  const balaye = enCours && mouvement && entree >= 0.999
  if (etat === 'sansCarte') {
    const flottement = mouvement ? 4 * Math.sin(2 * Math.PI * u) : 0
    dessinerCarte(ctx, CX, CY - 36 + flottement, { libelle: libelles.conducteur, accent, balayage: null })
  } else if (etat !== 'sansLecteur') {
    const hauteur = enCours ? 62 * (1 - entree) : 0
    const balayage = balaye ? 3 + (HORS - 3) * u : null
    dessinerCarte(ctx, CX, CY - hauteur, { libelle: libelles.conducteur, accent, balayage })
  }

  ctx.save()
  if (etat === 'sansLecteur') ctx.globalAlpha = 0.4
  dessinerLecteur(ctx, RX, RY, libelles.lecteur, choisirTemoin(instant))
  ctx.restore()
  if (balaye) {
    dessinerImpulsions(ctx, accent, u, (p) => [RX + RW / 2 - 4.5, CY + 6 + 52 * p])
  }
  dessinerResultat(ctx, instant, RX + RW - 6, RY - 12)
}

/** The card's data flow through the reader into a signed file. */
export function dessinerFichier(ctx: Contexte, instant: Instant): void {
  const { etat, extension, accent, libelles, u, mouvement } = instant
  const anime = etat === 'enCours' && mouvement
  dessinerCarte(ctx, CFX, CFY, { libelle: libelles.conducteur, accent, balayage: null })
  if (anime) dessinerImpulsions(ctx, accent, u, (p) => [CFX + CW / 2 - 4.5, CFY + 6 + 52 * p])
  dessinerLecteur(ctx, RFX, RFY, libelles.lecteur, choisirTemoin(instant))

  const [debut, fin, y] = [RFX + RW + 6, DX - 4, RFY + 78]
  ligne(ctx, rgba(accent, 0.18), 1.6, [debut, y], [fin, y])
  if (anime) dessinerImpulsions(ctx, accent, u + 0.25, (p) => [debut + (fin - debut) * p - 4.5, y - 3])
  dessinerDocument(ctx, { extension, accent, phase: anime ? u : null, complet: etat === 'reussi' })
  dessinerResultat(ctx, instant, DX + DW - 6, DY + DH - 8)
}

function choisirTemoin({ etat, u, mouvement }: Instant): Temoin {
  switch (etat) {
    case 'sansLecteur':
    case 'attente':
      return 'eteint'
    case 'sansCarte':
    case 'echoue':
      return 'rouge'
    case 'connecte':
    case 'reussi':
      return 'vert'
    case 'enCours':
      return mouvement && Math.floor(4 * u) % 2 === 0 ? 'rouge' : 'vert'
    default:
      return etat satisfies never
  }
}

/** Three small pieces of data that travel along a path, twice in a loop. */
function dessinerImpulsions(ctx: Contexte, accent: Couleur, u: number, placer: (p: number) => [number, number]): void {
  for (const i of [0, 1, 2]) {
    const p = (2 * u + i / 3) % 1
    boite(ctx, ...placer(p), 9, 6.5, 2.5, rgba(accent, 0.95 * Math.sin(Math.PI * p)))
  }
}

const MARQUES = {
  reussi: [
    [
      [-6, 0],
      [-1.8, 4.3],
      [6.6, -4.6],
    ],
  ],
  echoue: [
    [
      [-4.8, -4.8],
      [4.8, 4.8],
    ],
    [
      [4.8, -4.8],
      [-4.8, 4.8],
    ],
  ],
} as const

/** A badge with a tick or a cross that draws itself. */
function dessinerResultat(ctx: Contexte, { etat, accent, revelation }: Instant, x: number, y: number): void {
  if (etat !== 'reussi' && etat !== 'echoue') return
  ctx.save()
  ctx.translate(x, y)
  ctx.scale(0.8 + 0.2 * revelation, 0.8 + 0.2 * revelation)
  for (const [couleur, rayon] of [
    ['#0B0F17', 18],
    [rgba(accent, 1), 14.5],
  ] as const) {
    ctx.fillStyle = couleur
    ctx.beginPath()
    ctx.arc(0, 0, rayon, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.lineCap = ctx.lineJoin = 'round'
  ctx.setLineDash([48])
  ctx.lineDashOffset = 48 * (1 - revelation)
  for (const trait of MARQUES[etat]) ligne(ctx, '#0B0F17', 2.8, ...trait.map(([a, b]): [number, number] => [a, b]))
  ctx.restore()
}

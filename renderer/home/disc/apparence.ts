import { heuresMinutes } from '../../../shared/deuxChiffres'
import type { CouleursActivites, Theme } from '../../store/parametres'
import type { TypeTrace } from './traces'

interface Apparence {
  /** Name of the pictogram. */
  nom: string
  /** The setting that holds the colour. */
  couleur?: keyof CouleursActivites
  epaisseur: number
  /** Text key. */
  libelle: string
}

export const TYPES: Record<TypeTrace, Apparence> = {
  driving: { nom: 'conduite', couleur: 'conduite', epaisseur: 16, libelle: 'pages.timeline.activities.driving' },
  work: { nom: 'travail', couleur: 'autreTravail', epaisseur: 11, libelle: 'pages.timeline.activities.work' },
  availability: {
    nom: 'disponibilite',
    couleur: 'disponibilite',
    epaisseur: 6,
    libelle: 'pages.timeline.activities.availability',
  },
  rest: { nom: 'repos', couleur: 'repos', epaisseur: 2.5, libelle: 'pages.timeline.activities.rest' },
  unknown: { nom: 'inconnu', epaisseur: 5, libelle: 'pages.timeline.unknown_period' },
  other: { nom: '', epaisseur: 4, libelle: 'pages.timeline.disc_unknown' },
}

/** The driver's colours are chosen for a dark page: on a white one they take some of its text colour. */
export function couleurTrace(type: TypeTrace, couleurs: CouleursActivites, theme: Theme): string {
  if (type === 'unknown') return '#dc2626'
  const { couleur } = TYPES[type]
  if (!couleur) return 'var(--muted-foreground)'
  return theme === 'Light' ? `color-mix(in srgb, ${couleurs[couleur]} 65%, var(--foreground))` : couleurs[couleur]
}

/** To the nearest minute: 02 h 05. */
export const formaterDuree = (minutes: number) => heuresMinutes(Math.round(minutes)).replace(':', ' h ')

import type { Campaign } from '../renderer/support/campaigns/modele'

let derniere = 0

/** A campaign as the service publishes it; each is younger than the one before. */
export function creerCampagne(champs: Partial<Campaign> = {}): Campaign {
  const numero = String(++derniere)
  return {
    id: `c0ffee00-0000-4000-8000-${numero.padStart(12, '0')}`,
    revision: 1,
    kind: 'poll',
    title: 'Vos trajets',
    description: 'Combien de nuits passez-vous hors de chez vous ?',
    createdAt: new Date(Date.UTC(2026, 0, 1, 0, derniere)).toISOString(),
    closedAt: null,
    options: champs.kind && champs.kind !== 'poll' ? [] : ['Aucune', 'Une à trois par semaine', 'Toute la semaine'],
    ...champs,
  }
}

import { useEffect, useState } from 'react'
import { deuxChiffres } from '../../shared/deuxChiffres'
import { useParametres } from '../settings/ParametresContext'
import { formaterHeure, minuteDuJour } from '../texts/dates'
import { type Axe, calculerNuits, pixelsParMinute, positionMinute } from './axe'
import { LARGEUR_EN_TETE } from './dessin'

const HEURES = Array.from({ length: 24 }, (_, heure) => heure)
const LARGEUR_HEURE = 24

/** The hours of the day, above and below the rows. */
export function RegleHeures({ axe }: { axe: Axe }) {
  // In the narrowest windows there is room for every other one.
  const pas = pixelsParMinute(axe) * 60 < LARGEUR_HEURE ? 2 : 1
  return (
    <div className="relative h-6 text-[11px] text-muted-foreground tabular-nums" aria-hidden="true">
      {HEURES.filter((heure) => heure % pas === 0).map((heure) => (
        <span
          key={heure}
          className="absolute top-1 -translate-x-1/2"
          style={{ left: LARGEUR_EN_TETE + positionMinute(heure * 60, axe) }}
        >
          {deuxChiffres(heure)}h
        </span>
      ))}
      {/* Hours that are scrolled away do not stand over the days' names. */}
      <div className="sticky left-0 h-full w-25 bg-card" />
    </div>
  )
}

/** The hours and the night behind all rows: they are the same for each. */
export function GrilleJour({ axe }: { axe: Axe }) {
  const { heureDebutNuit, heureFinNuit } = useParametres()
  return (
    <div
      className="pointer-events-none absolute inset-y-0 right-0"
      style={{ left: LARGEUR_EN_TETE }}
      aria-hidden="true"
    >
      {calculerNuits(axe, heureDebutNuit, heureFinNuit).map(({ x, largeur }) => (
        <div key={x} className="nuit-timeline" style={{ left: x, width: largeur }} />
      ))}
      {HEURES.map((heure) => (
        <div
          key={heure}
          className="absolute inset-y-0 w-px bg-border/60"
          style={{ left: heure * 60 * pixelsParMinute(axe) }}
        />
      ))}
    </div>
  )
}

/** A line over all rows at the time that it is now. */
export function LigneMaintenant({ axe }: { axe: Axe }) {
  const [maintenant, setMaintenant] = useState(() => new Date())
  useEffect(() => {
    const horloge = setInterval(() => setMaintenant(new Date()), 60_000)
    return () => clearInterval(horloge)
  }, [])
  return (
    <div
      className="ligne-maintenant pointer-events-none absolute inset-y-0 z-35 w-px bg-destructive"
      style={{ left: LARGEUR_EN_TETE + positionMinute(minuteDuJour(maintenant), axe) }}
      aria-hidden="true"
    >
      <span className="absolute top-0 -translate-x-1/2 rounded bg-destructive px-1 text-[10px] text-destructive-foreground leading-4 tabular-nums">
        {formaterHeure(maintenant)}
      </span>
    </div>
  )
}

import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useParametres } from '../settings/ParametresContext'
import { type Ancrage, type Axe, calculerMinuits, calculerNuits, calculerReperes, calculerVides } from './axe'
import type { Bloc } from './blocs'

const ANCRAGES: Record<Ancrage, string> = { debut: '0', centre: '-50%', fin: '-100%' }
const placer = (x: number, ancrage: Ancrage) => ({ left: x, translate: ANCRAGES[ancrage] })

/** The time axis of a duty: its night, its hours, its midnights, and what the card left empty. */
export function ReperesService({ axe, blocs }: { axe: Axe; blocs: readonly Bloc[] }) {
  const { t } = useTranslation()
  const { heureDebutNuit, heureFinNuit } = useParametres()
  const reperes = useMemo(() => calculerReperes(axe), [axe])
  const minuits = useMemo(() => calculerMinuits(axe), [axe])
  const nuits = useMemo(() => calculerNuits(axe, heureDebutNuit, heureFinNuit), [axe, heureDebutNuit, heureFinNuit])
  const vides = useMemo(() => calculerVides(blocs, axe.largeurPx), [blocs, axe])

  return (
    <div className="pointer-events-none absolute inset-0" aria-hidden="true">
      {nuits.map(({ x, largeur }) => (
        <div key={x} className="nuit-timeline" style={{ left: x, width: largeur }} />
      ))}
      {vides.map(({ x, largeur }) => (
        <div key={x} className="vide-timeline" style={{ left: x, width: largeur }} />
      ))}
      {reperes.map(({ x, ancrage, heure }) => (
        <div key={x}>
          <div className="absolute top-5 bottom-3 w-px bg-border" style={placer(x, ancrage)} />
          {heure && (
            <span
              className="absolute top-0.5 text-[11px] text-muted-foreground tabular-nums"
              style={placer(x, ancrage)}
            >
              {heure}
            </span>
          )}
        </div>
      ))}
      {minuits.map(({ x, jours, ancrage }) => (
        <div key={x}>
          <div className="minuit-timeline" style={{ left: x }} />
          <span
            className="absolute top-0.5 z-20 rounded border bg-background px-1 font-bold text-[11px] leading-4 tabular-nums"
            style={placer(x, ancrage)}
          >
            00:00
          </span>
          <span
            className="absolute bottom-0.5 z-20 whitespace-nowrap rounded bg-background px-1 text-[10px] leading-3"
            style={placer(x, ancrage)}
          >
            +{jours} {t('desktop.timeline.daysShort')}
          </span>
        </div>
      ))}
    </div>
  )
}

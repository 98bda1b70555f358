import { useTranslation } from 'react-i18next'
import { ecrireEntier } from '../texts/ecrireEntier'
import type { Niveau } from './velmoScore'

interface VelmoScoreRingProps {
  xp: number
  level: Niveau
  /** From 0 to 1, from twelve o'clock on. */
  progress: number
  size?: number
  strokeWidth?: number
}

/** The driver's points, in a ring that closes with the next rank. */
export function VelmoScoreRing({ xp, level, progress, size = 220, strokeWidth = 15 }: VelmoScoreRingProps) {
  const { t, i18n } = useTranslation()
  const rayon = (size - strokeWidth) / 2
  const circonference = 2 * Math.PI * rayon
  const cercle = { cx: size / 2, cy: size / 2, r: rayon, fill: 'none', strokeWidth }
  return (
    <div className="relative" style={{ width: size, height: size }}>
      <svg width={size} height={size} className="-rotate-90" aria-hidden="true">
        <circle {...cercle} className="stroke-muted-foreground/15" />
        <circle
          {...cercle}
          // An empty ring would show its round end as a dot.
          strokeLinecap={progress > 0 ? 'round' : 'butt'}
          strokeDasharray={circonference}
          strokeDashoffset={circonference * (1 - progress)}
          className="stroke-ring transition-[stroke-dashoffset] duration-1500 ease-[cubic-bezier(0.4,0,0.2,1)]"
        />
      </svg>
      <div className="absolute inset-0 flex flex-col items-center justify-center gap-1">
        <strong className="font-bold text-3xl tabular-nums">{ecrireEntier(xp, i18n.language)}</strong>
        <span className="text-muted-foreground text-xs uppercase tracking-wide">
          {t('pages.stats.velmo_score.total_xp')}
        </span>
        <span className="rounded-full bg-primary/15 px-3 py-0.5 font-medium text-primary text-xs">
          {t(`common.xp_bar.ranks.${level}`)}
        </span>
      </div>
    </div>
  )
}

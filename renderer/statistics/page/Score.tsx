import {
  BedDouble,
  CircleAlert,
  CircleCheck,
  Crown,
  Gauge,
  type LucideIcon,
  Moon,
  Palette,
  ShieldCheck,
  Zap,
} from 'lucide-react'
import type { CSSProperties, ReactNode } from 'react'
import { Trans, useTranslation } from 'react-i18next'
import { Card, CardTitle } from '../../controls/Card'
import { cn } from '../../controls/classes'
import { Progress } from '../../controls/Progress'
import type { Classement } from '../../server/usage/trackingService'
import { ecrireEntier } from '../../texts/ecrireEntier'
import { compterToursDeLaTerre } from '../indicateurs'
import { VelmoScoreRing } from '../VelmoScoreRing'
import type { DetailsScore, VelmoScore } from '../velmoScore'

interface ScoreProps {
  score: VelmoScore
  classement: Classement | null
}

/** The driver's points: how many, where they come from, and what he is good at. */
export function Score({ score, classement }: ScoreProps) {
  return (
    <div className="grid gap-4 @4xl:grid-cols-3">
      <CarteScore score={score} classement={classement} />
      <CarteRepartition score={score} />
    </div>
  )
}

function CarteScore({ score, classement }: ScoreProps) {
  const { t, i18n } = useTranslation()
  const { totalXP, level, progress, nextLevelXP } = score
  return (
    <Card className="flex flex-col items-center gap-5 p-5 text-center">
      <CardTitle className="self-start">
        <Crown aria-hidden="true" />
        {t('pages.stats.velmo_score.analysis_title')}
      </CardTitle>
      <VelmoScoreRing xp={totalXP} level={level} progress={progress} size={240} strokeWidth={18} />
      <p className="text-balance text-muted-foreground">
        {t('pages.stats.velmo_score.description', { xp: ecrireEntier(nextLevelXP, i18n.language) })}
      </p>
      {classement && (
        <p className="flex items-center gap-3 rounded-xl border border-primary/40 bg-primary/10 px-4 py-3 text-left">
          <Crown aria-hidden="true" className="size-5 shrink-0 text-primary" />
          <span>
            <Trans
              i18nKey={`pages.stats.velmo_score.${classement.rank && classement.percentile > 1 ? 'ranking_top_rank' : 'ranking_top_percent'}`}
              values={{ ...classement }}
              components={{ bold: <strong className="text-primary" /> }}
            />
          </span>
        </p>
      )}
    </Card>
  )
}

const SOURCES: readonly { valeur: keyof DetailsScore; cle: string; Icone: LucideIcon; couleur: string }[] = [
  { valeur: 'distanceXP', cle: 'p_km', Icone: Gauge, couleur: '#3b82f6' },
  { valeur: 'serviceXP', cle: 'p_service', Icone: Zap, couleur: '#eab308' },
  { valeur: 'decouchesXP', cle: 'p_decouches', Icone: BedDouble, couleur: '#0ea5e9' },
  { valeur: 'nuitXP', cle: 'p_night', Icone: Moon, couleur: '#6366f1' },
  { valeur: 'disciplineXP', cle: 'p_discipline', Icone: ShieldCheck, couleur: '#10b981' },
  { valeur: 'polyvalenceXP', cle: 'p_polyvalence', Icone: Palette, couleur: '#a855f7' },
]

function CarteRepartition({ score }: { score: VelmoScore }) {
  const { t, i18n } = useTranslation()
  const { details, totalXP, pointsForts, pointsAmelioration } = score
  const tours = compterToursDeLaTerre(details.distanceXP).extra
  return (
    <Card className="space-y-5 p-5 @4xl:col-span-2">
      <CardTitle>{t('pages.stats.velmo_score.xp_distribution')}</CardTitle>
      <div className="grid gap-8 @3xl:grid-cols-2">
        <ul className="space-y-4">
          {SOURCES.map(({ valeur, cle, Icone, couleur }) => (
            <li
              key={cle}
              className="flex gap-3 last:border-t last:pt-4"
              style={{ '--couleur': couleur } as CSSProperties}
            >
              <span className="flex size-9 shrink-0 items-center justify-center rounded-lg bg-(--couleur)/15">
                <Icone aria-hidden="true" className="size-4.5 text-(--couleur)" />
              </span>
              <div className="min-w-0 flex-1">
                <p className="flex justify-between gap-3 font-medium">
                  {t(`pages.stats.velmo_score.${cle}`)}
                  <span className="shrink-0 tabular-nums">{ecrireEntier(details[valeur], i18n.language)} XP</span>
                </p>
                <Progress
                  aria-hidden="true"
                  value={details[valeur]}
                  max={totalXP || 1}
                  className="my-1.5 h-1 [&>*]:bg-(--couleur)"
                />
                <p className="text-muted-foreground text-xs">{t(`pages.stats.velmo_score.${cle}_desc`)}</p>
                {valeur === 'distanceXP' && tours && (
                  <p className="text-muted-foreground text-xs">
                    {t(`pages.stats.indicators.${tours.key}`, tours.params)}
                  </p>
                )}
              </div>
            </li>
          ))}
        </ul>
        <div className="space-y-6">
          <Points titre={t('pages.stats.velmo_score.strengths')} Icone={CircleCheck} classes={VERT}>
            {pointsForts.map((cle) => t(`pages.stats.velmo_score.strengths_list.${cle}`, cle))}
          </Points>
          {pointsForts.length === 0 && (
            <p className="text-muted-foreground italic">{t('pages.stats.velmo_score.no_strengths')}</p>
          )}
          <Points titre={t('pages.stats.velmo_score.improvements')} Icone={CircleAlert} classes={ORANGE}>
            {(pointsAmelioration.length > 0 ? pointsAmelioration : ['keep_going']).map((cle) =>
              t(`pages.stats.velmo_score.improvements_list.${cle}`, cle),
            )}
          </Points>
        </div>
      </div>
    </Card>
  )
}

const VERT = {
  titre: 'text-emerald-400 light:text-emerald-700',
  point: 'border-emerald-500/30 bg-emerald-500/10 text-emerald-300 light:bg-emerald-50 light:text-emerald-900',
}
const ORANGE = {
  titre: 'text-orange-400 light:text-orange-700',
  point: 'border-orange-500/30 bg-orange-500/10 text-orange-300 light:bg-orange-50 light:text-orange-900',
}

interface PointsProps {
  titre: string
  Icone: LucideIcon
  classes: typeof VERT
  children: readonly ReactNode[]
}

function Points({ titre, Icone, classes, children }: PointsProps) {
  return (
    <section className="space-y-2">
      <h3 className={cn('flex items-center gap-2 font-semibold', classes.titre)}>
        <Icone aria-hidden="true" className="size-4.5" />
        {titre}
      </h3>
      <ul className="space-y-2">
        {children.map((point, i) => (
          <li key={i} className={cn('rounded-lg border px-3 py-2', classes.point)}>
            {point}
          </li>
        ))}
      </ul>
    </section>
  )
}

import { CircleCheck, Compass, type LucideIcon, Moon, Palette, Shield, Zap } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { localeAffichage } from '../texts'
import { ecrireEntier } from '../texts/ecrireEntier'
import { EARTH_CIRCUMFERENCE_KM } from './indicateurs'
import { dixieme } from './nombres'
import type { VelmoScore } from './velmoScore'

/** The driver's rank, how far the next one is, and where his points come from. */
export function XPBar({ velmoScore }: { velmoScore: VelmoScore | null }) {
  const { t, i18n } = useTranslation()
  const titre = useId()
  if (!velmoScore) return null
  const { totalXP, level, nextLevelXP, progress, details } = velmoScore
  const pourcentage = Math.round(progress * 100)
  const ecrire = (nombre: number) => ecrireEntier(nombre, i18n.language)
  const tours = ecrireTours(details.distanceXP, i18n.language)
  return (
    <section className="@container rounded-xl border bg-card px-5 py-4">
      <div className="flex flex-wrap items-center gap-x-8 gap-y-4">
        <div className="flex items-center gap-3">
          <Shield aria-hidden="true" className="size-9 text-primary" strokeWidth={1.5} />
          <div>
            <p className="font-medium text-muted-foreground text-xs uppercase tracking-wide">
              {t(`common.xp_bar.ranks.${level}`)}
            </p>
            <p className="font-bold text-lg tabular-nums">
              {ecrire(totalXP)} <small className="font-medium text-muted-foreground text-xs">XP</small>
            </p>
          </div>
        </div>
        <div className="min-w-60 flex-1 text-xs">
          <p className="flex justify-between gap-4">
            <span id={titre} className="text-muted-foreground">
              {t('common.xp_bar.career_progress')}
            </span>
            <span className="font-semibold tabular-nums">{pourcentage}%</span>
          </p>
          <div
            role="progressbar"
            aria-labelledby={titre}
            aria-valuenow={pourcentage}
            aria-valuemin={0}
            aria-valuemax={100}
            className="my-1.5 h-1.5 overflow-hidden rounded-full bg-secondary"
          >
            <div
              className="h-full rounded-full bg-primary transition-[width] duration-1000 ease-out"
              style={{ width: `${pourcentage}%` }}
            />
          </div>
          <p className="text-muted-foreground">
            {t('common.xp_bar.next_rank_prefix')}
            <strong className="font-semibold text-foreground">{ecrire(nextLevelXP - totalXP)} XP</strong>
            {t('common.xp_bar.next_rank_suffix')}
          </p>
        </div>
        <dl className="flex flex-wrap gap-x-5 gap-y-2 @5xl:border-l @5xl:pl-8">
          <Source Pictogramme={Compass} cle="km" valeur={ecrire(details.distanceXP)} tours={tours} />
          <Source Pictogramme={CircleCheck} cle="discipline" valeur={ecrire(details.disciplineXP)} />
          <Source Pictogramme={Zap} cle="service" valeur={ecrire(details.serviceXP)} />
          <Source Pictogramme={Moon} cle="night" valeur={ecrire(details.nuitXP)} />
          <Source Pictogramme={Palette} cle="polyvalence" valeur={ecrire(details.polyvalenceXP)} />
        </dl>
      </div>
    </section>
  )
}

interface Tours {
  value: string
  /** For the plural of the sentence. */
  count: number
}

/** How many times the driver has gone round the Earth, from the first time on. */
function ecrireTours(distanceKm: number, langue: string): Tours | undefined {
  const tours = distanceKm / EARTH_CIRCUMFERENCE_KM
  if (tours < 1) return undefined
  if (tours >= 10) return { value: String(Math.round(tours)), count: Math.round(tours) }
  const count = dixieme(tours)
  return { value: count.toLocaleString(localeAffichage(langue)), count }
}

interface SourceProps {
  Pictogramme: LucideIcon
  cle: 'km' | 'discipline' | 'service' | 'night' | 'polyvalence'
  valeur: string
  tours?: Tours
}

function Source({ Pictogramme, cle, valeur, tours }: SourceProps) {
  const { t } = useTranslation()
  return (
    <div className="relative pl-6" title={tours && t('pages.stats.indicators.earth_laps', { ...tours })}>
      <dt className="text-[10px] text-muted-foreground leading-3">
        <Pictogramme aria-hidden="true" className="absolute top-1/2 left-0 size-4 -translate-y-1/2" />
        {t(`common.xp_bar.stats.${cle}`)}
      </dt>
      <dd className="font-semibold text-xs tabular-nums">
        {valeur}
        {tours && ` 🌍 ${tours.value}`}
      </dd>
    </div>
  )
}

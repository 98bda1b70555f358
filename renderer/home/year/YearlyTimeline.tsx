import {
  Briefcase,
  Clock,
  Flower2,
  Leaf,
  type LucideIcon,
  Route,
  Snowflake,
  Sun,
  TriangleAlert,
  Truck,
} from 'lucide-react'
import { type CSSProperties, memo, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { cn } from '../../controls/classes'
import { useParametres } from '../../settings/ParametresContext'
import { formaterDuree } from '../../statistics/nombres'
import type { Historique } from '../../store/parHistorique'
import { ecrireEntier } from '../../texts/ecrireEntier'
import { nommerMois } from '../../texts/nommerMois'
import { texteCouleur } from '../couleurs'
import { calculerStatsParMois, type StatsMois } from './statsParMois'
import './saisons.css'

interface YearlyTimelineProps {
  activites: Historique
  /** Their distances count; by default those of `activites`. */
  activitesDistance?: Historique
  infractions: readonly EvenementReglementaire[]
  annee: number
  /** Only the hours on one vehicle are shown: distances and infractions belong to the driver. */
  parVehicule?: boolean
}

/** The year, month by month, on both sides of a line. */
export const YearlyTimeline = memo(function YearlyTimeline({
  activites,
  activitesDistance = activites,
  infractions,
  annee,
  parVehicule = false,
}: YearlyTimelineProps) {
  const { exemptRSE } = useParametres()
  const statsParMois = useMemo(
    () => calculerStatsParMois(activites, activitesDistance, infractions, annee, exemptRSE),
    [activites, activitesDistance, infractions, annee, exemptRSE],
  )
  return (
    <ol className="relative mx-auto max-w-5xl space-y-6 p-6 before:absolute before:inset-y-6 before:left-10 before:w-px before:bg-border md:space-y-0 md:before:left-1/2">
      {statsParMois.map((stats, moisIndex) => (
        <li
          key={moisIndex}
          className="relative pl-12 md:w-1/2 md:odd:pr-10 md:odd:pl-0 md:even:ml-auto md:even:pl-10 md:not-first:-mt-28"
        >
          <span
            className={cn(
              'absolute top-6 left-0 grid size-8 place-items-center rounded-full border bg-card font-semibold text-xs',
              moisIndex % 2 === 0 ? 'md:-right-4 md:left-auto' : 'md:-left-4',
            )}
          >
            {moisIndex + 1}
          </span>
          <CarteMois {...{ stats, moisIndex, annee, parVehicule }} />
        </li>
      ))}
    </ol>
  )
})

interface CarteMoisProps {
  stats: StatsMois
  moisIndex: number
  annee: number
  parVehicule: boolean
}

function CarteMois({ stats, moisIndex, annee, parVehicule }: CarteMoisProps) {
  const { t, i18n } = useTranslation()
  const { couleurs } = useParametres()
  const { tempsConduite, tempsTravail, tempsDisponibilite, infractionsCount, kmParcourus } = stats
  const total = tempsConduite + tempsTravail + tempsDisponibilite
  const vide = total <= 0 && kmParcourus <= 0 && infractionsCount === 0
  const { nom, Pictogramme } = getSaisonProps(moisIndex)
  return (
    <section
      className={cn(
        'relative flex min-h-[251px] flex-col gap-3 overflow-hidden rounded-xl border p-5 transition duration-300',
        `mois-${nom}`,
        vide && 'opacity-50 grayscale hover:grayscale-0',
      )}
    >
      <Pictogramme
        aria-hidden="true"
        size={80}
        strokeWidth={1}
        className="saison"
        style={{ '--attente': `${moisIndex * 0.6}s` } as CSSProperties}
      />
      <header className="relative flex items-center justify-between gap-3">
        <h3 className="font-semibold text-base">
          {nommerMois(moisIndex, i18n.language)} {annee}
        </h3>
        {!vide && (
          <span className="rounded-full border bg-background/60 px-2.5 py-0.5 font-semibold text-xs tabular-nums">
            {formaterDuree(total)}
          </span>
        )}
      </header>
      {vide ? (
        <p className="m-auto text-muted-foreground">{t('pages.home.no_activity')}</p>
      ) : (
        <>
          {!parVehicule && (
            <p className="relative flex items-center gap-2 text-muted-foreground">
              <Route aria-hidden="true" className="size-4" />
              {t('pages.home.stats.distance')}
              <strong className="ml-auto font-semibold text-foreground tabular-nums">
                {ecrireEntier(kmParcourus, i18n.language)} km
              </strong>
            </p>
          )}
          <dl className="relative grid grid-cols-3 gap-2">
            <Tuile libelle="driving" Pictogramme={Truck} couleur={couleurs.conduite} minutes={tempsConduite} />
            <Tuile libelle="work" Pictogramme={Briefcase} couleur={couleurs.autreTravail} minutes={tempsTravail} />
            <Tuile
              libelle="availability"
              Pictogramme={Clock}
              couleur={couleurs.disponibilite}
              minutes={tempsDisponibilite}
            />
          </dl>
          {!parVehicule && infractionsCount > 0 && (
            <p className="relative mt-auto flex items-center gap-2 text-warning">
              <TriangleAlert aria-hidden="true" className="size-4" />
              {infractionsCount}{' '}
              {infractionsCount > 1
                ? t('components.stats_avancees.infractions')
                : t('pages.home.velmo_score.infractions_title')}
            </p>
          )}
        </>
      )}
    </section>
  )
}

interface TuileProps {
  libelle: 'driving' | 'work' | 'availability'
  Pictogramme: LucideIcon
  couleur: string
  minutes: number
}

function Tuile({ libelle, Pictogramme, couleur, minutes }: TuileProps) {
  const { t } = useTranslation()
  return (
    <div
      className="flex min-w-0 flex-col items-center gap-1 rounded-lg bg-background/50 px-1 py-2.5"
      style={{ '--couleur': couleur } as CSSProperties}
    >
      <Pictogramme aria-hidden="true" className={cn('size-4', texteCouleur)} />
      <dt className="w-full truncate text-center text-muted-foreground text-xs">{t(`pages.home.stats.${libelle}`)}</dt>
      <dd className={cn('font-semibold tabular-nums', texteCouleur)}>{formaterDuree(minutes)}</dd>
    </div>
  )
}

const getSaisonProps = (moisIndex: number) => SAISONS[Math.floor(((moisIndex + 1) % 12) / 3)]!

/** From December on. */
const SAISONS = [
  { nom: 'hiver', Pictogramme: Snowflake },
  { nom: 'printemps', Pictogramme: Flower2 },
  { nom: 'ete', Pictogramme: Sun },
  { nom: 'automne', Pictogramme: Leaf },
]

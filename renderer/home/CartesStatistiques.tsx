import { type CSSProperties, type ReactNode, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import { useParametres } from '../settings/ParametresContext'
import { formaterDuree } from '../statistics/nombres'
import type { StatistiquesPeriode } from '../statistics/statistiquesPeriode'
import { ecrireEntier } from '../texts/ecrireEntier'
import { texteCouleur } from './couleurs'

interface CartesStatistiquesProps {
  /** With an amplitude when they are those of duties. */
  statistiques: StatistiquesPeriode & { amplitude?: number }
  /** Says that the figures are not those of the chosen vehicle. */
  filtreVehiculeActif: boolean
  /** Keeps their place, but shows no zeros that nobody counted. */
  enChargement: boolean
}

/** The period's totals, those that count for pay. */
export function CartesStatistiques({ statistiques, filtreVehiculeActif, enChargement }: CartesStatistiquesProps) {
  const { t, i18n } = useTranslation()
  const { couleurs } = useParametres()
  const titre = useId()
  const { amplitude } = statistiques
  const enService = amplitude !== undefined
  return (
    <section
      aria-labelledby={filtreVehiculeActif ? titre : undefined}
      className={cn('@container space-y-2', enChargement && 'invisible')}
    >
      {filtreVehiculeActif && (
        <h2 id={titre} className="font-medium text-muted-foreground">
          {t('pages.home.vehicle_filter.driver_stats')}
        </h2>
      )}
      <dl
        className={cn(
          'grid gap-3',
          enService
            ? 'grid-cols-2 @2xl:grid-cols-4 @6xl:auto-cols-fr @6xl:grid-flow-col @6xl:grid-cols-none'
            : 'grid-cols-[repeat(auto-fit,minmax(8rem,1fr))]',
        )}
      >
        {enService && <Carte libelle={t('pages.timeline.disc_amplitude')}>{formaterDuree(amplitude)}</Carte>}
        <Carte libelle={t('pages.home.stats.driving')} couleur={couleurs.conduite}>
          {formaterDuree(statistiques.tempsConduiteAujourdhui)}
        </Carte>
        <Carte libelle={t('pages.home.stats.work')} couleur={couleurs.autreTravail}>
          {formaterDuree(statistiques.tempsAutreTravailAujourdhui)}
        </Carte>
        <Carte libelle={t('pages.home.stats.availability')} couleur={couleurs.disponibilite}>
          {formaterDuree(statistiques.tempsDisponibiliteAujourdhui)}
        </Carte>
        <Carte libelle={t(enService ? 'pages.timeline.disc_service_time' : 'pages.home.stats.total_work')} point>
          {formaterDuree(statistiques.tempsTravailTotal)}
        </Carte>
        {statistiques.aTravailDeNuit && (
          <Carte libelle={t('pages.home.stats.night_work')} couleur="#FF9800">
            {formaterDuree(statistiques.tempsTravailNuit)}
          </Carte>
        )}
        <Carte libelle={t('pages.home.stats.distance')}>
          {ecrireEntier(statistiques.distanceAujourdhui, i18n.language)}{' '}
          <small className="font-medium text-muted-foreground text-xs">km</small>
        </Carte>
      </dl>
    </section>
  )
}

interface CarteProps {
  libelle: string
  /** Of the dot and of the value. */
  couleur?: string
  /** A grey dot. */
  point?: boolean
  children: ReactNode
}

function Carte({ libelle, couleur, point, children }: CarteProps) {
  return (
    <div
      className="min-w-0 flex flex-col justify-between rounded-xl border bg-card px-3 py-3"
      style={{ '--couleur': couleur } as CSSProperties}
    >
      <dt className="flex items-center gap-2 text-muted-foreground text-xs">
        {couleur && (
          <span className="size-2 shrink-0 rounded-full bg-(--couleur) shadow-(--couleur) shadow-[0_0_8px]" />
        )}
        {point && <span className="size-2 shrink-0 rounded-full bg-muted-foreground" />}
        <span className="min-w-0 break-words leading-4">{libelle}</span>
      </dt>
      <dd className={cn('mt-1 font-bold text-xl tabular-nums', couleur && texteCouleur)}>{children}</dd>
    </div>
  )
}

import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../../controls/classes'
import { TachographActivityIcon } from '../../controls/TachographActivityIcon'
import { useParametres } from '../../settings/ParametresContext'
import { couleurTrace, TYPES } from './apparence'
import type { TotauxDisque, TypeTrace } from './traces'

interface ResumeProps {
  /** When the duty began and ended; absent for a day without duty. */
  periode?: string
  totaux: TotauxDisque
  amplitude: string
  formaterDuree: (minutes: number) => string
  /** Alone beside its dial, a summary has room for two columns. */
  seul: boolean
}

/** The times of one duty, or of a day: the legend of the dial. */
export function Resume({ periode, totaux, amplitude, formaterDuree, seul }: ResumeProps) {
  const { t } = useTranslation()
  const { couleurs, theme } = useParametres()
  const types = (Object.keys(TYPES) as TypeTrace[]).filter((type) => totaux[type] > 0 || !RARES.includes(type))
  return (
    <Bloc titre={periode && t('pages.timeline.service')} detail={periode} className={cn(seul && DEUX_COLONNES)}>
      {types.map((type) => (
        <Ligne key={type} libelle={t(TYPES[type].libelle)} valeur={formaterDuree(totaux[type])}>
          <span
            className="w-5 rounded-full"
            style={{ height: TYPES[type].epaisseur / 2, background: couleurTrace(type, couleurs, theme) }}
          />
          <TachographActivityIcon activite={TYPES[type].nom} />
        </Ligne>
      ))}
      <Ligne
        libelle={t('pages.timeline.disc_service_time')}
        valeur={formaterDuree(totaux.driving + totaux.work + totaux.availability)}
      />
      <Ligne libelle={t('pages.timeline.disc_amplitude')} valeur={amplitude} />
    </Bloc>
  )
}

/** For lines that have a whole page's width: a value far from its label is hard to find. */
export const DEUX_COLONNES = 'xl:grid-cols-2 xl:gap-x-10'

/** Shown only when there are any. */
const RARES: readonly TypeTrace[] = ['unknown', 'other']

interface BlocProps {
  titre?: string
  detail?: string
  className?: string
  children: ReactNode
}

export function Bloc({ titre, detail, className, children }: BlocProps) {
  return (
    <div className="min-w-0">
      {titre && <h3 className="font-medium">{titre}</h3>}
      {detail && <p className="text-muted-foreground text-xs">{detail}</p>}
      <dl className={cn('mt-1 grid', className)}>{children}</dl>
    </div>
  )
}

interface LigneProps {
  libelle: string
  valeur: string
  /** What stands before the label. */
  children?: ReactNode
}

export function Ligne({ libelle, valeur, children }: LigneProps) {
  return (
    <div className="flex items-center gap-2 border-b py-1.5">
      <dt className="flex min-w-0 items-center gap-2 text-muted-foreground">
        {children}
        {libelle}
      </dt>
      <dd className="ml-auto whitespace-nowrap font-medium tabular-nums">{valeur}</dd>
    </div>
  )
}

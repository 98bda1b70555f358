import { Moon, StickyNote } from 'lucide-react'
import type { KeyboardEvent, MouseEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import type { Service } from '../duties/service'
import { cleDateCivile } from '../period/periode'
import { dateNavigationService, ecrireDate, formaterHeure, minuteDuJour } from '../texts/dates'
import { majuscule } from '../texts/nommerMois'
import { type EvenementMenu, estToucheMenu, keyboardContextInput } from './evenementMenu'

interface EnTeteLigneProps {
  date: Date
  nuits: readonly Date[]
  /** Name of the day or duty, with its times. */
  intitule: string
  service?: Service
  /** The days between the first and the last of a duty, as far as they are marked. */
  nuitsIntermediaires: readonly Date[]
  debutPeriode?: Date
  note: boolean
  onOuvrirJour?: (date: Date) => void
  onContextMenu: (evenement: EvenementMenu, minutes: number, jour: string) => void
}

/** Which day or duty a row shows; a click opens the day, or its menu. */
export function EnTeteLigne(props: EnTeteLigneProps) {
  const { date, nuits, intitule, service, nuitsIntermediaires, debutPeriode, note, onOuvrirJour, onContextMenu } = props
  const { t, i18n } = useTranslation()
  const langue = i18n.language
  const fin = service ? dateNavigationService(service.fin, service.fuseau) : date
  const surPlusieursJours = fin.toDateString() !== date.toDateString()
  const bornes = surPlusieursJours ? [date, fin] : [date]

  const action = onOuvrirJour
    ? t('a11y.timelineOpenDay', { date: ecrireDate(fin, langue, { dateStyle: 'full' }) })
    : t('a11y.timelineDayActions', { date: intitule })
  const nuitsNommees = nuits.map(
    (nuit) => `${t('pages.home.decouches.night')} (${ecrireDate(nuit, langue, { dateStyle: 'long' })})`,
  )

  /** The day that was hit, since a duty can name several. */
  function ouvrirMenu(evenement: MouseEvent) {
    const texte = (evenement.target as Element).closest<HTMLElement>('[data-date-civile]')
    const jour = texte?.dataset.dateCivile ?? cleDateCivile(date)
    onContextMenu(evenement, jour === cleDateCivile(date) ? minuteDuJour(date) : 0, jour)
  }

  function surTouche(evenement: KeyboardEvent) {
    const activation = evenement.key === 'Enter' || evenement.key === ' '
    if (estToucheMenu(evenement) || (activation && !onOuvrirJour)) {
      onContextMenu(keyboardContextInput(evenement), minuteDuJour(date), cleDateCivile(date))
    }
  }

  return (
    <button
      type="button"
      className={cn(
        'sticky left-0 z-40 flex w-30 shrink-0 cursor-pointer flex-col justify-center border-r bg-card pr-1 pl-2.5 text-left leading-4',
        'outline-none hover:bg-accent focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-inset',
      )}
      title={service && intitule}
      aria-label={[action, ...nuitsNommees].join('. ')}
      aria-haspopup={onOuvrirJour ? undefined : 'menu'}
      onClick={(evenement) => (onOuvrirJour ? onOuvrirJour(fin) : ouvrirMenu(evenement))}
      onContextMenu={ouvrirMenu}
      onKeyDown={surTouche}
    >
      <span className={cn('font-bold', service && 'text-xs')}>
        {bornes
          .map((jour) => majuscule(ecrireDate(jour, langue, { weekday: surPlusieursJours ? 'short' : 'long' })))
          .join(' → ')}
      </span>
      {/* Two dates with their marks need two lines. */}
      <span className="flex flex-wrap gap-x-1 text-muted-foreground text-xs">
        {bornes.map((jour, i) => (
          <span key={i} className="flex items-center gap-1 last:grow">
            {i > 0 && '→'} <DateCivile jour={jour} nuits={nuits} />
            {note && jour === bornes.at(-1) && (
              <StickyNote className="ml-auto size-3 animate-pulse fill-primary/20 text-primary" />
            )}
          </span>
        ))}
      </span>
      {nuitsIntermediaires.map((nuit) => (
        <span key={nuit.getTime()} className="h-[15px] text-muted-foreground text-xs">
          <DateCivile jour={nuit} nuits={nuits} />
        </span>
      ))}
      {service && (
        <span className="text-muted-foreground text-xs tabular-nums">
          {formaterHeure(service.debut, service.fuseau)} → {formaterHeure(service.fin, service.fuseau)}
        </span>
      )}
      {service && debutPeriode && date < debutPeriode && (
        <span className="truncate text-[9px] text-muted-foreground italic leading-3">
          {estLaVeille(date, debutPeriode)
            ? t('pages.timeline.started_previous_day')
            : t('pages.timeline.started_before_period')}
        </span>
      )}
    </button>
  )
}

function DateCivile({ jour, nuits }: { jour: Date; nuits: readonly Date[] }) {
  const { t, i18n } = useTranslation()
  const cle = cleDateCivile(jour)
  return (
    <span data-date-civile={cle} className="inline-flex items-center gap-1 tabular-nums">
      {ecrireDate(jour, i18n.language, { day: '2-digit', month: '2-digit' })}
      {nuits.some((nuit) => cleDateCivile(nuit) === cle) && (
        <span title={t('pages.home.decouches.night')}>
          <Moon className="size-3 fill-current text-night" />
        </span>
      )}
    </span>
  )
}

function estLaVeille(date: Date, reference: Date): boolean {
  const veille = new Date(reference)
  veille.setDate(veille.getDate() - 1)
  return veille.toDateString() === date.toDateString()
}

import { ChevronDown, ChevronRight, LayoutList, List } from 'lucide-react'
import { memo, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { DessinDiffere } from './DessinDiffere'
import { formaterDateLongue } from './dates'
import { JourActivites } from './JourActivites'
import { LignesActivites } from './LignesActivites'
import { formaterDuree, type GroupeJour, type LigneActivite } from './lignes'
import { Pastille } from './Pastille'

export type VueListe = 'compact' | 'grouped'

interface BarreListeProps {
  vue: VueListe
  onVue: (vue: VueListe) => void
  decroissant: boolean
  onOrdre: (decroissant: boolean) => void
}

const VUES = [
  { vue: 'compact', Icone: List },
  { vue: 'grouped', Icone: LayoutList },
] as const

export function BarreListe({ vue: choisie, onVue, decroissant, onOrdre }: BarreListeProps) {
  const { t } = useTranslation()
  return (
    <div className="flex flex-wrap items-center justify-between gap-2">
      <div className="flex rounded-lg border p-0.5 [&_button]:h-8 [&_button]:rounded-md">
        {VUES.map(({ vue, Icone }) => (
          <Button
            key={vue}
            variant={vue === choisie ? 'default' : 'ghost'}
            aria-pressed={vue === choisie}
            onClick={() => onVue(vue)}
          >
            <Icone aria-hidden="true" />
            {t(`pages.activites.view.${vue}`)}
          </Button>
        ))}
      </div>
      <Button variant="outline" size="sm" aria-pressed={decroissant} onClick={() => onOrdre(!decroissant)}>
        {t(decroissant ? 'pages.activites.sort.newest_first' : 'pages.activites.sort.oldest_first')}
        <ChevronDown aria-hidden="true" className={cn('transition-transform', !decroissant && 'rotate-180')} />
      </Button>
    </div>
  )
}

interface ListeProps {
  jours: readonly GroupeJour[]
  onChoisir: (ligne: LigneActivite) => void
}

/** Rows that fill the tallest window: they are drawn with the page. */
const PREMIERES_LIGNES = 40

/** All activities in one list. */
export function ListeCompacte({ jours, onChoisir }: ListeProps) {
  const [dessin] = useState(() => new DessinDiffere())
  let avant = 0
  return (
    // Hidden overflow would make it a frame that scrolls, to which the names of the days would stick.
    <div className="overflow-clip rounded-xl border bg-card">
      {jours.map((jour) => {
        const aussitot = avant < PREMIERES_LIGNES
        avant += jour.rows.length
        return (
          <JourActivites key={jour.dateKey} jour={jour} dessin={aussitot ? undefined : dessin} onChoisir={onChoisir} />
        )
      })}
    </div>
  )
}

interface ListeParJourProps extends ListeProps {
  deplies: ReadonlySet<string>
  onDeplier: (dateKey: string) => void
}

/** A card for each day, which opens to its activities. */
export function ListeParJour({ jours, onChoisir, deplies, onDeplier }: ListeParJourProps) {
  return (
    <div className="space-y-3">
      {jours.map((jour) => (
        <CarteJour
          key={jour.dateKey}
          jour={jour}
          deplie={deplies.has(jour.dateKey)}
          onDeplier={onDeplier}
          onChoisir={onChoisir}
        />
      ))}
    </div>
  )
}

interface CarteJourProps {
  jour: GroupeJour
  deplie: boolean
  onDeplier: (dateKey: string) => void
  onChoisir: (ligne: LigneActivite) => void
}

const CarteJour = memo(function CarteJour({ jour, deplie, onDeplier, onChoisir }: CarteJourProps) {
  const { t, i18n } = useTranslation()
  const region = useId()
  const { dateKey, dateObj, rows, totalMinutes, totauxParType } = jour
  return (
    <section className="rounded-xl border bg-card [content-visibility:auto] [contain-intrinsic-height:auto_66px]">
      <button
        type="button"
        aria-expanded={deplie}
        aria-controls={region}
        onClick={() => onDeplier(dateKey)}
        className="flex w-full cursor-pointer items-center gap-3 px-5 py-3 text-left outline-none hover:bg-accent focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-inset"
      >
        <ChevronRight
          aria-hidden="true"
          className={cn('size-4 shrink-0 text-muted-foreground transition-transform', deplie && 'rotate-90')}
        />
        <span className="shrink-0">
          <span className="block font-semibold">{formaterDateLongue(dateObj, i18n.language)}</span>
          <span className="block text-muted-foreground text-xs">
            {rows.length} {t(rows.length > 1 ? 'pages.activites.list.activities' : 'pages.activites.list.activity')} ·{' '}
            {formaterDuree(totalMinutes)} {t('pages.activites.list.total')}
          </span>
        </span>
        <span className="ml-auto flex flex-wrap justify-end gap-1.5">
          {[...totauxParType].map(([type, { minutes, couleur }]) => (
            <span
              key={type}
              className="flex items-center gap-1.5 rounded-full border bg-muted px-2.5 py-0.5 text-xs tabular-nums"
            >
              <Pastille couleur={couleur} />
              {type} {formaterDuree(minutes)}
            </span>
          ))}
        </span>
      </button>
      <div id={region} className={cn(deplie && 'border-t')}>
        {deplie && <LignesActivites lignes={rows} onChoisir={onChoisir} />}
      </div>
    </section>
  )
})

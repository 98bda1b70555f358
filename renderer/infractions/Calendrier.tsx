import { Info } from 'lucide-react'
import { type Ref, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { anneauFocus, cn } from '../controls/classes'
import { cleDateCivile } from '../period/periode'
import { ecrireDate } from '../texts/dates'
import { majuscule } from '../texts/nommerMois'
import { getDayColor } from './couleurs'
import type { JourInfractions } from './evenements'

interface CalendrierProps {
  ref: Ref<HTMLDivElement>
  /** Its first day. */
  mois: Date
  jour: Date | null
  infractionsParJour: ReadonlyMap<string, JourInfractions>
  joursLus: ReadonlySet<string>
  onChoisir: (jour: Date) => void
}

/** A month from Monday to Sunday, each day with its infractions. */
export function Calendrier({ ref, mois, jour, infractionsParJour, joursLus, onChoisir }: CalendrierProps) {
  const { i18n } = useTranslation()
  const langue = i18n.language
  const { vides, jours } = useMemo(() => disposer(mois), [mois])
  const joursSemaine = useMemo(() => nommerJours(langue), [langue])
  const aujourdhui = cleDateCivile(new Date())
  const choisi = jour && cleDateCivile(jour)
  return (
    <div ref={ref} className="grid grid-cols-7 gap-1.5">
      {joursSemaine.map((nom) => (
        <div key={nom} aria-hidden="true" className="text-center font-medium text-muted-foreground text-xs">
          {nom}
        </div>
      ))}
      {vides.map((rang) => (
        <div key={rang} />
      ))}
      {jours.map((date) => {
        const cle = cleDateCivile(date)
        return (
          <Jour
            key={cle}
            date={date}
            langue={langue}
            entree={infractionsParJour.get(cle)}
            estLu={joursLus.has(cle)}
            estAujourdhui={cle === aujourdhui}
            estChoisi={cle === choisi}
            onChoisir={onChoisir}
          />
        )
      })}
    </div>
  )
}

/** The days of a month, behind as many empty places as its first week needs. */
export function disposer(mois: Date): { vides: number[]; jours: Date[] } {
  const [annee, rang] = [mois.getFullYear(), mois.getMonth()]
  const nombreJours = new Date(annee, rang + 1, 0).getDate()
  return {
    vides: Array.from({ length: (mois.getDay() + 6) % 7 }, (_, i) => i),
    jours: Array.from({ length: nombreJours }, (_, i) => new Date(annee, rang, i + 1)),
  }
}

/** From a Monday to a Sunday. */
const nommerJours = (langue: string) =>
  Array.from({ length: 7 }, (_, i) =>
    majuscule(ecrireDate(new Date(2026, 0, 12 + i), langue, { weekday: 'short' })).replace('.', ''),
  )

interface JourProps {
  date: Date
  langue: string
  entree: JourInfractions | undefined
  estLu: boolean
  estAujourdhui: boolean
  estChoisi: boolean
  onChoisir: (jour: Date) => void
}

function Jour({ date, langue, entree, estLu, estAujourdhui, estChoisi, onChoisir }: JourProps) {
  const { t } = useTranslation()
  const { nombreInfractions, nombreSignalements, maxGravite } = entree ?? AUCUNE
  const signalements = t('pages.infractions.notices.count', { count: nombreSignalements })
  const nom = [ecrireDate(date, langue, { dateStyle: 'full' })]
  if (estLu || maxGravite) nom.push(t('pages.infractions.details.count', { count: nombreInfractions }))
  if (estLu || entree) nom.push(signalements)
  return (
    <button
      type="button"
      aria-label={nom.join(', ')}
      aria-current={estAujourdhui ? 'date' : undefined}
      aria-pressed={estChoisi}
      onClick={() => onChoisir(date)}
      className={cn(
        'flex h-16 cursor-pointer items-start justify-between gap-0.5 rounded-lg border bg-card p-1.5 transition-colors hover:bg-accent @6xl:h-20 @6xl:p-2',
        estChoisi && 'border-primary ring-1 ring-primary',
        anneauFocus,
      )}
    >
      <span
        className={cn(
          'grid size-5 shrink-0 place-items-center rounded-full text-xs tabular-nums @6xl:size-6',
          estAujourdhui ? 'bg-primary font-bold text-primary-foreground' : !entree && !estLu && 'text-muted-foreground',
        )}
      >
        {date.getDate()}
      </span>
      <span className="flex flex-wrap justify-end gap-1">
        {maxGravite && <span className={cn(PASTILLE, getDayColor(maxGravite))}>{nombreInfractions}</span>}
        {nombreSignalements > 0 && (
          <span title={signalements} className={cn(PASTILLE, 'bg-secondary text-muted-foreground')}>
            <Info aria-hidden="true" className="size-3" />
            {nombreSignalements}
          </span>
        )}
        {!entree && estLu && <span className="m-1.5 size-1.5 rounded-full bg-green-500/60" />}
      </span>
    </button>
  )
}

const AUCUNE: Omit<JourInfractions, 'infractions'> = { nombreInfractions: 0, nombreSignalements: 0 }
const PASTILLE = 'flex h-5 min-w-5 items-center justify-center gap-0.5 rounded-full px-1 font-bold text-xs tabular-nums'

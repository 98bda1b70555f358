/*
 * Offers the choice between rows by calendar day and rows by duty, as two pressed-or-not buttons.
 * The choice lives with the caller, which gets it through `onChange`. The rule for which views
 * offer duties is exported too, so that other code can apply the same one.
 */
import { CalendarDays, Clock } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import type { ModeVue } from '../period/periode'

/** One row for each civil day, or one for each duty. */
export type AffichageTimeline = 'jour' | 'service'

interface TimelineViewToggleProps {
  vue: ModeVue
  valeur: AffichageTimeline
  onChange: (affichage: AffichageTimeline) => void
}

export function TimelineViewToggle({ vue, valeur, onChange }: TimelineViewToggleProps) {
  const { t } = useTranslation()
  // Draws nothing in a view without duties, whatever `valeur` holds; the value itself is not
  // reset.
  if (!servicesDisponiblesPourVue(vue)) return null
  // `as const` keeps the two values as literals, which `onChange` needs: a plain string would not
  // fit its type.
  const choix = [
    { affichage: 'jour', texte: t('pages.timeline.calendar_day'), Pictogramme: CalendarDays },
    { affichage: 'service', texte: t('pages.timeline.service'), Pictogramme: Clock },
  ] as const
  return (
    <fieldset aria-label={t('pages.timeline.display_mode')} className="flex rounded-lg border p-0.5">
      {choix.map(({ affichage, texte, Pictogramme }) => (
        <Button
          key={affichage}
          variant={affichage === valeur ? 'default' : 'ghost'}
          aria-pressed={affichage === valeur}
          onClick={() => onChange(affichage)}
          className="h-7.5 gap-1.5 rounded-md px-2.5"
        >
          <Pictogramme aria-hidden="true" />
          {texte}
        </Button>
      ))}
    </fieldset>
  )
}

/** Duties are shown in periods that have few of them. */
export const servicesDisponiblesPourVue = (vue: ModeVue) => vue === 'Jour' || vue === 'Semaine' || vue === 'Mois'

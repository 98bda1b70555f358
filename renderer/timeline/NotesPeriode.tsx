import { StickyNote } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { cleDateCivile } from '../period/periode'
import type { NotesParJour } from '../store/notes'
import { ecrireDate } from '../texts/dates'

interface NotesPeriodeProps {
  jours: readonly Date[]
  notes: NotesParJour
  onOuvrir: (jour: string) => void
}

/** The notes of the shown days, under the rows. */
export function NotesPeriode({ jours, notes, onOuvrir }: NotesPeriodeProps) {
  const { t, i18n } = useTranslation()
  const annotes = jours.filter((jour) => notes[cleDateCivile(jour)])
  if (annotes.length === 0) return null
  return (
    <ul className="space-y-1 p-3">
      {annotes.map((jour) => {
        const cle = cleDateCivile(jour)
        return (
          <li key={cle}>
            <button
              type="button"
              className="flex w-full cursor-pointer items-start gap-3 rounded-lg px-2 py-1.5 text-left outline-none hover:bg-accent focus-visible:ring-2 focus-visible:ring-ring"
              aria-label={t('a11y.editTimelineNote', { date: ecrireDate(jour, i18n.language, { dateStyle: 'full' }) })}
              onClick={() => onOuvrir(cle)}
            >
              <StickyNote className="mt-0.5 size-4 shrink-0 text-primary" aria-hidden="true" />
              <span className="w-20 shrink-0 text-muted-foreground tabular-nums">
                {ecrireDate(jour, i18n.language, { weekday: 'short', day: '2-digit', month: '2-digit' })}
              </span>
              <span className="min-w-0 whitespace-pre-line break-words">{notes[cle]}</span>
            </button>
          </li>
        )
      })}
    </ul>
  )
}

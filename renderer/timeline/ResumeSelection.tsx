import { X } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { formaterDuree } from '../texts/dates'
import { type Dessin, type Selection, type Totaux, totaliser } from './dessin'

interface ResumeSelectionProps {
  dessin: Dessin
  selection: Selection
  onEffacer: () => void
}

/** Work and rest of the selected blocks, in the place that the page's header keeps for them. */
export function ResumeSelection({ dessin, selection, onEffacer }: ResumeSelectionProps) {
  const { t } = useTranslation()
  const [{ travail, repos, nombre }, setTotaux] = useState<Totaux>({ travail: 0, repos: 0, nombre: 0 })
  // After every drawing, since a selected block can also change its type or go.
  useLayoutEffect(() => {
    const totaux = totaliser(dessin, selection)
    setTotaux((avant) => (JSON.stringify(avant) === JSON.stringify(totaux) ? avant : totaux))
  })
  const place = document.getElementById('timeline-selection-portal')
  if (!place || nombre === 0) return null
  return createPortal(
    <output className="flex items-center gap-3 rounded-lg border bg-card py-1 pr-1 pl-3 text-xs tabular-nums">
      <span>
        {t('pages.timeline.selection.work')}: <strong>{formaterDuree(travail)}</strong>
      </span>
      <span>
        {t('pages.timeline.selection.rest')}: <strong>{formaterDuree(repos)}</strong>
      </span>
      <span className="text-muted-foreground">{t('pages.timeline.selection.selected', { count: nombre })}</span>
      <Button
        variant="ghost"
        size="icon"
        className="size-6"
        aria-label={t('a11y.clearActivitySelection')}
        onClick={onEffacer}
      >
        <X />
      </Button>
    </output>,
    place,
  )
}

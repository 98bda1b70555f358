import { Trash2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'

interface BoutonSupprimerProps extends ComponentProps<typeof Button> {
  /** What it deletes, for whoever hears the page. */
  nom: string
}

/** Of any bin: the second half of a double click meets the one that has moved up. */
let dernierClic = Number.NEGATIVE_INFINITY

/**
 * The bin of a row in a list.
 *
 * One press deletes one row: what moves up under the pointer, or gets the focus while the key is still held, stays.
 */
export function BoutonSupprimer({ nom, onClick, ...props }: BoutonSupprimerProps) {
  const { t } = useTranslation()
  const texte = t('common.delete')
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={`${texte} · ${nom}`}
      title={texte}
      onKeyDown={(touche) => {
        if (touche.repeat && touche.key === 'Enter') touche.preventDefault()
      }}
      onClick={(clic) => {
        // Chromium counts two single clicks where the hand has moved between them. Keys have no detail.
        if (clic.detail > 1 || (clic.detail === 1 && clic.timeStamp - dernierClic < 500)) return
        dernierClic = clic.timeStamp
        onClick?.(clic)
      }}
      {...props}
    >
      <Trash2 aria-hidden="true" />
    </Button>
  )
}

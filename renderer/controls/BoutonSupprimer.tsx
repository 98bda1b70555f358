import { Trash2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'

interface BoutonSupprimerProps extends ComponentProps<typeof Button> {
  /** What it deletes, for whoever hears the page. */
  nom: string
}

/**
 * The bin of a row in a list.
 *
 * One press deletes one row: what gets the focus while the key is still held stays.
 */
export function BoutonSupprimer({ nom, ...props }: BoutonSupprimerProps) {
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
      {...props}
    >
      <Trash2 aria-hidden="true" />
    </Button>
  )
}

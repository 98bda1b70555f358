import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'
import { cn } from './classes'

interface BoutonRafraichirProps {
  onClick: () => void
  enCours?: boolean
  disabled?: boolean
  className?: string
}

/** Reads a page's data again. */
export function BoutonRafraichir({ onClick, enCours = false, disabled = false, className }: BoutonRafraichirProps) {
  const { t } = useTranslation()
  const texte = t('common.refresh')
  return (
    <Button
      variant="outline"
      size="sm"
      aria-label={texte}
      title={texte}
      disabled={enCours || disabled}
      onClick={onClick}
      className={className}
    >
      <RefreshCw aria-hidden="true" className={cn(enCours && 'animate-spin')} />
      <span className="hidden xl:inline">{texte}</span>
    </Button>
  )
}

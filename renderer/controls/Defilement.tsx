import { ChevronLeft, ChevronRight } from 'lucide-react'
import { Button } from './Button'

interface DefilementProps {
  /** What is shown now. */
  texte: string
  /** What the two buttons do. */
  precedent: string
  suivant: string
  onPrecedent: () => void
  onSuivant: () => void
  disabled?: boolean
}

/** One step back, what is shown, one step forward. */
export function Defilement({ texte, precedent, suivant, onPrecedent, onSuivant, disabled }: DefilementProps) {
  return (
    <div className="flex items-center rounded-lg border [&_button]:h-9.5">
      <Fleche sens="precedent" texte={precedent} disabled={disabled} onClick={onPrecedent} />
      <span aria-live="polite" className="min-w-36 px-1 text-center font-medium">
        {texte}
      </span>
      <Fleche sens="suivant" texte={suivant} disabled={disabled} onClick={onSuivant} />
    </div>
  )
}

interface FlecheProps {
  sens: 'precedent' | 'suivant'
  texte: string
  disabled?: boolean
  onClick: () => void
}

/** One of the two steps alone. */
export function Fleche({ sens, texte, disabled, onClick }: FlecheProps) {
  const Chevron = sens === 'precedent' ? ChevronLeft : ChevronRight
  return (
    <Button variant="ghost" size="icon" aria-label={texte} title={texte} disabled={disabled} onClick={onClick}>
      <Chevron aria-hidden="true" />
    </Button>
  )
}

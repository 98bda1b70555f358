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
      <Button
        variant="ghost"
        size="icon"
        aria-label={precedent}
        title={precedent}
        disabled={disabled}
        onClick={onPrecedent}
      >
        <ChevronLeft aria-hidden="true" />
      </Button>
      <span aria-live="polite" className="min-w-36 px-1 text-center font-medium">
        {texte}
      </span>
      <Button variant="ghost" size="icon" aria-label={suivant} title={suivant} disabled={disabled} onClick={onSuivant}>
        <ChevronRight aria-hidden="true" />
      </Button>
    </div>
  )
}

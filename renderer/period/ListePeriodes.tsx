import { ChevronDown } from 'lucide-react'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { useAccessibleListbox } from '../controls/useAccessibleListbox'

interface ListePeriodesProps {
  label: string
  options: readonly { valeur: number; texte: string }[]
  valeur: number
  open: boolean
  onOpenChange: (open: boolean) => void
  onChoisir: (valeur: number) => void
  className: string
}

/** A chevron that opens the list of the months, or of the years. */
export function ListePeriodes(props: ListePeriodesProps) {
  const { label, options, valeur, open, onOpenChange, onChoisir, className } = props
  const selectedIndex = options.findIndex((option) => option.valeur === valeur)
  const { triggerProps, listProps, optionProps, close } = useAccessibleListbox({
    open,
    selectedIndex,
    label,
    onOpenChange,
  })
  return (
    <>
      <Button {...triggerProps} variant="ghost" aria-label={label} title={label} className="px-1.5">
        <ChevronDown aria-hidden="true" className={cn('transition-transform', open && 'rotate-180')} />
      </Button>
      {open && (
        <div
          {...listProps}
          className={cn(
            'absolute top-full z-40 mt-1 max-h-[300px] animate-enter overflow-y-auto rounded-xl border bg-popover p-1 shadow-2xl',
            className,
          )}
        >
          {options.map((option, i) => (
            <button
              type="button"
              key={option.valeur}
              {...optionProps(i === selectedIndex)}
              onClick={() => {
                onChoisir(option.valeur)
                close()
              }}
              className={cn(
                'w-full cursor-pointer rounded-md px-3 py-1.5 text-left outline-none hover:bg-accent focus-visible:ring-2 focus-visible:ring-ring',
                i === selectedIndex && 'bg-primary font-bold text-primary-foreground hover:bg-primary',
              )}
            >
              {option.texte}
            </button>
          ))}
        </div>
      )}
    </>
  )
}

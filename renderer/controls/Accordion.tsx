import { ChevronDown } from 'lucide-react'
import { createContext, type ReactNode, useContext, useId, useMemo, useState } from 'react'
import { anneauFocus, cn } from './classes'

interface AccordionValue {
  openItems: ReadonlySet<string>
  toggleItem: (value: string) => void
}

const AccordionContext = createContext<AccordionValue | null>(null)
const AccordionItemContext = createContext<{ value: string; id: string } | null>(null)

interface AccordionProps {
  children: ReactNode
  /** Whether opening an item leaves the others open. */
  type?: 'multiple' | 'single'
  /** The items open at first. */
  defaultValue?: readonly string[]
}

/** Items that open and close in place. */
export function Accordion({ children, type = 'multiple', defaultValue = [] }: AccordionProps) {
  const [openItems, setOpenItems] = useState<ReadonlySet<string>>(() => new Set(defaultValue))
  const contexte = useMemo(
    () => ({
      openItems,
      toggleItem(value: string) {
        setOpenItems((open) => {
          if (open.has(value)) return new Set([...open].filter((other) => other !== value))
          return new Set(type === 'single' ? [value] : [...open, value])
        })
      },
    }),
    [openItems, type],
  )
  return <AccordionContext value={contexte}>{children}</AccordionContext>
}

export function AccordionItem({ value, children }: { value: string; children: ReactNode }) {
  const id = useId()
  const item = useMemo(() => ({ value, id }), [value, id])
  return <AccordionItemContext value={item}>{children}</AccordionItemContext>
}

function useItem(name: string) {
  const accordion = useContext(AccordionContext)
  const item = useContext(AccordionItemContext)
  if (!accordion) throw new Error(`${name} must be used within Accordion`)
  if (!item) throw new Error(`${name} must be used within AccordionItem`)
  const { openItems, toggleItem } = accordion
  return { id: item.id, isOpen: openItems.has(item.value), toggle: () => toggleItem(item.value) }
}

export function AccordionTrigger({ children }: { children: ReactNode }) {
  const { id, isOpen, toggle } = useItem('AccordionTrigger')
  return (
    <button
      type="button"
      aria-expanded={isOpen}
      aria-controls={isOpen ? id : undefined}
      data-state={isOpen ? 'open' : 'closed'}
      onClick={toggle}
      className={cn(
        'flex w-full cursor-pointer items-center gap-3 rounded-lg px-3 py-2.5 text-left font-medium hover:bg-accent',
        anneauFocus,
      )}
    >
      <span className="flex min-w-0 flex-1 items-center gap-3">{children}</span>
      <ChevronDown
        aria-hidden="true"
        className={cn(
          'size-4 shrink-0 text-muted-foreground transition-transform duration-300',
          isOpen && 'rotate-180',
        )}
      />
    </button>
  )
}

export function AccordionContent({ children }: { children: ReactNode }) {
  const { id, isOpen } = useItem('AccordionContent')
  if (!isOpen) return null
  return (
    <div id={id} className="animate-enter">
      {children}
    </div>
  )
}

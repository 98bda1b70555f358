import type { ReactNode } from 'react'
import { cn } from '../controls/classes'

interface LigneProps {
  libelle: ReactNode
  /** Below the label, in small. */
  note?: string
  children: ReactNode
  className?: string
}

/** One figure with its name, in a `dl`. */
export function Ligne({ libelle, note, children, className }: LigneProps) {
  return (
    <div className={cn('flex items-baseline justify-between gap-4 py-2', className)}>
      <dt className="min-w-0">
        {libelle}
        {note && <p className="font-normal text-muted-foreground text-xs">{note}</p>}
      </dt>
      <dd className="whitespace-nowrap font-medium tabular-nums">{children}</dd>
    </div>
  )
}

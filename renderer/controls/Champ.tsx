import { type ReactNode, useId } from 'react'
import { cn } from './classes'
import { Label } from './Label'

interface ChampProps {
  titre: string
  className?: string
  /** The control, which takes the name. */
  children: (id: string) => ReactNode
}

/** A control with its name above it. */
export function Champ({ titre, className, children }: ChampProps) {
  const id = useId()
  return (
    <div className={cn('min-w-0 space-y-1.5', className)}>
      <Label htmlFor={id} className="leading-tight">
        {titre}
      </Label>
      {children(id)}
    </div>
  )
}

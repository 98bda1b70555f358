import { useId } from 'react'
import { Checkbox } from './Checkbox'
import { cn } from './classes'

interface CaseACocherProps {
  texte: string
  cochee: boolean
  onChange: (cochee: boolean) => void
  className?: string
}

export function CaseACocher({ texte, cochee, onChange, className }: CaseACocherProps) {
  const id = useId()
  return (
    <label htmlFor={id} className={cn('flex cursor-pointer items-center gap-2 whitespace-nowrap', className)}>
      <Checkbox id={id} checked={cochee} onCheckedChange={onChange} />
      {texte}
    </label>
  )
}

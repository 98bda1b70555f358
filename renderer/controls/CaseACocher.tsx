import { cn } from './classes'

interface CaseACocherProps {
  texte: string
  cochee: boolean
  onChange: (cochee: boolean) => void
  className?: string
}

export function CaseACocher({ texte, cochee, onChange, className }: CaseACocherProps) {
  return (
    <label className={cn('flex cursor-pointer items-center gap-2 whitespace-nowrap', className)}>
      <input
        type="checkbox"
        checked={cochee}
        onChange={({ target }) => onChange(target.checked)}
        className="size-4 accent-primary"
      />
      {texte}
    </label>
  )
}

interface CaseACocherProps {
  texte: string
  cochee: boolean
  onChange: (cochee: boolean) => void
}

export function CaseACocher({ texte, cochee, onChange }: CaseACocherProps) {
  return (
    <label className="flex cursor-pointer items-center gap-2 whitespace-nowrap">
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

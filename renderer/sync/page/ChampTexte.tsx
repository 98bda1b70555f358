import type { LucideIcon } from 'lucide-react'
import { type ComponentProps, useId } from 'react'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'

interface ChampTexteProps extends ComponentProps<'input'> {
  libelle: string
  icone?: LucideIcon
  onTexte: (texte: string) => void
}

/** A labelled field of a form, with its pictogram. */
export function ChampTexte({ libelle, icone: Icone, onTexte, ...champ }: ChampTexteProps) {
  const id = useId()
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>{libelle}</Label>
      <div className="relative">
        {Icone && (
          <Icone
            className="pointer-events-none absolute top-3 left-3 size-4 text-muted-foreground"
            aria-hidden="true"
          />
        )}
        <Input id={id} className={Icone && 'pl-9'} onChange={({ target }) => onTexte(target.value)} {...champ} />
      </div>
    </div>
  )
}

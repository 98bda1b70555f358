import { type ReactNode, useId } from 'react'
import { Label } from './Label'
import { Switch } from './Switch'

interface LigneReglageProps {
  /** The control that the title names. */
  htmlFor: string
  titre: string
  description?: string
  children: ReactNode
}

/** One setting: what it does at the left, its control at the right. */
export function LigneReglage({ htmlFor, titre, description, children }: LigneReglageProps) {
  return (
    <div className="flex items-center justify-between gap-6">
      <div className="min-w-0 space-y-1">
        <Label htmlFor={htmlFor} className="cursor-pointer leading-5">
          {titre}
        </Label>
        {description && (
          <p id={`${htmlFor}-aide`} className="text-muted-foreground text-xs">
            {description}
          </p>
        )}
      </div>
      {children}
    </div>
  )
}

interface InterrupteurProps {
  titre: string
  description?: string
  checked: boolean
  disabled?: boolean
  onCheckedChange: (checked: boolean) => void
}

/** A setting that is on or off. */
export function Interrupteur({ titre, description, ...interrupteur }: InterrupteurProps) {
  const id = useId()
  return (
    <LigneReglage htmlFor={id} titre={titre} description={description}>
      <Switch id={id} aria-describedby={description && `${id}-aide`} {...interrupteur} />
    </LigneReglage>
  )
}

import type { ComponentProps } from 'react'
import { cn } from './classes'

interface SwitchProps extends Omit<ComponentProps<'input'>, 'checked' | 'type'> {
  checked?: boolean
  onCheckedChange?: (checked: boolean) => void
}

/** Shows `checked` as given and holds no state: the caller decides whether a click takes effect. */
export function Switch({ checked = false, onCheckedChange, onChange, className, ...props }: SwitchProps) {
  return (
    <label className="relative inline-flex shrink-0 cursor-pointer has-[:disabled]:cursor-not-allowed">
      <input
        type="checkbox"
        className="peer sr-only"
        checked={checked}
        onChange={(event) => {
          onChange?.(event)
          onCheckedChange?.(event.target.checked)
        }}
        {...props}
      />
      <span
        className={cn(
          'h-6 w-11 rounded-full bg-input p-0.5 transition-colors duration-200 peer-checked:bg-primary',
          'after:block after:size-5 after:rounded-full after:bg-white after:shadow after:transition-transform after:duration-200',
          'peer-checked:after:translate-x-5 peer-disabled:opacity-50',
          'peer-focus-visible:ring-2 peer-focus-visible:ring-ring peer-focus-visible:ring-offset-2 peer-focus-visible:ring-offset-background',
          className,
        )}
      />
    </label>
  )
}

import type { ComponentProps } from 'react'
import { anneauFocus, cn } from './classes'

interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange'> {
  checked: boolean
  onCheckedChange: (checked: boolean) => void
}

/** Shows `checked` as given, and tells of each change with the new state. */
export function Checkbox({ onCheckedChange, className, ...props }: CheckboxProps) {
  return (
    <input
      type="checkbox"
      onChange={({ target }) => onCheckedChange(target.checked)}
      className={cn('size-4 shrink-0 cursor-pointer rounded accent-primary', anneauFocus, className)}
      {...props}
    />
  )
}

import type { ComponentProps } from 'react'
import { anneauFocus, cn } from './classes'

/** What text fields, text areas and lists have in common. */
export const apparenceChamp = cn(
  'w-full min-w-0 rounded-lg border border-input bg-background px-3 text-sm transition-colors',
  'placeholder:text-muted-foreground hover:border-muted-foreground/60',
  'disabled:cursor-not-allowed disabled:border-input disabled:opacity-50 aria-invalid:border-error',
  anneauFocus,
)

export function Input({ className, ...props }: ComponentProps<'input'>) {
  return <input className={cn(apparenceChamp, 'h-10', className)} {...props} />
}

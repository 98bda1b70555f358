import { type ClassValue, clsx } from 'clsx'
import { twMerge } from 'tailwind-merge'

/** Joins style classes; of two that set the same property the later one wins, so callers can restyle a control. */
export const cn = (...classes: ClassValue[]) => twMerge(clsx(classes))

/** What keyboard focus looks like on every control. */
export const anneauFocus =
  'outline-none focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-offset-2 focus-visible:ring-offset-background'

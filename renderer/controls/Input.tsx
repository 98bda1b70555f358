import type { ChangeEvent, ComponentProps, SyntheticEvent } from 'react'
import { anneauFocus, cn } from './classes'
import { suivreTraits } from './partiesDate'

/** What text fields, text areas and lists have in common. */
export const apparenceChamp = cn(
  'w-full min-w-0 rounded-lg border border-input bg-background px-3 text-sm transition-colors',
  'placeholder:text-muted-foreground hover:border-muted-foreground/60',
  'disabled:cursor-not-allowed disabled:border-input disabled:opacity-50 aria-invalid:border-error',
  anneauFocus,
)

export function Input({ className, ...props }: ComponentProps<'input'>) {
  /** "24/12/26" is this century for the driver, and the year 26 for Chromium. */
  const completerAnnee = (event: SyntheticEvent<HTMLInputElement>) => {
    const { currentTarget } = event
    if (currentTarget.type !== 'date' || !currentTarget.value.startsWith('00')) return
    currentTarget.value = currentTarget.value.replace('00', '20')
    props.onChange?.(event as ChangeEvent<HTMLInputElement>)
  }
  return (
    <input
      className={cn(apparenceChamp, 'h-10', className)}
      {...(props.type === 'date' && { min: '2000-01-01', max: '2099-12-31' })}
      // Whoever clicks into a number types a whole one.
      onFocus={({ target }) => (target.type === 'number' || target.inputMode === 'decimal') && target.select()}
      onBlur={completerAnnee}
      // Within the field, too, the calendar and the arrows go from this year, and Enter saves it.
      onMouseDown={completerAnnee}
      onKeyDown={(event) => {
        if (/^(Enter|Tab|Arrow| )/.test(event.key)) completerAnnee(event)
        if (props.type === 'date') suivreTraits(event)
      }}
      // The wheel moves the page. Chromium would count up the number as well.
      onWheel={({ currentTarget }) => currentTarget.type === 'number' && currentTarget.blur()}
      {...props}
    />
  )
}

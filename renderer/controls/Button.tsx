import { cva, type VariantProps } from 'class-variance-authority'
import { Slot } from 'radix-ui'
import type { ComponentProps } from 'react'
import { anneauFocus, cn } from './classes'

const apparence = cva(
  [
    'inline-flex shrink-0 cursor-pointer select-none items-center justify-center gap-2 whitespace-nowrap rounded-lg font-medium text-sm',
    'transition-all duration-300 disabled:pointer-events-none disabled:opacity-50',
    '[&_svg]:pointer-events-none [&_svg]:shrink-0 [&_svg:not([class*=size-])]:size-4',
    anneauFocus,
  ],
  {
    variants: {
      variant: {
        default: 'bg-primary text-primary-foreground hover:bg-primary/85',
        destructive: 'animate-unread bg-destructive text-destructive-foreground hover:bg-destructive/85',
        outline: 'border border-input bg-background hover:bg-accent',
        secondary: 'bg-secondary hover:bg-secondary/75',
        ghost: 'hover:bg-accent',
        link: 'text-primary underline-offset-4 hover:underline',
        gradient:
          'bg-linear-to-r from-action-from to-action-to font-semibold text-amber-950 hover:shadow-[0_0_20px] hover:shadow-action-from/50',
        brand:
          'bg-linear-to-r from-brand-from to-brand-to font-semibold text-white hover:shadow-[0_0_20px] hover:shadow-brand-from/70',
      },
      size: {
        default: 'h-10 px-4',
        sm: 'h-9 px-3',
        lg: 'h-11 px-8',
        icon: 'size-10',
      },
    },
    defaultVariants: { variant: 'default', size: 'default' },
  },
)

interface ButtonProps extends ComponentProps<'button'>, VariantProps<typeof apparence> {
  /** The only child becomes the button: a link that looks like one, for instance. */
  asChild?: boolean
}

export function Button({ variant, size, asChild = false, className, ...props }: ButtonProps) {
  const classes = cn(apparence({ variant, size }), className)
  return asChild ? (
    <Slot.Root className={classes} {...props} />
  ) : (
    <button type="button" className={classes} {...props} />
  )
}

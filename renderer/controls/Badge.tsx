import { cva, type VariantProps } from 'class-variance-authority'
import { Slot } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from './classes'

const apparence = cva(
  'inline-flex w-fit items-center gap-1 whitespace-nowrap rounded-full border px-2.5 py-0.5 font-medium text-xs [&_svg]:size-3',
  {
    variants: {
      variant: {
        default: 'border-transparent bg-primary text-primary-foreground',
        secondary: 'border-transparent bg-secondary',
        outline: 'border-input',
        success: 'border-success/30 bg-success/15 text-success',
      },
    },
    defaultVariants: { variant: 'default' },
  },
)

interface BadgeProps extends ComponentProps<'span'>, VariantProps<typeof apparence> {
  asChild?: boolean
}

export function Badge({ variant, asChild = false, className, ...props }: BadgeProps) {
  const Element = asChild ? Slot.Root : 'span'
  return <Element className={cn(apparence({ variant }), className)} {...props} />
}

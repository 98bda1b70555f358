import { Label as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from './classes'

/** Names a control; follows the disabled state of the control beside it or inside it. */
export function Label({ className, ...props }: ComponentProps<typeof Primitive.Root>) {
  return (
    <Primitive.Root
      className={cn(
        'inline-block font-medium text-sm leading-none peer-disabled:cursor-not-allowed peer-disabled:opacity-70',
        'has-[:disabled]:cursor-not-allowed has-[:disabled]:opacity-70',
        className,
      )}
      {...props}
    />
  )
}

import { Tooltip as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from './classes'

export const TooltipProvider = Primitive.Provider
export const Tooltip = Primitive.Root
export const TooltipTrigger = Primitive.Trigger

export function TooltipContent({ sideOffset = 4, className, ...props }: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        sideOffset={sideOffset}
        className={cn(
          'z-[1000] max-w-xs animate-enter rounded-md border bg-popover px-3 py-1.5 text-xs shadow-lg',
          'data-[state=closed]:animate-leave',
          'data-[side=bottom]:[--enter-y:-0.5rem] data-[side=top]:[--enter-y:0.5rem]',
          'data-[side=left]:[--enter-x:0.5rem] data-[side=right]:[--enter-x:-0.5rem]',
          className,
        )}
        {...props}
      />
    </Primitive.Portal>
  )
}

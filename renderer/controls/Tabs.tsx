import { Tabs as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { anneauFocus, cn } from './classes'

export const Tabs = Primitive.Root

export function TabsList({ className, ...props }: ComponentProps<typeof Primitive.List>) {
  return (
    <Primitive.List
      className={cn('inline-flex flex-wrap gap-1 rounded-lg border bg-muted p-1', className)}
      {...props}
    />
  )
}

export function TabsTrigger({ className, ...props }: ComponentProps<typeof Primitive.Trigger>) {
  return (
    <Primitive.Trigger
      // Radix focuses a pressed tab by script, which Chromium takes for the keyboard: the ring would show.
      onMouseDown={({ currentTarget }) => currentTarget.focus({ focusVisible: false })}
      className={cn(
        'inline-flex h-8 cursor-pointer items-center justify-center gap-2 whitespace-nowrap rounded-md px-3 font-medium',
        'text-muted-foreground transition-colors hover:text-foreground [&_svg]:size-4',
        'data-[state=active]:bg-secondary data-[state=active]:text-foreground light:data-[state=active]:bg-background light:data-[state=active]:shadow-sm',
        'disabled:pointer-events-none disabled:opacity-50',
        anneauFocus,
        className,
      )}
      {...props}
    />
  )
}

export function TabsContent({ className, ...props }: ComponentProps<typeof Primitive.Content>) {
  return <Primitive.Content className={cn('mt-4 rounded-lg', anneauFocus, className)} {...props} />
}

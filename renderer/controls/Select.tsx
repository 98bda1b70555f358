import type { ComponentProps } from 'react'
import { cn } from './classes'
import { apparenceChamp } from './Input'

/** A native drop-down list: the system's own keyboard handling, and never cut by a panel's edge. */
export function Select({ className, ...props }: ComponentProps<'select'>) {
  return <select className={cn(apparenceChamp, 'chevron h-10 cursor-pointer', className)} {...props} />
}

export function SelectItem(props: ComponentProps<'option'>) {
  return <option {...props} />
}

import type { ComponentProps } from 'react'
import { cn } from './classes'
import { apparenceChamp } from './Input'

export function Textarea({ className, ...props }: ComponentProps<'textarea'>) {
  return <textarea className={cn(apparenceChamp, 'min-h-20 py-2', className)} {...props} />
}

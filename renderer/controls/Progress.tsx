import type { ComponentProps } from 'react'
import { cn } from './classes'

interface ProgressProps extends ComponentProps<'div'> {
  value?: number
  max?: number
}

export function Progress({ value = 0, max = 100, className, ...props }: ProgressProps) {
  const part = Math.min(100, Math.max(0, (value / max) * 100)) || 0
  return (
    <div
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(part)}
      className={cn('h-2 w-full overflow-hidden rounded-full bg-secondary', className)}
      {...props}
    >
      <div
        className="h-full rounded-full bg-primary transition-transform duration-300"
        style={{ transform: `translateX(-${100 - part}%)` }}
      />
    </div>
  )
}

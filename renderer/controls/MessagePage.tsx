import type { ComponentType } from 'react'
import { cn } from './classes'

interface MessagePageProps {
  Icone?: ComponentType<{ className?: string; strokeWidth?: number; 'aria-hidden'?: true }>
  titre: string
  /** What the driver can do. */
  aide?: string
  className?: string
}

/** Stands in the middle of a page, or of a part of it, that has nothing to show. */
export function MessagePage({ Icone, titre, aide, className }: MessagePageProps) {
  return (
    <div
      className={cn('flex flex-col items-center justify-center gap-1 p-6 text-center text-muted-foreground', className)}
    >
      {Icone && <Icone aria-hidden className="mb-2 size-10 opacity-60" strokeWidth={1.5} />}
      <p className="text-base">{titre}</p>
      {aide && <p className="max-w-prose text-balance text-xs">{aide}</p>}
    </div>
  )
}

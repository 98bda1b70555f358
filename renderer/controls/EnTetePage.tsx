import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { cn } from './classes'

interface EnTetePageProps {
  icone: LucideIcon
  titre: string
  /** One line below the title. */
  sousTitre?: ReactNode
  /** What concerns the whole page, at the right. */
  children?: ReactNode
  className?: string
}

/** The name of a page, and what it shows. */
export function EnTetePage({ icone: Icone, titre, sousTitre, children, className }: EnTetePageProps) {
  return (
    <header className={cn('flex flex-wrap items-center gap-x-4 gap-y-2', className)}>
      <div className="mr-auto flex items-center gap-3">
        <Icone aria-hidden="true" className="size-7 text-primary" strokeWidth={1.75} />
        <div>
          <h1 className="font-title text-xl">{titre}</h1>
          {sousTitre && <p className="text-muted-foreground text-xs">{sousTitre}</p>}
        </div>
      </div>
      {children}
    </header>
  )
}

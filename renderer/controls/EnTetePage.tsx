import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

interface EnTetePageProps {
  icone: LucideIcon
  titre: string
  /** What the page is for, or what it shows at the moment. */
  sousTitre?: ReactNode
  /** What concerns the whole page, at the right. */
  children?: ReactNode
}

/** The name of a page. Every page begins with it at the same place. */
export function EnTetePage({ icone: Icone, titre, sousTitre, children }: EnTetePageProps) {
  return (
    <header className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <div className="flex min-h-10 flex-1 basis-72 items-center gap-3">
        <Icone aria-hidden="true" className="size-7 shrink-0 text-primary" strokeWidth={1.75} />
        <div>
          <h1 className="font-title text-xl">{titre}</h1>
          {sousTitre && <p className="text-muted-foreground text-xs">{sousTitre}</p>}
        </div>
      </div>
      {children}
    </header>
  )
}

import type { ComponentType, ReactNode } from 'react'

interface TitrePageProps {
  Icone: ComponentType<{ className?: string; 'aria-hidden'?: true }>
  titre: string
  /** What the page shows at the moment. */
  detail?: ReactNode
  /** Buttons at the right end. */
  children?: ReactNode
}

export function TitrePage({ Icone, titre, detail, children }: TitrePageProps) {
  return (
    <header className="flex items-center gap-3">
      <Icone aria-hidden className="size-6 shrink-0 text-primary" />
      <div className="min-w-0 flex-1">
        <h1 className="font-title text-xl">{titre}</h1>
        {detail && <p className="text-muted-foreground">{detail}</p>}
      </div>
      {children}
    </header>
  )
}

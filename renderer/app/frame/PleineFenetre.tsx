import type { ReactNode } from 'react'
import { BandeauFenetre } from './TitleBar'

/** Holds a page that stands without menu: below the window's strip it has all the room, and scrolls alone. */
export function PleineFenetre({ children }: { children: ReactNode }) {
  return (
    <div className="flex h-screen flex-col overflow-hidden">
      <header className="shrink-0">
        <BandeauFenetre />
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto">{children}</div>
    </div>
  )
}

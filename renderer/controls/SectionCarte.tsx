import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Card, CardContent, CardDescription, CardHeader, CardTitle } from './Card'

interface SectionCarteProps {
  icone: LucideIcon
  titre: string
  description?: string
  children: ReactNode
}

/** A framed group of settings. */
export function SectionCarte({ icone: Icone, titre, description, children }: SectionCarteProps) {
  return (
    <Card>
      <CardHeader>
        <CardTitle>
          <Icone aria-hidden="true" />
          {titre}
        </CardTitle>
        {description && <CardDescription>{description}</CardDescription>}
      </CardHeader>
      <CardContent className="space-y-5">{children}</CardContent>
    </Card>
  )
}

import type { ReactNode } from 'react'
import { Card, CardContent, CardHeader, CardTitle } from '../controls/Card'

export function CarteTitree({ titre, children }: { titre: string; children: ReactNode }) {
  return (
    <Card>
      <CardHeader>
        <CardTitle>{titre}</CardTitle>
      </CardHeader>
      <CardContent className="space-y-4">{children}</CardContent>
    </Card>
  )
}

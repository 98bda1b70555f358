import { Crown } from 'lucide-react'
import { cn } from '../../controls/classes'
import type { VehiculeClasse } from '../vehiculesClasses'

/** As on a podium: the first place in the middle, the second at its left. */
const PLACES = [
  { rang: 2, classes: 'scale-95' },
  { rang: 1, classes: 'border-t-3 border-t-primary py-6' },
  { rang: 3, classes: 'scale-90' },
]

/** The three vehicles with which the driver went furthest. */
export function Podium({ vehicules }: { vehicules: readonly VehiculeClasse[] }) {
  return (
    <ol className="grid grid-cols-3 items-end gap-3">
      {PLACES.map(({ rang, classes }) => {
        const vehicule = vehicules[rang - 1]
        if (!vehicule) return <li key={rang} aria-hidden="true" />
        return (
          <li
            key={rang}
            className={cn('min-w-0 origin-bottom rounded-xl border bg-card px-3 py-4 text-center', classes)}
          >
            <p className="flex items-center justify-center gap-1.5 font-bold text-lg text-primary">
              {rang === 1 && <Crown aria-hidden="true" className="size-5 text-amber-500" />}#{rang}
            </p>
            <p title={vehicule.immatriculation} className="truncate font-semibold">
              {vehicule.immatriculation}
            </p>
            <p className="text-muted-foreground text-xs tabular-nums">{vehicule.distanceFormatee}</p>
          </li>
        )
      })}
    </ol>
  )
}

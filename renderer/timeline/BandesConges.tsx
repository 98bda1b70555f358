import { BookOpen, CalendarDays } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import type { PeriodeConges } from '../store/conges'

/** Leave and training, laid over the whole track: all of the row but its header. */
export function BandesConges({ conges }: { conges: readonly PeriodeConges[] }) {
  const { t } = useTranslation()
  return conges.map(({ id, type }) => {
    const formation = type === 'FORMATION'
    const Signe = formation ? BookOpen : CalendarDays
    return (
      <div
        key={id}
        className={cn(
          'pointer-events-none absolute inset-y-0 right-0 left-30 z-10 flex items-center justify-center gap-2 font-black text-[10px] text-white uppercase tracking-widest light:text-foreground',
          formation ? 'bg-indigo-500/20' : 'bg-emerald-500/20',
        )}
      >
        <Signe className="size-3.5" aria-hidden="true" />
        {t(formation ? 'desktop.leave.training' : 'desktop.leave.paid')}
      </div>
    )
  })
}

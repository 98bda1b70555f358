import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import type { Gravite } from '../analysis/catalogue'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { getDayColor } from './couleurs'
import { GRAVITES } from './evenements'
import type { Obstacle } from './useAnalyse'

const TEXTES: Record<Gravite, string> = {
  suspecte: 'suspect',
  mineure: 'minor',
  serieuse: 'serious',
  tres_serieuse: 'very_serious',
}

interface LegendeProps {
  ref: Ref<HTMLDivElement>
  /** Events of the whole history. */
  nombres: Readonly<Record<Gravite, number>>
  obstacle: Obstacle | null
  gravite: Gravite | null
  onChoisir: (gravite: Gravite) => void
}

/** What the colours mean. Each severity also lists its events. */
export function Legende({ ref, nombres, obstacle, gravite, onChoisir }: LegendeProps) {
  const { t } = useTranslation()
  return (
    <div ref={ref} className="flex flex-wrap items-center gap-2 text-xs">
      <span className="flex items-center gap-2 px-2">
        <span className="size-2.5 rounded-full bg-green-500" />
        {t('pages.infractions.legend.no_infraction')}
      </span>
      {GRAVITES.map((autre) => (
        <Button
          key={autre}
          variant="outline"
          size="sm"
          aria-pressed={autre === gravite}
          onClick={() => onChoisir(autre)}
          className={cn('h-8 text-xs', autre === gravite && 'border-primary bg-primary/15 hover:bg-primary/20')}
        >
          <span className={cn('size-2.5 rounded-full', getDayColor(autre))} />
          {t(`pages.infractions.legend.${TEXTES[autre]}`)}
          {(!obstacle || nombres[autre] > 0) && <span className="font-bold tabular-nums">{nombres[autre]}</span>}
        </Button>
      ))}
    </div>
  )
}

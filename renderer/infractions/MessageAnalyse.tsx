import { Info, LoaderCircle, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { BoutonRafraichir } from '../controls/BoutonRafraichir'
import type { Obstacle } from './useAnalyse'

const INFORMATION = <Info aria-hidden="true" className="size-8 text-muted-foreground" strokeWidth={1.5} />
const ICONES = {
  error: <TriangleAlert aria-hidden="true" className="size-8 text-error" strokeWidth={1.5} />,
  loading: <LoaderCircle aria-hidden="true" className="size-8 animate-spin text-primary" strokeWidth={1.5} />,
  noData: INFORMATION,
  inactive: INFORMATION,
}

/** Says why nothing can be told of the driver's days; after a failure, with the way to try again. */
export function MessageAnalyse({ obstacle, onRafraichir }: { obstacle: Obstacle; onRafraichir: () => void }) {
  const { t } = useTranslation()
  return (
    <div
      role={obstacle === 'error' ? 'alert' : 'status'}
      className="flex flex-col items-center gap-3 px-4 py-10 text-center text-muted-foreground"
    >
      {ICONES[obstacle]}
      <p className="max-w-80">
        {t(obstacle === 'inactive' ? 'pages.settings.voyageurs_inactive' : `regulatory.${obstacle}`)}
      </p>
      {obstacle === 'error' && <BoutonRafraichir onClick={onRafraichir} />}
    </div>
  )
}

import { ArrowLeft } from 'lucide-react'
import { memo, useDeferredValue } from 'react'
import { useTranslation } from 'react-i18next'
import type { Gravite } from '../analysis/catalogue'
import { Button } from '../controls/Button'
import { ecrireDate } from '../texts/dates'
import { Evenement } from './Evenement'
import type { EvenementAffiche } from './evenements'
import { MessageAnalyse } from './MessageAnalyse'
import type { Obstacle } from './useAnalyse'

interface ListeGraviteProps {
  gravite: Gravite
  evenements: readonly EvenementAffiche[]
  obstacle: Obstacle | null
  onRafraichir: () => void
  onRetour: () => void
}

/** All events of one severity, over the whole history. */
export function ListeGravite({ gravite, evenements, obstacle, onRafraichir, onRetour }: ListeGraviteProps) {
  const { t } = useTranslation()
  const textes = gravite === 'suspecte' ? SIGNALEMENTS : INFRACTIONS
  return (
    <section className="rounded-xl border bg-card">
      <header className="flex flex-wrap items-center justify-between gap-2 border-b px-4 py-2.5">
        <Button variant="ghost" size="sm" onClick={onRetour} className="-ml-2">
          <ArrowLeft aria-hidden="true" />
          {t('pages.infractions.legend.back_to_calendar')}
        </Button>
        {!obstacle && (
          <p aria-live="polite" className="text-muted-foreground">
            {t(textes.nombre, { count: evenements.length })}
          </p>
        )}
      </header>
      {obstacle ? (
        <MessageAnalyse obstacle={obstacle} onRafraichir={onRafraichir} />
      ) : evenements.length === 0 ? (
        <p className="px-4 py-10 text-center text-muted-foreground">{t(textes.aucun)}</p>
      ) : (
        <Lignes key={gravite} evenements={evenements} />
      )}
    </section>
  )
}

/** Years of the same mistake are a thousand rows: the first show at once, the others follow when there is time. */
function Lignes({ evenements }: { evenements: readonly EvenementAffiche[] }) {
  const dessines = useDeferredValue(evenements, evenements.slice(0, 30))
  return (
    <ul className="divide-y">
      {dessines.map((evenement, i) => (
        <Ligne key={i} evenement={evenement} />
      ))}
    </ul>
  )
}

const Ligne = memo(function Ligne({ evenement }: { evenement: EvenementAffiche }) {
  const langue = useTranslation().i18n.language
  return (
    <li className="space-y-1.5 px-4 py-3 [contain-intrinsic-height:auto_7rem] [content-visibility:auto]">
      <p className="text-muted-foreground text-xs">
        {ecrireDate(new Date(evenement.event.DateHeureDebutLocale), langue, {
          weekday: 'short',
          day: 'numeric',
          month: 'long',
          year: 'numeric',
        })}
      </p>
      <Evenement evenement={evenement} />
    </li>
  )
})

const SIGNALEMENTS = { nombre: 'pages.infractions.notices.count', aucun: 'pages.infractions.notices.empty' }
const INFRACTIONS = { nombre: 'pages.infractions.details.count', aucun: 'pages.infractions.legend.no_results' }

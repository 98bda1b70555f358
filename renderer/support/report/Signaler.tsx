import { Flag } from 'lucide-react'
import { createContext, type ReactNode, useContext, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { Button } from '../../controls/Button'
import { useParametres } from '../../settings/ParametresContext'
import { useConducteur } from '../../store/ConducteurContext'
import { nomComplet } from '../SupportNotificationContext'
import { SignalementInfraction } from './SignalementInfraction'

const SignalerContext = createContext<(evenement: EvenementReglementaire) => void>(() => {})

/**
 * Around a page that lists events, each with its `BoutonSignaler`. The dialog stands here, so that what the driver
 * types outlives a list that is drawn anew.
 */
export function SignalementProvider({ children }: { children: ReactNode }) {
  const { conducteurActuel: conducteur } = useConducteur()
  const { parametres } = useParametres()
  const dossier = conducteur && `${conducteur.NumeroCarteConduite} ${conducteur.PaysEmission}`
  const [choisi, setChoisi] = useState<{ evenement: EvenementReglementaire; dossier: string | null } | null>(null)
  return (
    <SignalerContext value={(evenement) => setChoisi({ evenement, dossier })}>
      {children}
      {/* An event of one driver is never reported under another's name. */}
      {choisi && choisi.dossier === dossier && conducteur && parametres && (
        <SignalementInfraction
          evenement={choisi.evenement}
          carte={conducteur.NumeroCarteConduite}
          params={parametres}
          nom={nomComplet(conducteur)}
          fermer={() => setChoisi(null)}
        />
      )}
    </SignalerContext>
  )
}

/** Opens the report of an event that the driver thinks is wrong. */
export function BoutonSignaler({ evenement }: { evenement: EvenementReglementaire }) {
  const { t } = useTranslation()
  const { isLoading } = useParametres()
  const signaler = useContext(SignalerContext)
  return (
    <Button variant="outline" size="sm" className="h-8" disabled={isLoading} onClick={() => signaler(evenement)}>
      <Flag aria-hidden="true" className="size-3.5" />
      {t('infractionReport.report')}
    </Button>
  )
}

import { History } from 'lucide-react'
import { useEffect, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { Button } from '../controls/Button'
import { SectionCarte } from '../controls/SectionCarte'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { annoncer } from '../store/evenements'
import { DialogueReparation } from './DialogueReparation'
import { useReparation } from './useReparation'

/** Whether the repair of a driver's history has something to say, which comes before any invitation. */
export interface HistoryRepairPriority {
  card: NumeroCarte | null
  active: boolean
}

interface HistoryRepairProps {
  /** Told with null when the component goes. */
  onPriorityChange: (priority: HistoryRepairPriority | null) => void
}

/** Offers to repair the current driver's history where earlier versions stored days under wrong dates. */
export function HistoryRepair({ onPriorityChange }: HistoryRepairProps) {
  const { numeroCarteActuel: carte } = useConducteur()
  return <ReparationConducteur key={carte} carte={carte} onPriorityChange={onPriorityChange} />
}

function ReparationConducteur({ carte, onPriorityChange }: HistoryRepairProps & { carte: NumeroCarte | null }) {
  const conducteur = useConducteur()
  const parametres = useParametres()
  const { pathname } = useLocation()
  const pret = carte !== null && !conducteur.isLoading && !parametres.isLoading && pathname !== '/lecture-carte'
  const reparation = useReparation(carte, pret)
  const { active, offerte, ouvert, analyser, ecarter } = reparation

  useEffect(() => {
    onPriorityChange({ card: carte, active })
    return () => onPriorityChange(null)
  }, [carte, active, onPriorityChange])

  return (
    <>
      {offerte && !ouvert && <Offre onVoir={() => void analyser()} onEcarter={ecarter} />}
      <DialogueReparation {...reparation} />
    </>
  )
}

/** At the left, since toasts come at the right; low enough to leave the menu free in the smallest window. */
function Offre({ onVoir, onEcarter }: { onVoir: () => void; onEcarter: () => void }) {
  const { t } = useTranslation()
  const titre = useId()
  return (
    <section
      role="status"
      aria-labelledby={titre}
      className="fixed bottom-4 left-4 z-40 w-90 animate-rise space-y-2 rounded-xl border border-l-4 border-l-info bg-popover px-4 py-3 shadow-2xl"
    >
      <h2 id={titre} className="font-semibold">
        {t('historyRepair.available')}
      </h2>
      <p className="text-muted-foreground text-xs">{t('historyRepair.offer')}</p>
      <div className="flex flex-wrap gap-2">
        <Button size="sm" onClick={onVoir}>
          {t('historyRepair.review')}
        </Button>
        <Button size="sm" variant="outline" onClick={onEcarter}>
          {t('historyRepair.later')}
        </Button>
      </div>
    </section>
  )
}

/** The way to the same review from the settings page, whatever the driver answered before. */
export function HistoryRepairSettings() {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  return (
    <SectionCarte icone={History} titre={t('historyRepair.title')} description={t('historyRepair.settings')}>
      <Button variant="outline" disabled={!carte} onClick={() => annoncer('velmora:inspect-history')}>
        {t('historyRepair.analyse')}
      </Button>
    </SectionCarte>
  )
}

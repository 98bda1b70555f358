import { useEffect } from 'react'
import { useConducteur } from '../store/ConducteurContext'

/** Whether the repair of a driver's history has something to say, which comes before any invitation. */
export interface HistoryRepairPriority {
  card: string | null
  active: boolean
}

interface HistoryRepairProps {
  /** Told with null when the component goes. */
  onPriorityChange: (priority: HistoryRepairPriority | null) => void
}

/** This version cannot repair histories yet: it never has anything to say. */
export function HistoryRepair({ onPriorityChange }: HistoryRepairProps) {
  const { numeroCarteActuel: card } = useConducteur()
  useEffect(() => {
    onPriorityChange({ card, active: false })
    return () => onPriorityChange(null)
  }, [card, onPriorityChange])
  return null
}

/** The settings page offers the inspection here, once there is one. */
export function HistoryRepairSettings() {
  return null
}

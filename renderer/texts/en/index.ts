import type { Traduction } from '../traduction'
import { a11y } from './a11y'
import { campaigns } from './campaigns'
import { common } from './common'
import { community } from './community'
import { compensations } from './compensations'
import { components } from './components'
import { desktop } from './desktop'
import { exportPreferences } from './exportPreferences'
import { historyRepair } from './historyRepair'
import { infractionReport } from './infractionReport'
import { monthlyInfractionReport } from './monthlyInfractionReport'
import { pages } from './pages'
import { readerMessages } from './readerMessages'
import { regulatory } from './regulatory'
import { regulatoryTracking } from './regulatoryTracking'
import { releaseNotes } from './releaseNotes'
import { weeklyWork } from './weeklyWork'

export const en: Traduction = {
  campaigns,
  releaseNotes,
  community,
  exportPreferences,
  monthlyInfractionReport,
  regulatoryTracking,
  regulatory,
  common,
  components,
  pages,
  historyRepair,
  compensations,
  infractionReport,
  weeklyWork,
  a11y,
  desktop,
  readerMessages,
}

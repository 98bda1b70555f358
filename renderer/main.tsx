import { createRoot } from 'react-dom/client'
import './texts'
import { App } from './app/App'
import { chargerThemeInitial } from './app/startup/chargerThemeInitial'
import { ecarterSecondsClics } from './app/startup/doubleClic'
import { brancherSuitesLecture } from './card/suites'
import { refreshUser } from './sync/SyncContext'

const chargerSynchronisation = async () => (await import('./sync/SyncService')).syncService

brancherSuitesLecture({
  synchronisation: {
    getCurrentUser: async () => (await chargerSynchronisation()).getCurrentUser(),
    uploadFile: async (...envoi) => (await chargerSynchronisation()).uploadFile(...envoi),
    refreshUser,
  },
  async calculerXp(...lecture) {
    const { calculerXp } = await import('./statistics/calculerXp')
    return calculerXp(...lecture)
  },
})

ecarterSecondsClics()
createRoot(document.getElementById('root')!).render(<App />)
void chargerThemeInitial()

import { createRoot } from 'react-dom/client'
import './texts'
import { App } from './App'
import { brancherSuitesLecture } from './card/suites'
import { chargerThemeInitial } from './shell/demarrage/chargerThemeInitial'

brancherSuitesLecture({
  async calculerXp(...lecture) {
    const { calculerXp } = await import('./dashboard/statistiques/calculerXp')
    return calculerXp(...lecture)
  },
})
createRoot(document.getElementById('root')!).render(<App />)
void chargerThemeInitial()

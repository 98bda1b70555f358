import { createRoot } from 'react-dom/client'
import './texts'
import { App } from './app/App'
import { chargerThemeInitial } from './app/startup/chargerThemeInitial'
import { brancherSuitesLecture } from './card/suites'

brancherSuitesLecture({
  async calculerXp(...lecture) {
    const { calculerXp } = await import('./statistics/calculerXp')
    return calculerXp(...lecture)
  },
})
createRoot(document.getElementById('root')!).render(<App />)
void chargerThemeInitial()

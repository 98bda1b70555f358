import { createRoot } from 'react-dom/client'
import './texts'
import { App } from './App'
import { chargerThemeInitial } from './shell/demarrage/chargerThemeInitial'

createRoot(document.getElementById('root')!).render(<App />)
void chargerThemeInitial()

import { createRoot } from 'react-dom/client'
import { LoadingScreen } from './shell/controls/LoadingScreen'
import { DialogProvider } from './shell/dialogs/DialogProvider'
import { ParametresProvider } from './shell/parametres/ParametresContext'
import { NavigationProvider } from './shell/periode/NavigationContext'
import { ConducteurProvider } from './store/ConducteurContext'
import './texts'

createRoot(document.getElementById('root')!).render(
  <ConducteurProvider>
    <ParametresProvider>
      <NavigationProvider>
        <DialogProvider>
          <LoadingScreen />
        </DialogProvider>
      </NavigationProvider>
    </ParametresProvider>
  </ConducteurProvider>,
)

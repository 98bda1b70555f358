import './hostBridge'
import { createRoot } from 'react-dom/client'
import { DialogProvider } from '../shell/dialogs/DialogProvider'
import { ParametresProvider } from '../shell/parametres/ParametresContext'
import { NavigationProvider } from '../shell/periode/NavigationContext'
import { ConducteurProvider } from '../store/ConducteurContext'
import { ControlsPage } from './ControlsPage'

createRoot(document.getElementById('root')!).render(
  <ConducteurProvider>
    <ParametresProvider>
      <NavigationProvider>
        <DialogProvider>
          <ControlsPage />
        </DialogProvider>
      </NavigationProvider>
    </ParametresProvider>
  </ConducteurProvider>,
)

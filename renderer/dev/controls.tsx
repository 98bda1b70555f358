/*
 * Mounts the page of controls in an ordinary browser, inside the providers whose contexts it
 * reads; the pretended bridge is imported first so that the modules after it find the global.
 */
import './hostBridge'
import { createRoot } from 'react-dom/client'
import { DialogProvider } from '../dialogs/DialogProvider'
import { NavigationProvider } from '../period/NavigationContext'
import { ParametresProvider } from '../settings/ParametresContext'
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

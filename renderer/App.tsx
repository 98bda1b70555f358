import { HashRouter } from 'react-router'
import { UpdateProvider } from './shell/cadre/UpdateContext'
import { AppContent } from './shell/demarrage/AppContent'
import { DialogProvider } from './shell/dialogs/DialogProvider'
import { ParametresProvider } from './shell/parametres/ParametresContext'
import { NavigationProvider } from './shell/periode/NavigationContext'
import { ConducteurProvider } from './store/ConducteurContext'
import { SupportNotificationProvider } from './support/SupportNotificationContext'
import { SyncProvider } from './sync/SyncContext'

/** What all pages share; each provider may use those around it. */
export function App() {
  return (
    <ConducteurProvider>
      <ParametresProvider>
        <NavigationProvider>
          <DialogProvider>
            <SupportNotificationProvider>
              <UpdateProvider>
                <SyncProvider>
                  <HashRouter>
                    <AppContent />
                  </HashRouter>
                </SyncProvider>
              </UpdateProvider>
            </SupportNotificationProvider>
          </DialogProvider>
        </NavigationProvider>
      </ParametresProvider>
    </ConducteurProvider>
  )
}

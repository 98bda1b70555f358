/*
 * Wraps the page content in the shared providers and the router. The order of nesting matters:
 * moving a provider outwards takes from it the contexts it then no longer sits in.
 */
import { HashRouter } from 'react-router'
import { DialogProvider } from '../dialogs/DialogProvider'
import { NavigationProvider } from '../period/NavigationContext'
import { ParametresProvider } from '../settings/ParametresContext'
import { ConducteurProvider } from '../store/ConducteurContext'
import { SupportNotificationProvider } from '../support/SupportNotificationContext'
import { SyncProvider } from '../sync/SyncContext'
import { UpdateProvider } from '../updates/UpdateContext'
import { AppContent } from './startup/AppContent'

/** What all pages share; each provider may use those around it. */
export function App() {
  // The router is innermost, so only `AppContent` and what it renders can use router hooks; the
  // providers themselves cannot.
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

/// <reference path="../renderer/hostBridge.d.ts" />
import { render } from '@testing-library/react'
import { type ReactNode, useEffect } from 'react'
import { MemoryRouter } from 'react-router'
import { DialogProvider } from '../renderer/dialogs/DialogProvider'
import { NavigationProvider } from '../renderer/period/NavigationContext'
import { ParametresProvider } from '../renderer/settings/ParametresContext'
import { ConducteurProvider, useConducteur } from '../renderer/store/ConducteurContext'
import type { FicheConducteur } from '../shared/conducteurs'
import { JEAN } from './installations'

/** Draws a page as the program does once a driver is chosen. */
export const ouvrirPage = (page: ReactNode, conducteur: FicheConducteur = JEAN) =>
  render(
    <ConducteurProvider>
      <ParametresProvider>
        <NavigationProvider>
          <DialogProvider>
            <MemoryRouter>
              <AvecConducteur conducteur={conducteur}>{page}</AvecConducteur>
            </MemoryRouter>
          </DialogProvider>
        </NavigationProvider>
      </ParametresProvider>
    </ConducteurProvider>,
  )

function AvecConducteur({ conducteur, children }: { conducteur: FicheConducteur; children: ReactNode }) {
  const { conducteurActuel, setConducteurActuel } = useConducteur()
  useEffect(() => void setConducteurActuel(conducteur), [setConducteurActuel, conducteur])
  return conducteurActuel && children
}

import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isFormOpen } from '../dialogs/typing'
import { changerPeriode, decalerPeriode, libellePeriode, type ModeVue, type Periode, suivreAujourdhui } from './periode'

interface Operations {
  setModeVue(mode: ModeVue): void
  setDateSelectionnee(date: Date): void
  /** A period of the user's own; `fin` is excluded. */
  setDateRange(debut: Date, fin: Date): void
  datePrecedente(): void
  dateSuivante(): void
  allerAujourdhui(): void
}

interface Navigation extends Periode, Operations {
  /** The period's name in the interface language. */
  periodeCourante: string
}

const NavigationContext = createContext<Navigation | null>(null)

export function useNavigation(): Navigation {
  const navigation = useContext(NavigationContext)
  if (!navigation) throw new Error('useNavigation must be used within a NavigationProvider')
  return navigation
}

/** One period for all pages: it stays while the driver moves between them, and the current one stays the current one. */
export function NavigationProvider({ children }: { children: ReactNode }) {
  const { t, i18n } = useTranslation()
  const [periode, setPeriode] = useState(semaineActuelle)
  useEffect(() => {
    const choisieLe = new Date()
    return suivreRetours(() => setPeriode(suivreAujourdhui(periode, choisieLe, new Date())))
  }, [periode])

  const operations = useMemo((): Operations => {
    const changer = (changement: Partial<Periode>) => setPeriode((avant) => changerPeriode(avant, changement))
    return {
      setModeVue: (modeVue) => changer({ modeVue }),
      setDateSelectionnee: (dateSelectionnee) => changer({ dateSelectionnee }),
      setDateRange: (dateDebut, dateFin) => changer({ modeVue: 'Personnalise', dateDebut, dateFin }),
      datePrecedente: () => setPeriode((avant) => decalerPeriode(avant, -1)),
      dateSuivante: () => setPeriode((avant) => decalerPeriode(avant, 1)),
      allerAujourdhui: () =>
        setPeriode((avant) =>
          changerPeriode(avant, {
            modeVue: avant.modeVue === 'Personnalise' ? 'Jour' : avant.modeVue,
            dateSelectionnee: new Date(),
          }),
        ),
    }
  }, [])

  const periodeCourante = libellePeriode(periode, i18n.language, t('common.date.from'), t('common.date.to'))
  const navigation = useMemo(
    () => ({ ...periode, periodeCourante, ...operations }),
    [periode, periodeCourante, operations],
  )
  return <NavigationContext value={navigation}>{children}</NavigationContext>
}

const ABSENCE_MS = 10 * 60_000

/** Tells when the driver comes back: the window does, or his hand to a window that stayed on the screen. */
function suivreRetours(surRetour: () => void): () => void {
  let vu = Date.now()
  const noter = ({ type }: Event) => {
    const absence = Date.now() - vu
    vu += absence
    // Nothing moves under the hand of somebody who works at midnight.
    if (type === 'pointermove' && absence < ABSENCE_MS) return
    // What he was writing would go with the day on the page.
    if (!isFormOpen()) surRetour()
  }
  const arret = new AbortController()
  const { signal } = arret
  for (const nom of ['visibilitychange', 'pointermove']) document.addEventListener(nom, noter, { signal })
  return () => arret.abort()
}

function semaineActuelle(): Periode {
  const maintenant = new Date()
  return changerPeriode(
    { modeVue: 'Semaine', dateSelectionnee: maintenant, dateDebut: maintenant, dateFin: maintenant },
    {},
  )
}

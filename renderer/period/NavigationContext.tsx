import { createContext, type ReactNode, useContext, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { changerPeriode, decalerPeriode, libellePeriode, type ModeVue, type Periode } from './periode'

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

/** One period for all pages: it stays while the driver moves between them. */
export function NavigationProvider({ children }: { children: ReactNode }) {
  const { t, i18n } = useTranslation()
  const [periode, setPeriode] = useState(semaineActuelle)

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

function semaineActuelle(): Periode {
  const maintenant = new Date()
  return changerPeriode(
    { modeVue: 'Semaine', dateSelectionnee: maintenant, dateDebut: maintenant, dateFin: maintenant },
    {},
  )
}

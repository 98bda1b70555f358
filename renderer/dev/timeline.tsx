/*
 * Shows the timeline with stored data and a bar of buttons for period, mode, zoom and theme. The
 * first stored driver is made current, the change of card number loads the corrected history, and
 * activities and services for the visible period are derived from it. No pretended bridge is
 * imported, so the page relies on the one of the program it runs in. The full history goes to the
 * timeline beside the filtered list.
 */
import { useEffect, useMemo, useState } from 'react'
import { createRoot } from 'react-dom/client'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { Button } from '../shell/controls/Button'
import { DialogProvider } from '../shell/dialogs/DialogProvider'
import { ParametresProvider, useParametres } from '../shell/parametres/ParametresContext'
import { DateRangePicker } from '../shell/periode/DateRangePicker'
import { NavigationProvider, useNavigation } from '../shell/periode/NavigationContext'
import { ModeVue } from '../shell/periode/periode'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { chargerConducteurs } from '../store/conducteurs'
import { appliquerOverrides, chargerOverrides } from '../store/corrections'
import { filtrerActivitesParPeriode } from '../store/dateHeure'
import { chargerActivitesDepuisJson } from '../store/historique'
import { useDecouchesScore } from '../store/useDecouchesScore'
import { ActivityTimeline } from '../timeline/ActivityTimeline'
import { construireServicesVueService } from '../timeline/services/construireServicesVueService'

/** The timeline alone, in the running program with its first driver: DESKTOP_RENDERER_URL=…/dev/timeline.html */
function TimelinePage() {
  const { numeroCarteActuel: carte, setConducteurActuel } = useConducteur()
  const { fuseauHoraire, theme, appliquerTheme } = useParametres()
  const periode = useNavigation()
  const { modeVue, dateDebut, dateFin } = periode
  const [mode, setMode] = useState<'jour' | 'service'>('jour')
  // Each click adds a half until 3, then returns to 1: 1, 1.5, 2, 2.5, 3, 1. The button shows it
  // as a percentage, 150 % for 1.5.
  const [zoom, setZoom] = useState(1)
  // The whole history with corrections applied, not just the visible period; changing the period
  // filters it again without reading any file.
  const [historique, setHistorique] = useState<ActiviteCarte[]>([])
  const decouches = useDecouchesScore(carte)
  // Memoized so that the timeline gets the same set until the list itself changes.
  const datesDecouches = useMemo(() => new Set(decouches), [decouches])

  useEffect(() => {
    // With no stored driver `premier` is undefined, and null is set instead.
    void chargerConducteurs().then(([premier]) => setConducteurActuel(premier ?? null))
  }, [setConducteurActuel])
  // Runs when the card number changes and again as the timeline's `onRefresh`, so that stored
  // corrections are read anew. Without a card it does nothing.
  const charger = async () => {
    if (carte) setHistorique(appliquerOverrides(await chargerActivitesDepuisJson(carte), await chargerOverrides(carte)))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each driver
  useEffect(() => void charger(), [carte])

  const activites = useMemo(
    () => filtrerActivitesParPeriode(historique, dateDebut, dateFin),
    [historique, dateDebut, dateFin],
  )
  // Services are built from the whole history and filtered afterwards. Building them from
  // `activites` would cut a service that crosses the edge of the period. In 'jour' mode the costly
  // step is skipped and the list is empty.
  const services = useMemo(() => {
    const tous = mode === 'service' ? construireServicesVueService(historique, fuseauHoraire) : []
    // Keeps what overlaps the period, even in part: a service that ends exactly at `dateDebut`
    // stays, one that starts exactly at `dateFin` does not.
    return tous.filter(({ debut, fin }) => debut < dateFin && fin >= dateDebut)
  }, [mode, historique, fuseauHoraire, dateDebut, dateFin])

  return (
    <main className="p-4">
      <nav className="flex flex-wrap items-center gap-2 pb-4">
        {Object.values(ModeVue).map((vue) => (
          <Button
            key={vue}
            size="sm"
            variant={vue === modeVue ? 'default' : 'outline'}
            onClick={() => periode.setModeVue(vue)}
          >
            {vue}
          </Button>
        ))}
        <DateRangePicker />
        <Button size="sm" variant="outline" onClick={periode.datePrecedente}>
          −
        </Button>
        {periode.periodeCourante}
        <Button size="sm" variant="outline" onClick={periode.dateSuivante}>
          +
        </Button>
        <Button size="sm" variant="brand" onClick={() => setMode(mode === 'jour' ? 'service' : 'jour')}>
          {mode}
        </Button>
        <Button size="sm" variant="outline" onClick={() => setZoom(zoom >= 3 ? 1 : zoom + 0.5)}>
          {zoom * 100} %
        </Button>
        <Button size="sm" variant="outline" onClick={() => appliquerTheme(theme === 'Light' ? 'Dark' : 'Light')}>
          {theme}
        </Button>
        <div id="timeline-selection-portal" />
      </nav>
      <div className="overflow-x-auto rounded-xl border">
        <ActivityTimeline
          activites={activites}
          toutesActivites={historique}
          datesDecouches={datesDecouches}
          servicesSelectionnes={mode === 'service' ? services : undefined}
          servicesDisponibles={modeVue !== 'Annee' && modeVue !== 'Personnalise'}
          modeAffichage={mode}
          vueJour={modeVue === 'Jour'}
          debutPeriode={dateDebut}
          finPeriode={dateFin}
          facteurZoom={zoom}
          onRefresh={charger}
          onOuvrirJour={
            modeVue === 'Jour'
              ? undefined
              : (date) => {
                  // Opening a day from a longer view needs both calls: the date alone would keep
                  // the longer view, the mode alone would keep the old date. In the day view no
                  // handler is given.
                  periode.setDateSelectionnee(date)
                  periode.setModeVue('Jour')
                }
          }
        />
      </div>
    </main>
  )
}

createRoot(document.getElementById('root')!).render(
  <ConducteurProvider>
    <ParametresProvider>
      <NavigationProvider>
        <DialogProvider>
          <TimelinePage />
        </DialogProvider>
      </NavigationProvider>
    </ParametresProvider>
  </ConducteurProvider>,
)

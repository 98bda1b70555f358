import { LayoutDashboard, Minus, Mouse, Plus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { BoutonRafraichir } from '../controls/BoutonRafraichir'
import { Button } from '../controls/Button'
import { CaseACocher } from '../controls/CaseACocher'
import { cn } from '../controls/classes'
import { Lien } from '../controls/Lien'
import { Slider } from '../controls/Slider'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from '../controls/Tooltip'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { TimelineViewToggle } from './TimelineViewToggle'
import type { Affichage } from './useAffichage'
import { PAS_ZOOM, ZOOM_MAXIMUM, ZOOM_MINIMUM, type Zoom } from './useZoom'

interface BandeTitreProps {
  affichage: Affichage
  zoom: Zoom
  enChargement: boolean
  onRafraichir: () => void
}

/** The page's title, and what concerns its timeline. A month has room for neither help nor zoom. */
export function BandeTitre({ affichage, zoom, enChargement, onRafraichir }: BandeTitreProps) {
  const { t } = useTranslation()
  const { modeVue, dateSelectionnee } = useNavigation()
  const auMois = modeVue === 'Mois'
  return (
    <div className={cn('@container flex flex-wrap items-center gap-2 py-2', !auMois && 'rounded-lg bg-primary/7 px-3')}>
      <h1 className="flex items-center gap-2 font-title text-lg">
        <LayoutDashboard aria-hidden="true" className="size-5 text-primary" />
        {t('pages.home.title')}
      </h1>
      {!auMois && (
        <>
          <Button asChild variant="outline" size="sm">
            <Lien to={`/frais?date=${cleDateCivile(dateSelectionnee)}`}>{t('common.navigation.items.expenses')}</Lien>
          </Button>
          <BoutonRafraichir onClick={onRafraichir} enCours={enChargement} />
          <span className="hidden h-6 w-px bg-border @3xl:block" />
        </>
      )}
      <div className={cn('flex items-center gap-3', auMois && 'ml-auto')}>
        <TimelineViewToggle vue={modeVue} valeur={affichage.affichageTimeline} onChange={affichage.choisirAffichage} />
        {modeVue !== 'Annee' && (
          <CaseACocher
            cochee={affichage.afficherPictogrammes}
            onChange={affichage.choisirPictogrammes}
            texte={t('pages.home.show_pictograms')}
          />
        )}
      </div>
      {!auMois && <Aide />}
      {!auMois && <ReglageZoom {...zoom} />}
    </div>
  )
}

function Aide() {
  const { t } = useTranslation()
  const [selection, menu] = [t('pages.home.selection_help'), t('pages.home.context_menu_help')]
  return (
    <>
      <div className={cn('gap-2 rounded-full border px-3 py-1', EN_PETIT)}>
        <Mouse aria-hidden="true" className="size-4" />
        <p>
          {selection} ·<br />
          {menu}
        </p>
      </div>
      <TooltipProvider delayDuration={200}>
        <Tooltip>
          {/* Whoever presses it wants to read it: Radix would close it. */}
          <TooltipTrigger asChild onPointerDown={garderOuverte} onClick={garderOuverte}>
            <Button variant="outline" size="icon" aria-label={selection} className="size-8 rounded-full @6xl:hidden">
              <Mouse aria-hidden="true" />
            </Button>
          </TooltipTrigger>
          <TooltipContent side="bottom" onPointerDownOutside={garderOuverte}>
            <p>{selection}</p>
            <p>{menu}</p>
            <p>
              {t('desktop.timeline.wheel')} {t('pages.home.zoom_help')}
            </p>
          </TooltipContent>
        </Tooltip>
      </TooltipProvider>
    </>
  )
}

const garderOuverte = (event: Pick<Event, 'preventDefault'>) => event.preventDefault()

/** Hints are written small, and only where there is room for them. */
const EN_PETIT = 'hidden items-center text-[11px] text-muted-foreground leading-3.5 @6xl:flex'

function ReglageZoom({ facteurZoom, changerZoom }: Zoom) {
  const { t } = useTranslation()
  const pourcentage = Math.round(facteurZoom * 100)
  return (
    <div className="ml-auto flex items-center gap-1">
      <p className={cn('w-18 flex-wrap justify-center gap-x-1', EN_PETIT)}>
        <kbd className="rounded border px-1 font-sans text-[10px]">CTRL</kbd> +
        <Mouse aria-hidden="true" className="size-3.5" />
        <span>{t('pages.home.zoom_help')}</span>
      </p>
      <Button
        variant="outline"
        size="icon"
        aria-label={t('a11y.zoomOut')}
        disabled={facteurZoom <= ZOOM_MINIMUM}
        onClick={() => changerZoom(facteurZoom - PAS_ZOOM)}
        className="size-8"
      >
        <Minus aria-hidden="true" />
      </Button>
      <Slider
        aria-label={t('a11y.timelineZoom')}
        aria-valuetext={`${pourcentage} %`}
        min={ZOOM_MINIMUM * 10}
        max={ZOOM_MAXIMUM * 10}
        step={PAS_ZOOM * 10}
        value={[facteurZoom * 10]}
        onValueChange={([position = 10]) => changerZoom(position / 10)}
        className="w-32"
      />
      <Button
        variant="outline"
        size="icon"
        aria-label={t('a11y.zoomIn')}
        disabled={facteurZoom >= ZOOM_MAXIMUM}
        onClick={() => changerZoom(facteurZoom + PAS_ZOOM)}
        className="size-8"
      >
        <Plus aria-hidden="true" />
      </Button>
      <span className="w-9 text-right text-xs tabular-nums">{pourcentage}%</span>
    </div>
  )
}

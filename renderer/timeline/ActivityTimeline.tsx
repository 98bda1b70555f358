import { type MouseEvent, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import { cn } from '../controls/classes'
import { calculerPlageServicesTimeline } from '../duties/axeServices'
import { listerReposEntiers } from '../duties/reposEntiers'
import type { Service } from '../duties/service'
import { useConducteur } from '../store/ConducteurContext'
import { toggleDecouche } from '../store/decouches'
import { ActivityTimelineDay } from './ActivityTimelineDay'
import type { Axe } from './axe'
import { type Dessin, LARGEUR_EN_TETE, type Rectangle } from './dessin'
import { EditionTimeline } from './editing/EditionTimeline'
import { useOuverture } from './editing/useOuverture'
import { GrilleJour, LigneMaintenant, RegleHeures } from './GrilleJour'
import { InfobulleActivite } from './InfobulleActivite'
import { LigneNuit } from './LigneNuit'
import { construireLignesJours, construireLignesServices, grouperParJour, type LigneTimeline } from './lignes'
import { NotesPeriode } from './NotesPeriode'
import { PictogrammesPartages } from './pictogrammes'
import { ResumeSelection } from './ResumeSelection'
import { lireTextesBlocs } from './textes'
import './timeline.css'
import { useTimelineViewTransition } from './transition/useTimelineViewTransition'
import { useActionStable } from './useActionStable'
import { useLargeur } from './useLargeur'
import { useNotesEtConges } from './useNotesEtConges'
import { useSelection } from './useSelection'

export interface ActivityTimelineProps {
  /** The records of the period with corrections applied, or their pieces while a vehicle is chosen. */
  activites: readonly ActiviteCarte[]
  /** Days YYYY-MM-DD whose night the driver spent away from home. */
  datesDecouches: ReadonlySet<string>
  /** The whole history, which tells how long rests are; as long as it stays the same, blocks move when the display changes. */
  toutesActivites?: readonly ActiviteCarte[]
  /** The duties to show, while duties are shown. */
  servicesSelectionnes?: readonly Service[]
  modeAffichage?: 'jour' | 'service'
  servicesDisponibles?: boolean
  vueJour?: boolean
  filtreVehicule?: string
  debutPeriode: Date
  finPeriode: Date
  facteurZoom?: number
  afficherPictogrammes?: boolean
  /** Asks for the history anew after a change; the timeline stays on the page meanwhile. */
  onRefresh?: () => void
  onOuvrirJour?: (date: Date) => void
}

const AUCUN_SERVICE: readonly Service[] = []
const AUCUNE_ACTIVITE: readonly ActiviteCarte[] = []
const AUCUN_BLOC: ReadonlySet<string> = new Set()

/** The driver's days or duties, which he reads, measures and corrects here. */
export function ActivityTimeline(props: ActivityTimelineProps) {
  const { activites, datesDecouches, toutesActivites = activites, servicesSelectionnes = AUCUN_SERVICE } = props
  const { servicesDisponibles = false, vueJour = false, filtreVehicule = '', debutPeriode, finPeriode } = props
  const { facteurZoom = 1, afficherPictogrammes = true, onRefresh, onOuvrirJour } = props
  const mode = (servicesDisponibles && props.modeAffichage) || 'jour'
  const { t, i18n } = useTranslation()
  const textes = useMemo(() => lireTextesBlocs(t, i18n.language), [t, i18n.language])
  const { numeroCarteActuel: carte } = useConducteur()
  const { notes, conges } = useNotesEtConges(carte)

  const cadre = useRef<HTMLDivElement>(null)
  const zone = useRef<HTMLDivElement>(null)
  const largeurCadre = useLargeur(cadre)
  const largeurPx = ((largeurCadre || 1200 + LARGEUR_EN_TETE) - LARGEUR_EN_TETE) * facteurZoom

  const { lignes, joursNotes } = useMemo(
    () =>
      mode === 'jour'
        ? construireLignesJours(debutPeriode, finPeriode, datesDecouches)
        : construireLignesServices(servicesSelectionnes, debutPeriode, finPeriode, datesDecouches),
    [mode, servicesSelectionnes, debutPeriode, finPeriode, datesDecouches],
  )
  const parJour = useMemo(() => grouperParJour(activites), [activites])
  const reposParJour = useMemo(
    () => new Map([...parJour].map(([jour, duJour]) => [jour, listerReposEntiers(toutesActivites, duJour)])),
    [parJour, toutesActivites],
  )
  const axe = useMemo((): Axe => {
    const plage = mode === 'service' ? calculerPlageServicesTimeline(servicesSelectionnes) : null
    return { ...(plage ?? { debutMinutes: 0, finMinutes: MINUTES_JOUR }), largeurPx }
  }, [mode, servicesSelectionnes, largeurPx])

  const revision = useMemo(
    () => [toutesActivites, filtreVehicule, debutPeriode.getTime(), finPeriode.getTime(), largeurPx, datesDecouches],
    [toutesActivites, filtreVehicule, debutPeriode, finPeriode, largeurPx, datesDecouches],
  )
  useTimelineViewTransition(zone, mode, revision, servicesDisponibles)

  const { ouverture, setOuverture, ouvrirMenuJour, ouvrirMenuActivite } = useOuverture()
  const [dessin] = useState<Dessin>(() => new Map())
  const selection = useSelection(dessin, [mode, filtreVehicule, +debutPeriode, +finPeriode].join())

  const basculerSelection = useActionStable(selection.basculer)
  const ouvrirJour = useActionStable((date: Date) => onOuvrirJour?.(date))

  function commencerLasso(evenement: MouseEvent) {
    const surBouton = (evenement.target as Element).closest('button')
    if (evenement.button === 0 && !surBouton && ouverture === null) selection.commencerLasso(evenement)
  }

  const dessinerLigne = ({ cle, date, jour, service, nuits }: LigneTimeline) =>
    mode === 'service' && !service ? (
      <LigneNuit
        key={cle}
        date={date}
        onOuvrirJour={onOuvrirJour}
        onContextMenu={ouvrirMenuJour}
        onRetirer={() => void toggleDecouche(carte, jour, false)}
      />
    ) : (
      <ActivityTimelineDay
        key={cle}
        cle={cle}
        date={date}
        nuits={nuits}
        activites={service?.activites ?? parJour.get(jour) ?? AUCUNE_ACTIVITE}
        minutesRepos={service ? undefined : reposParJour.get(jour)}
        service={service}
        axe={axe}
        selectedIds={selection.selection.get(cle) ?? AUCUN_BLOC}
        conges={conges.filter(({ dateDebut, dateFin }) => dateDebut <= jour && jour <= dateFin)}
        note={Boolean(notes[jour])}
        debutPeriode={vueJour ? undefined : debutPeriode}
        afficherPictogrammes={afficherPictogrammes}
        textes={textes}
        dessin={dessin}
        onContextMenu={ouvrirMenuJour}
        onActivityContextMenu={ouvrirMenuActivite}
        onToggleSelection={basculerSelection}
        onOuvrirJour={onOuvrirJour && ouvrirJour}
      />
    )

  return (
    <div ref={cadre} className="w-full">
      {largeurCadre !== undefined && (
        <div style={{ width: facteurZoom > 1 ? largeurPx + LARGEUR_EN_TETE : undefined }}>
          <PictogrammesPartages />
          {mode === 'jour' && <RegleHeures axe={axe} />}
          {/* biome-ignore lint/a11y/noStaticElementInteractions: the keyboard selects block by block */}
          <div
            ref={zone}
            className={cn('relative select-none', selection.rectangle && 'lasso-en-cours')}
            onMouseDown={commencerLasso}
            onMouseMove={selection.etendreLasso}
            onMouseUp={selection.terminerLasso}
            onMouseLeave={selection.terminerLasso}
          >
            {mode === 'jour' && <GrilleJour axe={axe} />}
            {lignes.map(dessinerLigne)}
            {mode === 'jour' && <LigneMaintenant axe={axe} />}
            {selection.rectangle && <RectangleLasso {...selection.rectangle} />}
          </div>
          {mode === 'jour' && <RegleHeures axe={axe} />}
          <div className="sticky left-0" style={{ width: largeurCadre }}>
            {mode === 'service' && servicesSelectionnes.length === 0 && (
              <p className="p-6 text-center text-muted-foreground">{t('pages.timeline.no_service')}</p>
            )}
            <NotesPeriode jours={joursNotes} notes={notes} onOuvrir={(jour) => setOuverture({ quoi: 'note', jour })} />
          </div>
          <InfobulleActivite zone={zone} dessin={dessin} textes={textes} />
        </div>
      )}
      <ResumeSelection dessin={dessin} selection={selection.selection} onEffacer={selection.effacer} />
      {carte && ouverture && (
        <EditionTimeline {...{ carte, ouverture, notes, datesDecouches, onRefresh }} onOuvrir={setOuverture} />
      )}
    </div>
  )
}

function RectangleLasso({ gauche, haut, droite, bas }: Rectangle) {
  return (
    <div
      className="pointer-events-none absolute z-40 border border-primary bg-primary/10"
      style={{ left: gauche, top: haut, width: droite - gauche, height: bas - haut }}
    />
  )
}

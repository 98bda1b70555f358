import { type KeyboardEvent, type MouseEvent, memo, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { cn } from '../controls/classes'
import type { Service } from '../duties/service'
import { cleDateCivile } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import type { PeriodeConges } from '../store/conges'
import { dateNavigationService, ecrireDate, minuteDuJour } from '../texts/dates'
import type { Axe } from './axe'
import { BandesConges } from './BandesConges'
import { BlocActivite } from './BlocActivite'
import { calculerBlocs, type LigneADessiner } from './blocs'
import type { Dessin } from './dessin'
import { EnTeteLigne } from './EnTeteLigne'
import { type EvenementMenu, estToucheMenu, keyboardContextInput } from './evenementMenu'
import { memesProprietes } from './memesProprietes'
import { momentDansBloc, momentSurPiste } from './moments'
import { ReperesService } from './ReperesService'
import type { TextesBlocs } from './textes'
import { identifierTransition } from './transition/identifierTransition'

/** What a row asks of the timeline; the same functions for all rows and for as long as the timeline lives. */
export interface ActionsLigne {
  onContextMenu: (evenement: EvenementMenu, minutes: number, jour: string) => void
  /** The moment is the wall-clock one that was hit. */
  onActivityContextMenu: (evenement: EvenementMenu, activite: ActiviteCarte, moment: Date) => void
  onToggleSelection: (cle: string, idBloc: string) => void
  /** Absent where a row is the only day shown. */
  onOuvrirJour?: (date: Date) => void
}

interface ActivityTimelineDayProps extends ActionsLigne {
  cle: string
  /** Midnight of the day, or the wall-clock start of the duty. */
  date: Date
  nuits: readonly Date[]
  activites: readonly ActiviteCarte[]
  minutesRepos?: LigneADessiner['minutesRepos']
  service?: Service
  axe: Axe
  selectedIds: ReadonlySet<string>
  conges: readonly PeriodeConges[]
  note: boolean
  /** Present where a duty may have begun before what is shown. */
  debutPeriode?: Date
  afficherPictogrammes: boolean
  textes: TextesBlocs
  dessin: Dessin
}

const HAUTEUR_JOUR = 50
const HAUTEUR_SERVICE = 84
const HAUTEUR_NUIT = 15

/** One civil day or one duty: its header and the track with its blocks. */
export const ActivityTimelineDay = memo(function ActivityTimelineDay(props: ActivityTimelineDayProps) {
  const { cle, date, nuits, activites, minutesRepos, service, axe, selectedIds, conges, note, debutPeriode, dessin } =
    props
  const { onContextMenu, onActivityContextMenu, onToggleSelection, onOuvrirJour } = props
  const { t, i18n } = useTranslation()
  const { theme, couleurs } = useParametres()
  const langue = i18n.language

  const enConges = conges.length > 0
  const blocs = useMemo(
    () => calculerBlocs({ date, activites, service, minutesRepos, enConges }, axe, couleurs),
    [date, activites, service, minutesRepos, enConges, axe, couleurs],
  )
  const ligne = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    dessin.set(cle, { element: ligne.current!, blocs })
    return () => {
      dessin.delete(cle)
    }
  }, [dessin, cle, blocs])

  const [dernierArret, setDernierArret] = useState<string>()
  const arret = (blocs.find(({ id }) => id === dernierArret) ?? blocs[0])?.id

  const fin = service && dateNavigationService(service.fin, service.fuseau)
  const bornes = [date, fin ?? date].map(cleDateCivile)
  const nuitsIntermediaires = nuits.filter((nuit) => !bornes.includes(cleDateCivile(nuit)))
  const hauteur = service ? HAUTEUR_SERVICE + HAUTEUR_NUIT * nuitsIntermediaires.length : HAUTEUR_JOUR
  const intitule = fin
    ? [date, fin].map((borne) => ecrireDate(borne, langue, { dateStyle: 'full', timeStyle: 'short' })).join(' → ')
    : ecrireDate(date, langue, { dateStyle: 'full' })

  const trouver = ({ target }: { target: EventTarget }) => {
    const element = (target as Element).closest<HTMLElement>('[data-activity-id]')
    return { element, bloc: blocs.find(({ id }) => id === element?.dataset.activityId) }
  }

  function ouvrirMenu(evenement: MouseEvent) {
    const { element, bloc } = trouver(evenement)
    if (element && bloc) {
      const fraction = (evenement.clientX - element.getBoundingClientRect().left) / bloc.largeur
      onActivityContextMenu(evenement, bloc.activite, momentDansBloc(bloc, fraction, service))
    } else {
      const x = evenement.clientX - evenement.currentTarget.getBoundingClientRect().left
      const moment = momentSurPiste(x, axe, date)
      onContextMenu(evenement, minuteDuJour(moment), cleDateCivile(moment))
    }
  }

  function surTouche(evenement: KeyboardEvent) {
    const { element, bloc } = trouver(evenement)
    if (!element || !bloc) return
    const options = [...evenement.currentTarget.querySelectorAll<HTMLElement>('[data-activity-id]')]
    const rang = options.indexOf(element)
    const rangs: Record<string, number> = {
      ArrowLeft: rang - 1,
      ArrowRight: rang + 1,
      Home: 0,
      End: options.length - 1,
    }
    const suivant = rangs[evenement.key]
    if (suivant !== undefined) options[suivant]?.focus()
    else if (evenement.key === ' ') onToggleSelection(cle, bloc.id)
    else if (evenement.key === 'Enter' || estToucheMenu(evenement)) {
      const moment = dateNavigationService(bloc.heureDebut, bloc.fuseau)
      onActivityContextMenu(keyboardContextInput(evenement), bloc.activite, moment)
    } else return
    evenement.preventDefault()
    evenement.stopPropagation()
  }

  return (
    <div
      ref={ligne}
      className={cn('ligne-timeline', nuits.length > 0 ? 'bg-night/12' : 'hover:bg-foreground/3')}
      style={{ height: hauteur }}
    >
      <EnTeteLigne
        {...{ date, nuits, intitule, service, nuitsIntermediaires, debutPeriode, note, onOuvrirJour, onContextMenu }}
      />
      <div
        role="listbox"
        aria-multiselectable="true"
        aria-label={t('a11y.timelineActivities', { date: intitule })}
        className="relative min-w-0 flex-1"
        onContextMenu={ouvrirMenu}
        onKeyDown={surTouche}
        onFocus={(evenement) => setDernierArret(trouver(evenement).bloc?.id)}
      >
        {service && <ReperesService axe={axe} blocs={blocs} />}
        {blocs.map((bloc) => (
          <BlocActivite
            key={bloc.id}
            bloc={bloc}
            arret={bloc.id === arret}
            selectionne={selectedIds.has(bloc.id)}
            afficherPictogrammes={props.afficherPictogrammes}
            dater={service !== undefined}
            theme={theme}
            textes={props.textes}
            transitionId={identifierTransition(bloc.activite)}
          />
        ))}
        {selectedIds.size > 0 && (
          <div className="pulsation" aria-hidden="true">
            {blocs
              .filter(({ id }) => selectedIds.has(id))
              .map(({ id, positionX, largeur, couleur }) => (
                <div key={id} style={{ left: positionX, width: largeur, ['--couleur' as string]: couleur }} />
              ))}
          </div>
        )}
      </div>
      {/* Beside the list: it may hold activities only. */}
      <BandesConges conges={conges} />
    </div>
  )
}, memesProprietes)

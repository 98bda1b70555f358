import { cn } from '../controls/classes'
import type { Theme } from '../store/parametres'
import { dateNavigationService, ecrireDate } from '../texts/dates'
import type { Bloc } from './blocs'
import { couleurAvecOpacite, obtenirCouleurDateActivite } from './couleurs'
import { Pictogramme } from './pictogrammes'
import { nommerBloc, obtenirTexteActivite, type TextesBlocs } from './textes'

interface BlocActiviteProps {
  bloc: Bloc
  /** Whether the Tab key stops here. */
  arret: boolean
  selectionne: boolean
  afficherPictogrammes: boolean
  /** Whether the row may show several days, so that its blocks tell theirs. */
  dater: boolean
  theme: Theme
  textes: TextesBlocs
  transitionId?: string
}

/** One activity on its track. Pointer and keys are the row's business, which knows the block by its id. */
export function BlocActivite(props: BlocActiviteProps) {
  const { bloc, arret, selectionne, afficherPictogrammes, dater, theme, textes, transitionId } = props
  const { id, activite, nature, couleur, opacite, largeur } = bloc
  const inconnu = nature === 'inconnu'
  const pale = opacite < 0.5
  // Most of a week is long rest: on a white page it is striped, not nearly black.
  const raye = nature === 'longRepos' && theme === 'Light' && !selectionne
  const pictogramme = afficherPictogrammes && bloc.estIllustre && largeur >= 32 && !pale
  const date = dater && largeur >= (afficherPictogrammes ? 88 : 64) && !pale
  const couleurTexte = () => obtenirCouleurDateActivite(couleur, selectionne ? 1 : opacite, theme)

  return (
    <div
      role="option"
      tabIndex={arret ? 0 : -1}
      aria-selected={selectionne}
      aria-label={nommerBloc(bloc, textes)}
      data-activity-id={id}
      data-duration={bloc.dureeMinutes}
      data-type={inconnu ? 'inconnu' : activite.Activite}
      data-timeline-transition-id={transitionId}
      className={cn('bloc-activite', {
        'bloc-pale': pale,
        'bloc-prolonge': bloc.estProlonge,
        'bloc-raye': nature === 'longRepos' && !raye,
        'bloc-raye-clair': raye,
        'bloc-modifie': activite.IsOverride,
        'bloc-selectionne': selectionne,
      })}
      style={{
        left: bloc.positionX,
        width: largeur,
        backgroundPositionX: -bloc.positionX,
        backgroundColor: raye ? undefined : selectionne ? couleur : couleurAvecOpacite(couleur, opacite),
        ['--couleur' as string]: couleur,
      }}
    >
      {(pictogramme || inconnu) && (
        <span className="bloc-contenu" aria-hidden="true" style={inconnu ? { color: couleurTexte() } : undefined}>
          {pictogramme && <Pictogramme nature={nature} />}
          {inconnu && bloc.estIllustre && largeur >= 90 && obtenirTexteActivite(bloc, textes)}
        </span>
      )}
      {date && (
        <span className="bloc-date" aria-hidden="true" style={{ color: couleurTexte() }}>
          {ecrireDate(dateNavigationService(bloc.heureDebut, bloc.fuseau), textes.langue, JOUR_ET_MOIS)}
        </span>
      )}
    </div>
  )
}

const JOUR_ET_MOIS = { day: '2-digit', month: '2-digit' } as const

import { CircleQuestionMark, Coffee, Headset, RefreshCw, Settings, SquareUserRound } from 'lucide-react'
import { type ComponentProps, type ComponentType, lazy } from 'react'
import type { CheminPage } from '../controls/Lien'
import { HistoryRepairSettings } from '../repair/HistoryRepair'
import { type NomIcone, VelmoIcon } from './frame/VelmoIcon'

/** What every page is given; most need none of it. */
export interface PageProps {
  communityInvitationAllowed: boolean
}

export interface PageProgramme {
  /** Its name in the menus. */
  texte: string
  /** What the pointer reads on it, where that says more. */
  bulle?: string
  Icone: ComponentType<Pick<ComponentProps<'svg'>, 'className' | 'aria-hidden'> & { size?: number }>
  Composant: ComponentType<PageProps>
  /** Created anew for each driver. */
  parConducteur?: true
  /** Fills the window, without menu. */
  sansCadre?: true
}

/** The pages of the program: routes, menu and quick actions follow from this table. */
export const PAGES: Readonly<Record<CheminPage, PageProgramme>> = {
  '/': {
    texte: 'common.navigation.items.dashboard',
    Icone: dessin('accueil'),
    Composant: page(async () => (await import('../home/Home')).Home),
    parConducteur: true,
  },
  '/activites': {
    texte: 'common.navigation.items.activities',
    Icone: dessin('horloge'),
    Composant: page(async () => (await import('../activities/Activites')).Activites),
    parConducteur: true,
  },
  '/infractions': {
    texte: 'common.navigation.items.infractions',
    Icone: dessin('alerte'),
    Composant: page(async () => (await import('../infractions/Infractions')).Infractions),
  },
  '/lecture-carte': {
    texte: 'common.navigation.items.read_card',
    Icone: dessin('carte'),
    Composant: page(async () => (await import('../card/LectureCarte')).LectureCarte),
  },
  '/carte': {
    texte: 'common.navigation.items.carte',
    Icone: dessin('epingle'),
    Composant: page(async () => (await import('../map/Carte')).Carte),
    parConducteur: true,
  },
  '/statistiques': {
    texte: 'common.navigation.items.stats',
    Icone: dessin('barres'),
    Composant: page(async () => (await import('../statistics/page/Statistiques')).Statistiques),
  },
  '/frais': {
    texte: 'common.navigation.items.expenses',
    Icone: dessin('euro'),
    Composant: page(async () => (await import('../pay/expenses/Frais')).Frais),
  },
  '/salaire': {
    texte: 'common.navigation.items.salary',
    Icone: dessin('euro'),
    Composant: page(async () => (await import('../pay/Salaire')).Salaire),
  },
  '/selection-conducteur': {
    texte: 'common.titlebar.driver',
    bulle: 'common.titlebar.change_driver',
    Icone: SquareUserRound,
    Composant: page(async () => (await import('./SelectionConducteur')).SelectionConducteur),
    sansCadre: true,
  },
  '/soutien': {
    texte: 'common.titlebar.donate',
    Icone: Coffee,
    Composant: page(async () => (await import('../support/Soutien')).Soutien),
  },
  '/synchronisation': {
    texte: 'common.sidebar.sync.title',
    Icone: RefreshCw,
    Composant: page(async () => (await import('../sync/page/Synchronisation')).Synchronisation),
  },
  '/aide': {
    texte: 'common.navigation.items.help',
    Icone: CircleQuestionMark,
    Composant: page(async () => (await import('../help/Aide')).Aide),
  },
  '/support': {
    texte: 'common.navigation.items.support',
    Icone: Headset,
    Composant: page(async () => (await import('../support/chat/Support')).Support),
  },
  '/parametres': {
    texte: 'pages.settings.title',
    Icone: Settings,
    Composant: page(async () => {
      const { Parametres } = await import('../settings/page/Parametres')
      return () => <Parametres historyRepair={<HistoryRepairSettings />} />
    }),
  },
}

/** A page whose code is fetched when it is first shown. */
function page(charger: () => Promise<ComponentType<PageProps>>) {
  return lazy(async () => ({ default: await charger() }))
}

function dessin(nom: NomIcone): PageProgramme['Icone'] {
  return (props) => <VelmoIcon nom={nom} {...props} />
}

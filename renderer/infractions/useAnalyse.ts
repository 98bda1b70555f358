import { useMemo } from 'react'
import { determinerTransport } from '../analysis/engine/profil'
import type { AnalyseReglementaire } from '../analysis/service'
import { useAnalyseReglementaire } from '../analysis/useAnalyseReglementaire'
import { cleDateCivile } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { obtenirDateHeure } from '../store/dateHeure'
import { chargerActivitesDepuisJson } from '../store/lectureHistorique'
import { parHistorique } from '../store/parHistorique'
import { useChargement } from '../store/useChargement'
import { useRafraichissement } from '../store/useRafraichissement'

/** Why there is nothing to conclude from. `inactive`: a bus driver for whose service no rule is checked. */
export type Obstacle = 'error' | 'loading' | 'noData' | 'inactive'

interface Analyse {
  analyse: AnalyseReglementaire | null
  /** The days on which a record starts: only they can be free of infractions. None while there is an obstacle. */
  joursLus: ReadonlySet<string>
  obstacle: Obstacle | null
  rafraichir: () => void
}

/** The current driver's analysis, and the days that it is about. */
export function useAnalyse(): Analyse {
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { parametres, isLoading } = useParametres()
  const { cleRafraichissement, rafraichir } = useRafraichissement(carte, false)
  const analyse = useAnalyseReglementaire(isLoading ? null : conducteurActuel, parametres, cleRafraichissement)
  const jours = useChargement(
    useMemo(() => (carte ? { carte, cleRafraichissement } : null), [carte, cleRafraichissement]),
    async ({ carte }) => listerJoursLus(await chargerActivitesDepuisJson(carte, { strict: true })),
    'Erreur lors du chargement des activités:',
  )

  if (analyse.etat === 'echec' || jours.etat === 'echec') return { ...RIEN, obstacle: 'error', rafraichir }
  if (analyse.etat === 'en_cours' || jours.etat === 'en_cours') return { ...RIEN, obstacle: 'loading', rafraichir }
  const { valeur } = analyse
  const obstacle = trouverObstacle(valeur)
  return { analyse: valeur, joursLus: obstacle ? AUCUN : jours.valeur, obstacle, rafraichir }
}

function trouverObstacle({ etat, profil }: AnalyseReglementaire): Obstacle | null {
  if (etat === 'sans_donnees') return 'noData'
  return determinerTransport(profil).type === 'hors_perimetre' ? 'inactive' : null
}

const AUCUN: ReadonlySet<string> = new Set()
const RIEN = { analyse: null, joursLus: AUCUN }

const listerJoursLus = parHistorique(
  (historique): ReadonlySet<string> => new Set(historique.map((activite) => cleDateCivile(obtenirDateHeure(activite)))),
)

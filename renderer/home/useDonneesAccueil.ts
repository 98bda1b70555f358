import { useMemo, useReducer } from 'react'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { useAnalyseReglementaire } from '../analysis/useAnalyseReglementaire'
import { useNavigation } from '../period/NavigationContext'
import { useParametres } from '../settings/ParametresContext'
import { calculerStatistiquesAvancees } from '../statistics/calculerStatistiquesAvancees'
import { totaliserPeriode } from '../statistics/statistiquesPeriode'
import { calculerVelmoScore } from '../statistics/velmoScore'
import { useConducteur } from '../store/ConducteurContext'
import { chargerHistoriqueCorrige } from '../store/historiqueCorrige'
import type { Historique } from '../store/parHistorique'
import { useChargement } from '../store/useChargement'
import { useDecouchesScore } from '../store/useDecouchesScore'
import { useRafraichissement } from '../store/useRafraichissement'

export type DonneesAccueil = ReturnType<typeof useDonneesAccueil>

/** All that the home page loads of its driver. */
export function useDonneesAccueil() {
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { heureDebutNuit, heureFinNuit, exemptRSE, parametres, isLoading: reglagesEnCours } = useParametres()
  const { dateDebut, dateFin } = useNavigation()
  const decouches = useDecouchesScore(carte)
  const { cleRafraichissement, rafraichir } = useRafraichissement(carte, false)
  const [edition, relireApresEdition] = useReducer(plusUn, 0)
  const [essai, recommencer] = useReducer(plusUn, 0)

  // The history holds every period: another one shows at once, and the file is only looked at again behind it. So it is
  // after a card read or a download: the driver may be writing a note, which would go with the days on the screen.
  const lecture = useChargement(
    useMemo(() => (carte ? { carte, essai } : null), [carte, essai]),
    ({ carte }) => lireHistorique(carte),
    'Erreur lors du chargement des activités:',
    `${cleRafraichissement} ${edition} ${dateDebut.getTime()} ${dateFin.getTime()}`,
  )
  const { historique, lisible } = lecture.etat === 'pret' ? lecture.valeur : AUCUNE_LECTURE
  // What comes next would only hold up the driver's days: the analysis reads the same long file again.
  const historiqueLu = lecture.etat !== 'en_cours'
  const statistiquesCiviles = useMemo(
    () => totaliserPeriode(lisible, dateDebut, dateFin, heureDebutNuit, heureFinNuit),
    [lisible, dateDebut, dateFin, heureDebutNuit, heureFinNuit],
  )

  const analyse = useAnalyseReglementaire(
    historiqueLu && !reglagesEnCours ? conducteurActuel : null,
    parametres,
    cleRafraichissement,
  )
  const analyseCourante = analyse.etat === 'pret' ? analyse.valeur : null

  const score = useChargement(
    useMemo(
      () =>
        carte && analyseCourante
          ? { carte, evenements: analyseCourante.evenements, heureDebutNuit, heureFinNuit, exemptRSE }
          : null,
      [carte, analyseCourante, heureDebutNuit, heureFinNuit, exemptRSE],
    ),
    async ({ carte, evenements }) => {
      const carriere = await calculerStatistiquesAvancees(carte, heureDebutNuit, heureFinNuit)
      return calculerVelmoScore(carriere, evenements, exemptRSE, decouches)
    },
    'Erreur lors du calcul du score:',
    decouches,
  )

  return {
    historique: historique ?? AUCUN,
    isLoadingActivites: !historiqueLu,
    activitesEnErreur: lecture.etat === 'echec' || !historique,
    statistiquesCiviles,
    analyseCourante,
    velmoScore: score.etat === 'pret' ? score.valeur : null,
    decouches,
    rafraichir() {
      rafraichir()
      recommencer()
    },
    /** For what the driver changed on this page: what is on the screen stays until the new history is there. */
    relireApresEdition,
  }
}

const plusUn = (nombre: number) => nombre + 1

/** Of a damaged history nothing is shown, but the days that can be read still count. */
async function lireHistorique(carte: NumeroCarte): Promise<{ historique: Historique | null; lisible: Historique }> {
  try {
    const historique = await chargerHistoriqueCorrige(carte, { strict: true })
    return { historique, lisible: historique }
  } catch (erreur) {
    console.error('Erreur lors du chargement des activités:', erreur)
    return { historique: null, lisible: await chargerHistoriqueCorrige(carte) }
  }
}

const AUCUN: Historique = []
const AUCUNE_LECTURE = { historique: AUCUN, lisible: AUCUN }

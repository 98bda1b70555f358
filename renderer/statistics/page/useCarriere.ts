/*
 * Loads a career in steps, so that the page can show the figures before the slower parts are
 * ready. The settings come first, then the figures. Once those have been drawn, the regulatory
 * analysis and the ranking may start, and the score follows from the analysis. A step that still
 * lacks its input gets null in its place, and a new value further up sends the later steps back to
 * waiting.
 */
import { useEffect, useMemo, useState } from 'react'
import { useAnalyseReglementaire } from '../../analysis/useAnalyseReglementaire'
import { trackingService } from '../../server/usage/trackingService'
import { useParametres } from '../../settings/ParametresContext'
import { useConducteur } from '../../store/ConducteurContext'
import { useChargement } from '../../store/useChargement'
import { useDecouchesScore } from '../../store/useDecouchesScore'
import { useRafraichissement } from '../../store/useRafraichissement'
import { calculerStatistiquesAvancees } from '../calculerStatistiquesAvancees'
import { calculerVelmoScore } from '../velmoScore'

/** A driver's career, then what takes longer: his score, and his place among all drivers. */
export function useCarriere() {
  const { conducteurActuel, numeroCarteActuel: carte } = useConducteur()
  const { heureDebutNuit, heureFinNuit, exemptRSE, parametres, isLoading: reglagesEnCours } = useParametres()
  const decouches = useDecouchesScore(carte)
  const { cleRafraichissement, rafraichir } = useRafraichissement(carte, false)

  // The request stays null while the settings load, so no figures are asked for with night hours
  // that aren't known yet. The loader doesn't read the refresh key, but a new key makes a new
  // request object, and the memo keeps that object the same through other renders.
  const lecture = useChargement(
    useMemo(
      () => (reglagesEnCours ? null : { carte, heureDebutNuit, heureFinNuit, cleRafraichissement }),
      [reglagesEnCours, carte, heureDebutNuit, heureFinNuit, cleRafraichissement],
    ),
    ({ carte, heureDebutNuit, heureFinNuit }) =>
      // Without a driver the figures would be those of any file that lies beside the drivers' folders.
      calculerStatistiquesAvancees(carte, heureDebutNuit, heureFinNuit, carte ? undefined : [], true),
    'Erreur lors du chargement des statistiques:',
  )
  const statistiques = lecture.etat === 'pret' ? lecture.valeur : null

  const dessinees = useApresDessin(statistiques)
  // Held back by a null driver until the figures have been drawn.
  const analyse = useAnalyseReglementaire(dessinees ? conducteurActuel : null, parametres, cleRafraichissement)
  const evenements = analyse.etat === 'pret' ? analyse.valeur.evenements : null
  // An empty list of events is truthy, so a driver without any event gets a score too. Only a
  // missing analysis leaves it null.
  const score = useMemo(
    () => dessinees && evenements && calculerVelmoScore(dessinees, evenements, exemptRSE, decouches),
    [dessinees, evenements, exemptRSE, decouches],
  )
  const classement = useChargement(
    useMemo(() => (carte && dessinees ? { carte } : null), [carte, dessinees]),
    ({ carte }) => trackingService.getGlobalRanking(carte),
    'Erreur lors du chargement du classement:',
  )

  return {
    etat: lecture.etat,
    statistiques,
    score,
    scoreEnEchec: analyse.etat === 'echec',
    classement: classement.etat === 'pret' ? classement.valeur : null,
    rafraichir,
  }
}

/** The value once it stands on the screen: the analysis would hold up its first picture. */
function useApresDessin<T extends object>(valeur: T | null): T | null {
  const [dessinee, setDessinee] = useState<T | null>(null)
  // A frame callback runs before the browser paints. The timeout set inside it runs after that,
  // when the picture can be on the screen.
  useEffect(() => {
    let minuterie: ReturnType<typeof setTimeout>
    const trame = requestAnimationFrame(() => {
      minuterie = setTimeout(() => setDessinee(valeur))
    })
    // Stops whichever of the two is pending when the value changes or the page closes. Clearing a
    // timeout that was never set does nothing.
    return () => {
      cancelAnimationFrame(trame)
      clearTimeout(minuterie)
    }
  }, [valeur])
  // Compared by identity: as soon as a new value arrives, the old one no longer matches and the
  // result is null in that same render, before the effect runs.
  return dessinee === valeur ? valeur : null
}

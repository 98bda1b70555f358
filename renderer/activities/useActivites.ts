import type { TFunction } from 'i18next'
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { mesurerPeriode } from '../duties/mesures'
import { listerAnnees } from '../period/annees'
import { useNavigation } from '../period/NavigationContext'
import { useParametres } from '../settings/ParametresContext'
import { useConducteur } from '../store/ConducteurContext'
import { chargerHistoriqueCorrige } from '../store/historiqueCorrige'
import type { Historique } from '../store/parHistorique'
import { useChargement } from '../store/useChargement'
import { useRafraichissement } from '../store/useRafraichissement'
import { type CleType, construireLignes } from './lignes'

/** The rows of the period that the pages show, and what there is to choose from. */
export function useActivites() {
  const { t, i18n } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const { dateDebut, dateFin } = useNavigation()
  const { couleurs } = useParametres()
  const { cleRafraichissement, rafraichir } = useRafraichissement(carte, false)

  // The history holds every period: another one shows at once, and the file is only looked at again behind it.
  const lecture = useChargement(
    useMemo(() => (carte ? { carte, cleRafraichissement } : null), [carte, cleRafraichissement]),
    ({ carte }) => chargerHistoriqueCorrige(carte, { strict: true }),
    'Erreur lors du chargement des activités:',
    `${dateDebut.getTime()} ${dateFin.getTime()}`,
  )
  const historique = lecture.etat === 'pret' ? lecture.valeur : AUCUN

  const mesures = useMemo(() => mesurerPeriode(historique, dateDebut, dateFin), [historique, dateDebut, dateFin])
  const activites = useMemo(() => mesures.map(({ activite }) => activite), [mesures])
  // biome-ignore lint/correctness/useExhaustiveDependencies: the texts change with the language
  const lignes = useMemo(
    () => construireLignes(historique, mesures, couleurs, creerNommage(t)),
    [historique, mesures, couleurs, i18n.language],
  )
  const plaques = useMemo(() => listerPlaques(activites), [activites])
  const annees = useMemo(() => listerAnnees(historique, []), [historique])
  return { etat: carte ? lecture.etat : 'pret', activites, lignes, plaques, annees, rafraichir } as const
}

const AUCUN: Historique = []

/** Writes each type once: looking up a text takes longer than drawing its row. */
function creerNommage(t: TFunction) {
  const noms = new Map<string, string>()
  return ({ Activite: libelle = '' }: ActiviteCarte, cleType: CleType | undefined): string => {
    const cle = `${cleType} ${libelle}`
    let nom = noms.get(cle)
    if (nom === undefined) {
      const activity = cleType ? t(cleType) : libelle
      nom = /^saisie manuelle\s*:/i.test(libelle) ? t('pages.timeline.manual_activity', { activity }) : activity
      noms.set(cle, nom)
    }
    return nom
  }
}

/** The registrations as they are written, each form of its own. */
const listerPlaques = (activites: readonly ActiviteCarte[]): string[] =>
  [...new Set(activites.flatMap(({ Vehicule }) => Vehicule?.Immatriculation || []))].sort()

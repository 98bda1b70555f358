import { useMemo, useReducer } from 'react'
import { useTranslation } from 'react-i18next'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import { chargerConges, type PeriodeConges } from '../store/conges'
import { domainesPeriodeSalaire } from '../store/evenements'
import { chargerHistoriqueCorrige } from '../store/historiqueCorrige'
import type { Historique } from '../store/parHistorique'
import type { GrilleSalaire } from '../store/salaire'
import { useChargement } from '../store/useChargement'
import { useRafraichissement } from '../store/useRafraichissement'
import { type SourceFrais, sourceFraisSalaire } from './calculerSalaire'
import { calculerDonneesPeriode } from './donneesPeriode'
import { fraisSimples, tarifsFraisExistants } from './expenses/fraisSimples'
import { useFrais } from './expenses/useFrais'

const SANS_HISTORIQUE: Historique = []
const SANS_CONGES: PeriodeConges[] = []

/** What the period shown brings to the driver's pay: his hours and his expenses. */
export function usePeriodeSalaire(carte: NumeroCarte | null, grille: GrilleSalaire | null) {
  const { dateDebut, dateFin } = useNavigation()
  const { heureDebutNuit, heureFinNuit } = useParametres()
  const { cleRafraichissement, rafraichir } = useRafraichissement(carte, true, domainesPeriodeSalaire)
  const [revisionConges, relireConges] = useReducer((nombre: number) => nombre + 1, 0)

  // All three answers hold for every period: another one shows at once.
  const demande = useMemo(() => (carte ? { carte } : null), [carte])
  const historique = useChargement(
    demande,
    ({ carte }) => chargerHistoriqueCorrige(carte, { strict: true }),
    'Erreur lors du chargement des données de période:',
    cleRafraichissement,
  )
  const lectureConges = useChargement(
    demande,
    ({ carte }) => chargerConges(carte),
    'Erreur lors du chargement des congés:',
    `${cleRafraichissement} ${revisionConges}`,
  )
  const frais = useFrais(carte)

  const activites = historique.etat === 'pret' ? historique.valeur : SANS_HISTORIQUE
  const conges = lectureConges.etat === 'pret' ? lectureConges.valeur : SANS_CONGES
  const donnees = useMemo(
    () => calculerDonneesPeriode(activites, dateDebut, dateFin, conges, heureDebutNuit, heureFinNuit),
    [activites, dateDebut, dateFin, conges, heureDebutNuit, heureFinNuit],
  )
  return {
    /** Null when the history cannot be read: that is not the same as no work. */
    donnees: historique.etat === 'echec' ? null : donnees,
    conges,
    relireConges,
    sourceFrais: useSourceFrais(carte, frais, grille),
    rafraichir() {
      rafraichir()
      frais.relire()
    },
  }
}

function useSourceFrais(
  carte: NumeroCarte | null,
  { registre, propositions }: ReturnType<typeof useFrais>,
  grille: GrilleSalaire | null,
): SourceFrais {
  const { t } = useTranslation()
  const { dateDebut, dateFin } = useNavigation()
  return useMemo(() => {
    const bloquer = (texte: string): SourceFrais => ({
      mode: 'bloque',
      national: 0,
      international: 0,
      erreur: t(texte),
    })
    if (!carte) return bloquer('desktop.expenses.selectDriver')
    if (registre.etat === 'echec' || propositions.etat === 'echec') return bloquer('desktop.salary.expensesUnreadable')
    if (registre.etat === 'en_cours' || propositions.etat === 'en_cours') return bloquer('desktop.expenses.loading')
    try {
      // The grid as it is on the page, saved or not, prices what was detected.
      const vue = fraisSimples(registre.valeur.registre, propositions.valeur, tarifsFraisExistants(grille ?? {}))
      const dernierJour = new Date(dateFin.getTime() - 1)
      return sourceFraisSalaire(vue, cleDateCivile(dateDebut), cleDateCivile(dernierJour))
    } catch (erreur) {
      console.error('Frais de la période:', erreur)
      return bloquer('desktop.salary.expensesInvalid')
    }
  }, [carte, registre, propositions, grille, dateDebut, dateFin, t])
}

import { useEffect, useMemo, useReducer, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { useDialog } from '../dialogs/DialogProvider'
import { concerneDonnees, ecouter } from '../store/evenements'
import {
  chargerProfilsSalaire,
  chargerSalaire,
  type GrilleSalaire,
  type ProfilsSalaire,
  reinitialiserSalaire,
  sauvegarderProfil,
  sauvegarderSalaire,
  supprimerProfil,
} from '../store/salaire'
import { useChargement } from '../store/useChargement'

export type ReglagesSalaire = ReturnType<typeof useGrilleSalaire>

/** A value that was put back is no change; nor is a field that now says nothing, or no, where there was none. */
const sontEgales = (a: GrilleSalaire | null, b: GrilleSalaire | null) =>
  (Object.keys({ ...a, ...b }) as (keyof GrilleSalaire)[]).every((champ) => (a?.[champ] || 0) === (b?.[champ] || 0))

const plusUn = (nombre: number) => nombre + 1
const AUCUN: ProfilsSalaire = {}

/** The pay grid that the page shows and the driver changes, and his profiles; without a driver those of the computer. */
export function useGrilleSalaire(carte: NumeroCarte | null) {
  const { t } = useTranslation()
  const { showNotification } = useDialog()
  const [essai, recommencer] = useReducer(plusUn, 0)
  const [revision, relire] = useReducer(plusUn, 0)
  const [revisionProfils, relireProfils] = useReducer(plusUn, 0)
  useEffect(
    () =>
      ecouter('velmora:data-refreshed', (evenement) => {
        const grilleRecue = evenement.detail?.domaines?.includes('salaire')
        if (grilleRecue && concerneDonnees(evenement, carte, ['salaire'])) relire()
      }),
    [carte],
  )

  const demande = useMemo(() => ({ carte, essai }), [carte, essai])
  const lecture = useChargement(
    demande,
    ({ carte }) => chargerSalaire(carte, { strict: true }),
    'Erreur lors du chargement des salaire:',
    revision,
  )
  const profils = useChargement(
    demande,
    ({ carte }) => chargerProfilsSalaire(carte),
    'Erreur lors du chargement des profils de salaire:',
    `${revision} ${revisionProfils}`,
  )

  // What the driver changes stays here until he saves it; a grid from another computer replaces it.
  const [grille, setGrille] = useState<GrilleSalaire | null>(null)
  const [enregistree, setEnregistree] = useState(grille)
  useEffect(() => {
    if (lecture.etat !== 'pret') return
    setGrille(lecture.valeur)
    setEnregistree(lecture.valeur)
  }, [lecture])

  const [enCours, setEnCours] = useState(false)
  const [echec, setEchec] = useState<{ ou: 'grille' | 'profils'; texte: string } | null>(null)
  /** Answers whether it worked; if not, the page says so where the driver pressed. */
  async function executer(ou: 'grille' | 'profils', texte: string, action: () => Promise<void>): Promise<boolean> {
    setEnCours(true)
    setEchec(null)
    try {
      await action()
      return true
    } catch (erreur) {
      console.error(`${texte}:`, erreur)
      setEchec({ ou, texte: t(texte) })
      return false
    } finally {
      setEnCours(false)
    }
  }
  const lireEchec = (ou: 'grille' | 'profils') => (echec?.ou === ou ? echec.texte : '')

  return {
    grille,
    setGrille,
    modifiee: !sontEgales(grille, enregistree),
    mettreAJourConfig: (changement: Partial<GrilleSalaire>) =>
      setGrille((actuelle) => actuelle && { ...actuelle, ...changement }),
    profils: profils.etat === 'pret' ? profils.valeur : AUCUN,
    enCours,
    recommencer,
    echecChargement: lecture.etat === 'echec' ? t('pages.salaire.error_load') : '',
    echecGrille: lireEchec('grille'),
    echecProfils: lireEchec('profils'),

    async sauvegarder() {
      if (!grille) return
      const sauvee = await executer('grille', 'pages.salaire.error_save', () => sauvegarderSalaire(grille, carte))
      if (!sauvee) return
      setEnregistree(grille)
      showNotification({ type: 'success', title: t('pages.settings.success_msg'), message: '' })
    },
    async reinitialiser() {
      if (await executer('grille', 'pages.salaire.error_reset', () => reinitialiserSalaire(carte))) relire()
    },
    async enregistrerProfil(nom: string): Promise<boolean> {
      if (!grille) return false
      const sauve = await executer('profils', 'pages.salaire.error_save', () => sauvegarderProfil(nom, grille, carte))
      if (sauve) relireProfils()
      return sauve
    },
    async effacerProfil(nom: string): Promise<boolean> {
      const efface = await executer('profils', 'pages.salaire.error_save', () => supprimerProfil(nom, carte))
      if (efface) relireProfils()
      return efface
    },
  }
}

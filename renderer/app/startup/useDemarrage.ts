import { startTransition, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { type CheminPage, useNaviguer } from '../../controls/Lien'
import { SecurityService } from '../../server/bans/SecurityService'
import { trackingService } from '../../server/usage/trackingService'
import { useParametres } from '../../settings/ParametresContext'
import { useConducteur } from '../../store/ConducteurContext'
import { detecterConducteursDisponibles, ouvrirConducteur } from '../../store/conducteurs'
import { chargerActivitesDepuisJson } from '../../store/lectureHistorique'
import { chargerParametresGlobaux, type ParametresEnregistres } from '../../store/parametres'
import { traduireEchec } from '../../texts/traduireEchec'
import { preparerNoteDeMiseAJour, publicReleaseNotes } from '../../updates/notesDeVersion'
import { checkMigrationStatus, isMigrationComplete } from '../migration/migration'

export type EtatDemarrage =
  | { etape: 'chargement' }
  | { etape: 'echec'; message: string }
  | { etape: 'questionnaire' }
  /** The pages show, without a driver, under the offer to take over earlier data. */
  | { etape: 'migration' }
  | { etape: 'pages' }

/** Leads each installation to its right first page. */
export function useDemarrage() {
  const naviguer = useNaviguer()
  const { setConducteurActuel } = useConducteur()
  const { rechargerParametres } = useParametres()
  const [etat, setEtat] = useState<EtatDemarrage>({ etape: 'chargement' })
  const [showReleaseNotes, setShowReleaseNotes] = useState(false)
  const releaseNotesPreparation = useRef<Promise<void>>(undefined)
  /** Not asked again before the next start, even when the answer could not be stored; a second click changes nothing. */
  const reglee = useRef({ migration: false, questionnaire: false })

  async function initializeApp(): Promise<void> {
    // Everything is made ready meanwhile; nothing shows before it is known who is banned.
    const listesConnues = SecurityService.initialize()
    try {
      const [migration, estMigree, globaux] = await Promise.all([
        checkMigrationStatus(),
        isMigrationComplete(),
        chargerParametresGlobaux(),
      ])
      releaseNotesPreparation.current ??= estNoteAMontrer(globaux).then(setShowReleaseNotes)
      await releaseNotesPreparation.current
      if (migration.needsMigration && !estMigree && !reglee.current.migration) {
        await listesConnues
        return setEtat({ etape: 'migration' })
      }
      if (globaux.questionnaireRempli !== true && !reglee.current.questionnaire) {
        await listesConnues
        return setEtat({ etape: 'questionnaire' })
      }
      const conducteurs = await detecterConducteursDisponibles()
      await ouvrirPremierePage(conducteurs)
      await listesConnues
      // The router changes pages in a transition: outside one, the page of the old address would show first.
      startTransition(() => setEtat({ etape: 'pages' }))
      void enregistrerInstallation()
      if (globaux.accepteStatistiques === true) {
        trackingService.trackDriverFoldersCount(conducteurs.length).catch(console.error)
      }
    } catch (erreur) {
      console.error("Erreur lors de l'initialisation:", erreur)
      const message =
        erreur instanceof Error ? traduireEchec(erreur) : "Une erreur est survenue lors de l'initialisation"
      setEtat({ etape: 'echec', message })
    }
  }

  async function ouvrirPremierePage([premier, ...autres]: NumeroCarte[]): Promise<void> {
    if (!premier) return remplacerPage('/lecture-carte')
    if (autres.length > 0) return remplacerPage('/selection-conducteur')
    // Years of records take longer than all that stands between here and the page that shows them.
    void chargerActivitesDepuisJson(premier)
    await setConducteurActuel(await ouvrirConducteur(premier))
  }

  async function remplacerPage(chemin: CheminPage): Promise<void> {
    if (location.hash !== `#${chemin}`) await naviguer(chemin, { replace: true })
  }

  /** The settings files may have changed under the pages. */
  async function recommencer(): Promise<void> {
    setEtat({ etape: 'chargement' })
    await rechargerParametres()
    await initializeApp()
  }

  const demarrer = useEffectEvent(initializeApp)
  useEffect(() => void demarrer(), [])

  return {
    etat,
    showReleaseNotes,
    fermerNotes: () => setShowReleaseNotes(false),
    async terminerQuestionnaire() {
      if (reglee.current.questionnaire) return
      reglee.current.questionnaire = true
      setEtat({ etape: 'chargement' })
      await enregistrerInstallation()
      await recommencer()
    },
    async terminerMigration() {
      if (reglee.current.migration) return
      reglee.current.migration = true
      await recommencer()
    },
    reessayer: recommencer,
  }
}

async function estNoteAMontrer(globaux: ParametresEnregistres): Promise<boolean> {
  try {
    return await preparerNoteDeMiseAJour(publicReleaseNotes.version, globaux, publicReleaseNotes.fr.length > 0)
  } catch (erreur) {
    console.warn('[App] Notes de version indisponibles', erreur)
    return false
  }
}

const enregistrerInstallation = () => trackingService.registerInstallation().catch(console.error)

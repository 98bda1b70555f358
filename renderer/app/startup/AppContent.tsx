import { Suspense, useEffect, useEffectEvent, useState } from 'react'
import { useNavigate } from 'react-router'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { useDialog } from '../../dialogs/DialogProvider'
import { HistoryRepair, type HistoryRepairPriority } from '../../repair/HistoryRepair'
import { BannedPage } from '../../server/bans/BannedPage'
import { retryPendingCardCountries } from '../../server/usage/paysCarte'
import { useConducteur } from '../../store/ConducteurContext'
import { ecouter } from '../../store/evenements'
import { CampaignInvitation } from '../../support/CampaignInvitation'
import { ReleaseNotesDialog } from '../../updates/notesDeVersion'
import { UpdateDialog } from '../../updates/UpdateDialog'
import { EcranErreur } from '../frame/EcranErreur'
import { MigrationDialog } from '../migration/MigrationDialog'
import { Questionnaire } from '../questionnaire/Questionnaire'
import { Pages } from '../routes'
import { useControleQuotidien } from './controleQuotidien'
import { useBannissement } from './useBannissement'
import { useDemarrage } from './useDemarrage'
import { useDialogueMiseAJour } from './useDialogueMiseAJour'
import { useDureeUtilisation } from './useDureeUtilisation'
import { useJoursActifs } from './useJoursActifs'

/** What fills the window: the start-up and its questions, a notice that replaces everything, or the pages. */
export function AppContent() {
  const { conducteurActuel: conducteur, numeroCarteActuel: carte } = useConducteur()
  const { isDialogOpen, hasNotification } = useDialog()
  const demarrage = useDemarrage()
  const { etat, showReleaseNotes } = demarrage
  const enChargement = etat.etape === 'chargement'
  const showMigration = etat.etape === 'migration'
  const bannedInfo = useBannissement(conducteur, enChargement)
  const miseAJour = useDialogueMiseAJour({ enChargement, estDemarre: etat.etape === 'pages' })
  const [historyRepairPriority, setHistoryRepairPriority] = useState<HistoryRepairPriority | null>(null)
  const [communityAllowed, setCommunityAllowed] = useState(false)
  const historyRevision = useRevisionHistorique()

  useControleQuotidien()
  useDureeUtilisation()
  useEnvoisEnAttente()
  useCarteInseree()
  useJoursActifs(etat.etape === 'pages' && !bannedInfo && conducteur !== null)

  if (enChargement) return <LoadingScreen />
  if (bannedInfo) return <BannedPage message={bannedInfo.publicMessage} />
  if (etat.etape === 'echec') {
    return (
      <main className="grid min-h-screen place-items-center">
        <EcranErreur message={etat.message} onReessayer={demarrage.reessayer} />
      </main>
    )
  }
  if (etat.etape === 'questionnaire') return <Questionnaire onComplete={demarrage.terminerQuestionnaire} />

  const { infosDialogue, showUpdateDialog } = miseAJour
  const estHistoriqueTranquille = historyRepairPriority?.card === carte && !historyRepairPriority.active
  const invitationsAllowed = miseAJour.laissePlace && !showMigration && !showReleaseNotes && estHistoriqueTranquille
  return (
    <>
      {showMigration && <MigrationDialog onComplete={demarrage.terminerMigration} />}
      {showReleaseNotes && !showMigration && <ReleaseNotesDialog onClose={demarrage.fermerNotes} />}
      {infosDialogue && (
        <UpdateDialog
          key={miseAJour.cle}
          open={showUpdateDialog && !showReleaseNotes && !showMigration}
          onOpenChange={miseAJour.onOpenChange}
          updateInfo={infosDialogue}
          currentVersion={miseAJour.currentVersion}
          alreadyDownloaded={miseAJour.alreadyDownloaded}
        />
      )}
      {!showMigration && !showReleaseNotes && !showUpdateDialog && (
        <HistoryRepair onPriorityChange={setHistoryRepairPriority} />
      )}
      <Suspense fallback={<LoadingScreen />}>
        <Pages key={historyRevision} communityInvitationAllowed={communityAllowed && invitationsAllowed} />
        <CampaignInvitation
          driver={conducteur}
          ready={!showMigration}
          allowed={invitationsAllowed && !isDialogOpen && !hasNotification}
          onCommunityAllowedChange={setCommunityAllowed}
        />
      </Suspense>
    </>
  )
}

/** Changes when a repair has replaced the history: every page is created anew. */
function useRevisionHistorique(): number {
  const [revision, setRevision] = useState(0)
  useEffect(() => ecouter('velmora:history-repaired', () => setRevision((actuelle) => actuelle + 1)), [])
  return revision
}

function useEnvoisEnAttente(): void {
  useEffect(() => {
    const reprendre = () => void retryPendingCardCountries()
    reprendre()
    window.addEventListener('online', reprendre)
    return () => window.removeEventListener('online', reprendre)
  }, [])
}

/** A card put into the reader while the program waits in the tray. */
function useCarteInseree(): void {
  const naviguer = useNavigate()
  const ouvrirLecture = useEffectEvent(() => void naviguer('/lecture-carte'))
  useEffect(() => {
    hostBridge.tray.onCardInserted(() => ouvrirLecture())
    return () => hostBridge.tray.removeCardInsertedListener()
  }, [])
}

import { Suspense, useEffect, useEffectEvent, useState } from 'react'
import { useNaviguer } from '../../controls/Lien'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { useDialog } from '../../dialogs/DialogProvider'
import { isFormOpen } from '../../dialogs/typing'
import { HistoryRepair, type HistoryRepairPriority } from '../../repair/HistoryRepair'
import { BannedPage } from '../../server/bans/BannedPage'
import { retryPendingCardCountries } from '../../server/usage/paysCarte'
import { useConducteur } from '../../store/ConducteurContext'
import { ecouter } from '../../store/evenements'
import { CampaignInvitation } from '../../support/CampaignInvitation'
import { ReleaseNotesDialog } from '../../updates/notesDeVersion'
import { UpdateDialog } from '../../updates/UpdateDialog'
import { EcranErreur } from '../frame/EcranErreur'
import { PleineFenetre } from '../frame/PleineFenetre'
import { MigrationDialog } from '../migration/MigrationDialog'
import { Questionnaire } from '../questionnaire/Questionnaire'
import { Pages } from '../routes'
import { useControleQuotidien } from './controleQuotidien'
import { useBannissement } from './useBannissement'
import { useDemarrage } from './useDemarrage'
import { useDialogueMiseAJour } from './useDialogueMiseAJour'
import { useDonneesEndommagees } from './useDonneesEndommagees'
import { useDureeUtilisation } from './useDureeUtilisation'
import { useJoursActifs } from './useJoursActifs'

/** What fills the window: the start-up and its questions, a notice that replaces everything, or the pages. */
export function AppContent() {
  const { conducteurActuel: conducteur, numeroCarteActuel: carte } = useConducteur()
  const { isDialogOpen, hasNotification } = useDialog()
  const demarrage = useDemarrage()
  const { etat, showReleaseNotes } = demarrage
  const enChargement = etat.etape === 'chargement'
  const bannedInfo = useBannissement(conducteur, enChargement)
  const miseAJour = useDialogueMiseAJour({ enChargement, estDemarre: etat.etape === 'pages' })
  const [historyRepairPriority, setHistoryRepairPriority] = useState<HistoryRepairPriority | null>(null)
  const [communityAllowed, setCommunityAllowed] = useState(false)
  const historyRevision = useRevisionHistorique()

  useControleQuotidien()
  useDonneesEndommagees()
  useDureeUtilisation()
  useEnvoisEnAttente()
  useCarteInseree()
  useJoursActifs(etat.etape === 'pages' && !bannedInfo && conducteur !== null)

  if (enChargement) return <LoadingScreen />
  if (bannedInfo) {
    return (
      <PleineFenetre>
        <BannedPage message={bannedInfo.publicMessage} />
      </PleineFenetre>
    )
  }
  if (etat.etape === 'echec') {
    return (
      <PleineFenetre>
        <main className="grid min-h-full place-items-center">
          <EcranErreur message={etat.message} onReessayer={demarrage.reessayer} />
        </main>
      </PleineFenetre>
    )
  }
  if (etat.etape === 'questionnaire') {
    return (
      <PleineFenetre>
        <Questionnaire onComplete={demarrage.terminerQuestionnaire} />
      </PleineFenetre>
    )
  }

  const { infosDialogue, showUpdateDialog } = miseAJour
  const devant = premier({
    migration: etat.etape === 'migration',
    notes: showReleaseNotes,
    miseAJour: showUpdateDialog,
  })
  const estHistoriqueTranquille = historyRepairPriority?.card === carte && !historyRepairPriority.active
  const invitationsAllowed = devant === null && miseAJour.laissePlace && estHistoriqueTranquille
  return (
    <>
      {devant === 'migration' && <MigrationDialog onComplete={demarrage.terminerMigration} />}
      {devant === 'notes' && <ReleaseNotesDialog onClose={demarrage.fermerNotes} />}
      {infosDialogue && (
        <UpdateDialog
          key={miseAJour.cle}
          open={devant === 'miseAJour'}
          onOpenChange={miseAJour.onOpenChange}
          updateInfo={infosDialogue}
          currentVersion={miseAJour.currentVersion}
          alreadyDownloaded={miseAJour.alreadyDownloaded}
          relireOffre={miseAJour.relireOffre}
          onOccupee={miseAJour.noterOccupee}
        />
      )}
      {devant === null && <HistoryRepair onPriorityChange={setHistoryRepairPriority} />}
      <Suspense fallback={<LoadingScreen />}>
        <Pages key={historyRevision} communityInvitationAllowed={communityAllowed && invitationsAllowed} />
        <CampaignInvitation
          driver={conducteur}
          ready={devant !== 'migration'}
          allowed={invitationsAllowed && !isDialogOpen && !hasNotification}
          onCommunityAllowedChange={setCommunityAllowed}
        />
      </Suspense>
    </>
  )
}

/** What stands in front of the pages: one at a time, the first that is due. */
function premier<Nom extends string>(dus: Record<Nom, boolean>): Nom | null {
  return (Object.keys(dus) as Nom[]).find((nom) => dus[nom]) ?? null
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
  const naviguer = useNaviguer()
  const ouvrirLecture = useEffectEvent(() => {
    if (!isFormOpen()) void naviguer('/lecture-carte')
  })
  useEffect(() => {
    hostBridge.tray.onCardInserted(() => ouvrirLecture())
    return () => hostBridge.tray.removeCardInsertedListener()
  }, [])
}

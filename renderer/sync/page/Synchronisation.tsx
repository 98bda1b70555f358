import { CloudCog } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { errorMessage } from '../../../shared/errorMessage'
import { EnTetePage } from '../../controls/EnTetePage'
import { useDialog } from '../../dialogs/DialogProvider'
import { ecouter } from '../../store/evenements'
import { SyncDashboard } from '../dashboard/SyncDashboard'
import { encryptionService } from '../encryption/EncryptionService'
import { useSync } from '../SyncContext'
import { syncService } from '../SyncService'
import { useTextes } from '../textes'
import { CarteConnexion } from './CarteConnexion'
import { CleRecuperation } from './CleRecuperation'
import { enregistrerCle } from './enregistrerCle'
import { ImportCle } from './ImportCle'
import { SauvegardeObligatoire } from './SauvegardeObligatoire'

const ONBOARDING = 'velmora_sync_onboarding_done'

/** The account: signing in, keeping its key, and what goes up and down. */
export function Synchronisation() {
  const t = useTextes()
  const { user, refreshUser, logout } = useSync()
  const { email, token } = user ?? {}
  const { showNotification } = useDialog()
  const [isLoading, setLoading] = useState(false)
  /** Undefined until it has been read: only a key that is missing calls for a new one. */
  const [recoveryKey, setRecoveryKey] = useState<string | null>()
  const [showForcedBackup, setShowForcedBackup] = useState(false)
  const [hasBackedUp, setHasBackedUp] = useState(false)
  const [showImportDialog, setShowImportDialog] = useState(false)

  useEffect(() => {
    let perime = false
    const lire = token ? encryptionService.getExportableKey() : Promise.resolve(undefined)
    void lire.then((cle) => {
      if (!perime) setRecoveryKey(cle)
    })
    return () => {
      perime = true
    }
  }, [token])

  const relireCle = async () => setRecoveryKey(await encryptionService.getExportableKey())

  const surImport = () => {
    void refreshUser()
    return relireCle()
  }

  const surCleRefusee = useEffectEvent(() => {
    void relireCle()
    const [title, message] = [t('connected.import_dialog.error_title'), t('connected.import_dialog.error_msg')]
    showNotification({ type: 'error', title, message })
  })
  useEffect(() => ecouter('velmora:recovery-key-refused', () => surCleRefusee()), [])

  /** One action of the account at a time: the page is locked until it has ended. */
  async function agir(action: () => Promise<void>, surEchec: (erreur: unknown) => void | Promise<void>) {
    setLoading(true)
    try {
      await action()
    } catch (erreur) {
      await surEchec(erreur)
    } finally {
      setLoading(false)
    }
  }

  const signaler = (type: 'success' | 'error', title: string, message: string) =>
    showNotification({ type, title: t(`notifications.${title}`), message })

  const changerTransfert = async (actif: boolean) => {
    await syncService.toggleDataTransfer(actif)
    await refreshUser()
  }

  function handleToggle(actif: boolean) {
    if (actif && !localStorage.getItem(ONBOARDING)) return setShowForcedBackup(true)
    void agir(
      () => changerTransfert(actif),
      (erreur) => signaler('error', 'sync_error_title', errorMessage(erreur) || t('notifications.sync_error_msg')),
    )
  }

  const activer = () =>
    agir(
      async () => {
        await changerTransfert(true)
        localStorage.setItem(ONBOARDING, 'true')
        setShowForcedBackup(false)
        signaler('success', 'sync_updated_title', t('notifications.sync_enabled_msg'))
      },
      () => signaler('error', 'sync_error_title', t('notifications.sync_error_msg')),
    )

  const handleLogout = () =>
    agir(
      async () => {
        await logout()
        signaler('success', 'logout_success_title', t('notifications.logout_success_msg'))
      },
      () => signaler('error', 'logout_error_title', t('notifications.logout_error_msg')),
    )

  async function handleCopyKey() {
    if (!recoveryKey) return
    try {
      await navigator.clipboard.writeText(recoveryKey)
      showNotification({ type: 'success', title: t('connected.recovery_key_copied'), message: '' })
    } catch (erreur) {
      console.error('[Synchronisation] Presse-papiers:', errorMessage(erreur))
      signaler('error', 'sync_error_title', '')
    }
  }

  function handleSaveKeyToFile() {
    if (!recoveryKey || !user) return
    const file = enregistrerCle(recoveryKey, user)
    setHasBackedUp(true)
    const message = t('connected.recovery_key_saved_msg', { file })
    showNotification({ type: 'success', title: t('connected.recovery_key_saved'), message })
  }

  const actionsCle = { cle: recoveryKey, onCopier: handleCopyKey, onEnregistrer: handleSaveKeyToFile }
  return (
    <div className="@container mx-auto max-w-5xl space-y-4 p-4">
      <EnTetePage icone={CloudCog} titre={t('title')} />
      {(!user || user.isRefused) && <CarteConnexion key={email} connue={email} isLoading={isLoading} agir={agir} />}
      {user && (
        <SyncDashboard
          key={user.token}
          user={user}
          isBusy={isLoading}
          onToggle={handleToggle}
          onLogout={handleLogout}
          securite={<CleRecuperation {...actionsCle} onImporter={() => setShowImportDialog(true)} />}
        />
      )}
      <SauvegardeObligatoire
        open={showForcedBackup}
        onOpenChange={setShowForcedBackup}
        hasBackedUp={hasBackedUp}
        onBackedUpChange={setHasBackedUp}
        onActiver={activer}
        {...actionsCle}
      />
      <ImportCle open={showImportDialog} onOpenChange={setShowImportDialog} onImportee={surImport} />
    </div>
  )
}

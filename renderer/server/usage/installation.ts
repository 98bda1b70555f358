import { lireParametresGlobaux, modifierParametres } from '../../store/parametres'
import { postJson } from '../fetchService'
import { APP_VERSION } from '../version'

/** The installation's own number, created when it is first needed and never changed. */
export const getOrCreateInstallationId = partager(async () => {
  const { installationUuid } = await lireParametresGlobaux()
  if (installationUuid) return installationUuid
  await modifierParametres({ installationUuid: crypto.randomUUID() })
  // The main process keeps a number that came into the file meanwhile.
  return (await lireParametresGlobaux()).installationUuid as string
})

/** Tells the maker which version runs here, with or without consent to statistics. */
export const registerInstallation = partager(async () => {
  const { installationImportedFromWindows, lastRegisteredVersion } = await lireParametresGlobaux()
  const importedFromWindows = installationImportedFromWindows === true
  const registration = {
    installationId: await getOrCreateInstallationId(),
    source: importedFromWindows ? 'import-windows' : 'desktop',
    platform: normalizePlatform(hostBridge.platform),
    appVersion: APP_VERSION,
    importedFromWindows,
    previousVersion: lastRegisteredVersion === APP_VERSION ? undefined : lastRegisteredVersion || undefined,
  }
  try {
    const reponse = await postJson('api', '/api/tracking/installations', registration)
    if (!reponse.ok) throw new Error(`HTTP ${reponse.status} - ${await reponse.text()}`)
    await modifierParametres({
      installationImportedFromWindows: importedFromWindows,
      lastRegisteredVersion: APP_VERSION,
    })
  } catch (erreur) {
    console.warn("[Tracking] Impossible d'enregistrer l'installation:", erreur)
  }
})

/** Calls at the same time share one result. */
function partager<T>(action: () => Promise<T>): () => Promise<T> {
  let enCours: Promise<T> | null = null
  return () => {
    enCours ??= action().finally(() => {
      enCours = null
    })
    return enCours
  }
}

function normalizePlatform(platform?: string): string {
  if (platform?.startsWith('win')) return 'windows'
  return platform === 'darwin' ? 'mac' : platform || 'unknown'
}

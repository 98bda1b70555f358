import { useCallback, useEffect, useRef, useState } from 'react'
import type { UpdaterRecord } from '../../shared/bridge/misesAJour'
import { errorMessage } from '../../shared/errorMessage'
import { formeStable } from '../store/formeStable'
import type { UpdateInfo } from './feed'
import { updateService } from './UpdateService'

export interface UpdateCheck {
  hasUpdate: boolean
  /** The same record for as long as the same is offered. */
  updateInfo: UpdateInfo | null
  currentVersion: string
  isLoading: boolean
  error: string | null
  /** Reads the feed; answers what is offered now. Never fails: an offer that cannot be read again stays. */
  checkForUpdate(): Promise<UpdateInfo | null>
}

/** What the site offers to this installation. */
export function useUpdateCheck(autoCheck = false): UpdateCheck {
  const [updateInfo, setUpdateInfo] = useState<UpdateInfo | null>(null)
  const [currentVersion, setCurrentVersion] = useState('1.0.0')
  const [isLoading, setIsLoading] = useState(false)
  const [error, setError] = useState<string | null>(null)
  const offre = useRef<UpdateInfo | null>(null)

  const checkForUpdate = useCallback(async () => {
    setIsLoading(true)
    setError(null)
    try {
      setCurrentVersion(await updateService.getCurrentVersion())
      const resultat = await updateService.checkForUpdate()
      if (resultat.error) setError(resultat.error)
      else if (formeStable(resultat.updateInfo) !== formeStable(offre.current)) {
        offre.current = resultat.updateInfo
        setUpdateInfo(resultat.updateInfo)
      }
    } catch (erreur) {
      setError(errorMessage(erreur) || 'Erreur lors de la vérification des mises à jour')
    } finally {
      setIsLoading(false)
    }
    return offre.current
  }, [])

  useEffect(() => {
    if (autoCheck) void checkForUpdate()
  }, [autoCheck, checkForUpdate])

  return { hasUpdate: updateInfo !== null, updateInfo, currentVersion, isLoading, error, checkForUpdate }
}

/** What the dialog offers once the native updater has downloaded a version, which the feed may not know yet. */
export function infosMiseAJourTelechargee(telechargee: UpdaterRecord, feed: UpdateInfo | null): UpdateInfo {
  return feed?.version === telechargee.version ? feed : { version: telechargee.version }
}

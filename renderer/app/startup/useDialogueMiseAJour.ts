import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { UpdaterRecord } from '../../../shared/bridge/misesAJour'
import { isTyping } from '../../dialogs/typing'
import { cleOffre } from '../../updates/feed'
import { useUpdate } from '../../updates/UpdateContext'
import { infosMiseAJourTelechargee, useUpdateCheck } from '../../updates/useUpdateCheck'

const DELAI_VERIFICATION_MS = 3000
const DELAI_DIALOGUE_MS = 5000
const DELAI_TELECHARGEE_MS = 2000
const RAPPEL_MS = 2 * 3600_000
const CONTROLE_RAPPEL_MS = 60_000

/** Looks for an update once the first page is there, and chooses the moments at which the driver is told of it. */
export function useDialogueMiseAJour({ enChargement, estDemarre }: { enChargement: boolean; estDemarre: boolean }) {
  const { hasUpdate, updateInfo, currentVersion, isLoading, checkForUpdate } = useUpdateCheck(false)
  const { notifyUpdateAvailable, notifyUpdateInstalled, registerShowDialog } = useUpdate()
  const [showUpdateDialog, setShowUpdateDialog] = useState(false)
  const [fermeA, setFermeA] = useState<number | null>(null)
  const [startupUpdateChecked, setStartupUpdateChecked] = useState(false)
  /** Downloaded by the native updater, which looks for updates by itself. */
  const [telechargee, setTelechargee] = useState<UpdaterRecord | null>(null)
  const estConnue = hasUpdate && updateInfo !== null

  const verifier = useEffectEvent(checkForUpdate)
  useEffect(() => {
    if (!estDemarre) return
    const attente = setTimeout(
      () => void verifier().finally(() => setStartupUpdateChecked(true)),
      DELAI_VERIFICATION_MS,
    )
    return () => clearTimeout(attente)
  }, [estDemarre])

  useEffect(() => {
    if (!hasUpdate || !updateInfo || enChargement) return
    return attendreMoment(DELAI_DIALOGUE_MS, () => setShowUpdateDialog(true))
  }, [hasUpdate, updateInfo, enChargement])

  useEffect(() => {
    if (hasUpdate && updateInfo) notifyUpdateAvailable(updateInfo.version)
    else notifyUpdateInstalled() // withdrawn: its button would open nothing
  }, [hasUpdate, updateInfo, notifyUpdateAvailable, notifyUpdateInstalled])

  useEffect(() => registerShowDialog(() => setShowUpdateDialog(true)), [registerShowDialog])

  const rappeler = useEffectEvent(() => {
    if (fermeA === null || Date.now() - fermeA < RAPPEL_MS || isTyping()) return
    setShowUpdateDialog(true)
    setFermeA(null)
  })
  useEffect(() => {
    if (!estConnue) return
    const controle = setInterval(() => rappeler(), CONTROLE_RAPPEL_MS)
    return () => clearInterval(controle)
  }, [estConnue])

  useEffect(() => {
    // Linux packages come through the dialog itself.
    if (hostBridge.platform === 'linux') return
    hostBridge.update.onDownloaded((information) => {
      setTelechargee(information)
      attendreMoment(DELAI_TELECHARGEE_MS, () => setShowUpdateDialog(true))
    })
  }, [])

  /** Whether an update is being downloaded or installed. */
  const estOccupee = useRef(false)
  const noterOccupee = useCallback((occupee: boolean) => {
    estOccupee.current = occupee
  }, [])

  // The updater goes on looking while the program waits in the tray, for weeks.
  const suivreOffre = useEffectEvent(({ version }: UpdaterRecord) => {
    if (startupUpdateChecked && !estOccupee.current && version !== updateInfo?.version) void verifier()
  })
  useEffect(() => hostBridge.update.onAvailable((information) => suivreOffre(information)), [])

  const versionSansManifeste = telechargee?.version !== updateInfo?.version ? telechargee?.version : undefined
  useEffect(() => {
    if (versionSansManifeste) void verifier()
  }, [versionSansManifeste])

  const infosDialogue = telechargee ? infosMiseAJourTelechargee(telechargee, updateInfo) : updateInfo
  // An offer can be withdrawn while its dialog is open.
  const estMontre = showUpdateDialog && infosDialogue !== null
  return {
    showUpdateDialog: estMontre,
    currentVersion,
    /** What the dialog offers; null while there is nothing to offer. */
    infosDialogue,
    relireOffre: checkForUpdate,
    noterOccupee,
    alreadyDownloaded: telechargee !== null,
    /** Another update, another dialog. */
    cle: telechargee ? `telechargee:${telechargee.version}` : cleOffre(updateInfo),
    /** Nobody is invited to anything before he knows of the update and has put it off. */
    laissePlace: startupUpdateChecked && !isLoading && !estMontre && !telechargee && !(estConnue && fermeA === null),
    onOpenChange(open: boolean) {
      setShowUpdateDialog(open)
      if (!open) setFermeA(Date.now())
    },
  }
}

/** After the delay, or one of the next ones: never while the driver is typing. Answers how to give it up. */
function attendreMoment(delaiMs: number, montrer: () => void): () => void {
  const attente = setInterval(() => {
    if (isTyping()) return
    clearInterval(attente)
    montrer()
  }, delaiMs)
  return () => clearInterval(attente)
}

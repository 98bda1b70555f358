import type { UpdateInfo } from './useUpdateCheck'

interface UpdateDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  updateInfo: UpdateInfo
  currentVersion: string
  /** The native updater has it already: it only remains to be installed. */
  alreadyDownloaded: boolean
}

/** This version cannot install updates yet. */
export function UpdateDialog(_props: UpdateDialogProps) {
  return null
}

import type { UpdaterRecord } from '../../shared/bridge/misesAJour'

/** An update that the maker offers to this installation. */
export interface UpdateInfo {
  version: string
  download?: { url?: string }
}

export interface UpdateCheck {
  hasUpdate: boolean
  /** A new record with every check. */
  updateInfo: UpdateInfo | null
  currentVersion: string
  isLoading: boolean
  error: string | null
  /** Never fails. */
  checkForUpdate(): Promise<void>
}

const SANS_MISE_A_JOUR: UpdateCheck = {
  hasUpdate: false,
  updateInfo: null,
  currentVersion: '1.0.0',
  isLoading: false,
  error: null,
  async checkForUpdate() {},
}

/** This version cannot look for updates yet: there is never one. */
export const useUpdateCheck = (_autoCheck = false): UpdateCheck => SANS_MISE_A_JOUR

/** What the dialog offers once the native updater has downloaded a version, which the feed may not know yet. */
export function infosMiseAJourTelechargee(telechargee: UpdaterRecord, feed: UpdateInfo | null): UpdateInfo {
  return feed?.version === telechargee.version ? feed : { version: telechargee.version }
}

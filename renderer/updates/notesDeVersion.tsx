import { APP_VERSION } from '../server/version'
import type { ParametresEnregistres } from '../store/parametres'
import type { Langue } from '../texts'

/** What is new in this version, in each language. */
export const publicReleaseNotes: { version: string } & Record<Langue, string[]> = {
  version: APP_VERSION,
  fr: [],
  en: [],
  de: [],
  pl: [],
  pt: [],
  es: [],
}

/** Whether the driver has still to see the notes of this version, which has none yet. */
export async function preparerNoteDeMiseAJour(
  _version: string,
  _parametres: ParametresEnregistres,
  _aDesNotes: boolean,
): Promise<boolean> {
  return false
}

export function ReleaseNotesDialog(_props: { onClose: () => void }) {
  return null
}

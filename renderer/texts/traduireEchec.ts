import { errorMessage } from '../../shared/errorMessage'
import { fr } from './fr'
import i18n, { langueSupportee } from './index'

const echecs = Object.entries(fr.desktop.failures)

export const estDisquePlein = (erreur: unknown): boolean => /\bENOSPC\b/.test(errorMessage(erreur))

/**
 * What a failure says, in the language of the moment. The stores raise theirs in French: those that a driver can mend have
 * a translation each, and whatever is wrong inside a file has one for all.
 */
export function traduireEchec(erreur: unknown): string {
  const message = errorMessage(erreur)
  if (estDisquePlein(erreur)) return i18n.t('desktop.failures.diskFull')
  if (langueSupportee(i18n.language) === 'fr') return message
  const [cle, debut = ''] = echecs.find(([, texte]) => message.startsWith(texte)) ?? []
  if (cle) return i18n.t(`desktop.failures.${cle}`) + message.slice(debut.length)
  return /\b(invalide|illisible)s?\b/.test(message) ? i18n.t('desktop.damagedData') : message
}

/** The same for a file that goes where the driver chose: there a missing file means that the folder cannot be written. */
export function traduireEchecEcriture(erreur: unknown): string {
  const refuse = /\b(EACCES|ENOENT|ENOTDIR|EPERM|EROFS)\b/.test(errorMessage(erreur))
  return refuse ? i18n.t('desktop.failures.folderLocked') : traduireEchec(erreur)
}

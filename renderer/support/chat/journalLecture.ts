import type { TFunction } from 'i18next'
import type { CardReadingLogFile } from '../../../shared/bridge/lecteur'
import i18n from '../../texts'
import { obtenirFormateur } from '../../texts/dates'
import type { SupportAttachment } from '../conversations'

/** The message that carries the log of the last card read. */
export function decrireJournal({ path, content, size, modified }: CardReadingLogFile, t: TFunction) {
  const filename = path.split(/[/\\]/).at(-1) || 'card-reading.log'
  const date = obtenirFormateur(i18n.language, { dateStyle: 'short', timeStyle: 'medium' }).format(new Date(modified))
  const description = t('pages.support.chat.log_file_desc', { name: filename, size: (size / 1024).toFixed(2), date })
  const piece: SupportAttachment = { filename, content, type: 'text/plain' }
  return { texte: `${t('pages.support.chat.log_sent')}\n\n${description}`, piece }
}

import type { TFunction } from 'i18next'
import { langueSupportee } from '../../texts'
import { ecrireDate } from '../../texts/dates'
import { abregerRecu } from '../../texts/texteRecu'
import type { SupportMessage } from '../conversations'
import type { SupportFormData } from './demande'

/** The support reads it at the head of each request, in every language. */
const MARQUE_RAISON = '📋 **Raison du contact**:'
const BLOC_RAISON = /📋\s*\*\*Raison du contact\*\*:[\s\S]*?\n\s*\n/u

export const ecrirePremierMessage = ({ reason, problemDescription }: SupportFormData, t: TFunction) =>
  `${MARQUE_RAISON} ${t(`pages.support.reasons.${reason}`, { defaultValue: reason })}\n\n${problemDescription}`

/** The text that the chat shows. */
export function getDisplayMessage(recu: SupportMessage, t: TFunction, langue: string): string {
  const { id, conversationId, senderId, senderType } = recu
  const message = abregerRecu(recu.message)
  if (senderType === 'user') return message.replace(BLOC_RAISON, '').trim()
  // The server writes its reminder in every language but this one.
  const estRappel = senderId === 'system' && id === `msg_politesse_${conversationId}`
  return estRappel && langueSupportee(langue) === 'pt' ? t('pages.support.chat.politeness_reminder') : message
}

const LONGUEUR_CITATION = 120

export function citer(texte: string): string {
  const ligne = texte.replace(/\s+/g, ' ').trim()
  return ligne.length > LONGUEUR_CITATION ? `${ligne.slice(0, LONGUEUR_CITATION - 1)}…` : ligne
}

/** How long ago a message was written; after a day, when. */
export function formatTime(timestamp: string, t: TFunction, langue: string, maintenant = Date.now()): string {
  const date = new Date(timestamp)
  const minutes = Math.floor((maintenant - date.getTime()) / 60_000)
  if (minutes < 1) return t('pages.support.chat.time.just_now')
  if (minutes < 60) return t('pages.support.chat.time.ago_min', { count: minutes })
  if (minutes < 1440) return t('pages.support.chat.time.ago_hour', { count: Math.floor(minutes / 60) })
  if (Number.isNaN(minutes)) return ''
  const deuxChiffres = '2-digit'
  return ecrireDate(date, langue, { day: deuxChiffres, month: deuxChiffres, hour: deuxChiffres, minute: deuxChiffres })
}

import EmojiPicker, { EmojiStyle, Theme } from 'emoji-picker-react'
import { useTranslation } from 'react-i18next'
import { useParametres } from '../../settings/ParametresContext'
import { type Langue, langueSupportee } from '../../texts'

/** Names of the emoji in each language, fetched when they are first needed. */
const NOMS = {
  fr: () => import('emoji-picker-react/data/emojis-fr'),
  en: () => import('emoji-picker-react/data/emojis-en-gb'),
  de: () => import('emoji-picker-react/data/emojis-de'),
  pl: () => import('emoji-picker-react/data/emojis-pl'),
  pt: () => import('emoji-picker-react/data/emojis-pt'),
  es: () => import('emoji-picker-react/data/emojis-es'),
} satisfies Record<Langue, unknown>

export function ChoixEmoji({ onChoisir }: { onChoisir: (emoji: string) => void }) {
  const { i18n } = useTranslation()
  const { theme } = useParametres()
  return (
    <EmojiPicker
      // The system's own pictures: any other style would be fetched from the network.
      emojiStyle={EmojiStyle.NATIVE}
      emojiData={NOMS[langueSupportee(i18n.language)]}
      theme={theme === 'Dark' ? Theme.DARK : Theme.LIGHT}
      previewConfig={{ showPreview: false }}
      height={340}
      searchDisabled
      skinTonesDisabled
      onEmojiClick={({ emoji }) => onChoisir(emoji)}
    />
  )
}

import { Send, Smile, X } from 'lucide-react'
import { lazy, Suspense, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Textarea } from '../../controls/Textarea'
import type { Entree } from './entrees'
import { Citation } from './MessageChat'

const ChoixEmoji = lazy(async () => ({ default: (await import('./ChoixEmoji')).ChoixEmoji }))

interface SaisieProps {
  texte: string
  citee?: Entree
  indication: string
  disabled: boolean
  onTexte: (texte: string) => void
  onAnnulerReponse: () => void
  onEnvoyer: () => void
}

/** Where the driver writes his message. */
export function Saisie({ texte, citee, indication, disabled, onTexte, onAnnulerReponse, onEnvoyer }: SaisieProps) {
  const { t } = useTranslation()
  const champ = useRef<HTMLTextAreaElement>(null)
  const [emojiOuvert, setEmojiOuvert] = useState(false)
  const emoji = useRef<HTMLDivElement>(null)
  /** Where the caret goes once the chosen emoji stands in the field. */
  const curseur = useRef<number>(null)

  useEffect(() => {
    if (!emojiOuvert) return
    const fermer = (event: Event) => {
      const dehors = !emoji.current?.contains(event.target as Node)
      if (event instanceof KeyboardEvent ? event.key === 'Escape' : dehors) setEmojiOuvert(false)
    }
    document.addEventListener('pointerdown', fermer)
    document.addEventListener('keydown', fermer)
    return () => {
      document.removeEventListener('pointerdown', fermer)
      document.removeEventListener('keydown', fermer)
    }
  }, [emojiOuvert])

  function inserer(choisi: string) {
    const [debut, fin] = [champ.current?.selectionStart ?? texte.length, champ.current?.selectionEnd ?? texte.length]
    curseur.current = debut + choisi.length
    onTexte(texte.slice(0, debut) + choisi + texte.slice(fin))
    setEmojiOuvert(false)
  }
  useLayoutEffect(() => {
    if (emojiOuvert || curseur.current === null) return
    champ.current?.focus()
    champ.current?.setSelectionRange(curseur.current, curseur.current)
    curseur.current = null
  }, [emojiOuvert])

  return (
    <div className="rounded-xl border bg-card p-3">
      {citee && (
        <div className="mb-2 flex items-start gap-2">
          <div className="min-w-0 flex-1">
            <p className="mb-1 text-muted-foreground text-xs">
              {t('pages.support.chat.replying_to', {
                name: citee.senderType === 'user' ? t('pages.support.me') : citee.senderName,
              })}
            </p>
            <Citation entree={citee} />
          </div>
          <Button
            variant="ghost"
            size="icon"
            className="size-8"
            title={t('pages.support.chat.cancel_reply')}
            onClick={onAnnulerReponse}
          >
            <X />
          </Button>
        </div>
      )}
      <div className="flex items-end gap-2">
        <div ref={emoji} className="relative">
          <Button
            variant="ghost"
            size="icon"
            aria-label="Emoji"
            aria-expanded={emojiOuvert}
            disabled={disabled}
            onClick={() => setEmojiOuvert(!emojiOuvert)}
          >
            <Smile className="size-5" />
          </Button>
          {emojiOuvert && !disabled && (
            <div className="absolute bottom-12 left-0 z-40">
              <Suspense>
                <ChoixEmoji onChoisir={inserer} />
              </Suspense>
            </div>
          )}
        </div>
        <Textarea
          ref={champ}
          value={texte}
          rows={1}
          disabled={disabled}
          placeholder={indication}
          aria-label={indication}
          className="field-sizing-content max-h-40 min-h-10 resize-none"
          onChange={({ target }) => onTexte(target.value)}
          onKeyDown={(event) => {
            if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
            event.preventDefault()
            onEnvoyer()
          }}
        />
        <Button
          size="icon"
          aria-label={t('infractionReport.send')}
          disabled={disabled || !texte.trim()}
          onClick={onEnvoyer}
        >
          <Send />
        </Button>
      </div>
    </div>
  )
}

import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Textarea } from '../../controls/Textarea'
import { ecrireDate, minuitDuJour } from '../../texts/dates'
import { FormulaireDialogue } from './FormulaireDialogue'

const ETIQUETTES = ['delivery', 'loading', 'incident', 'break', 'ras']

interface NoteDialogProps {
  /** YYYY-MM-DD */
  jour: string
  /** The note as it is stored; empty without one. */
  note: string
  /** An empty text deletes the note. Answers whether it was stored. */
  onSave: (texte: string) => Promise<boolean>
  onClose: () => void
}

export function NoteDialog({ jour, note, onSave, onClose }: NoteDialogProps) {
  const { t, i18n } = useTranslation()
  const [texte, setTexte] = useState(note)
  const [noteMontree, setNoteMontree] = useState(note)
  if (note !== noteMontree) {
    setNoteMontree(note)
    setTexte(note)
  }
  const date = ecrireDate(minuitDuJour(jour), i18n.language, { day: '2-digit', month: 'long', year: 'numeric' })

  return (
    <FormulaireDialogue
      titre={t('pages.timeline.notes.title', { date })}
      suppression={note.trim() ? { libelle: t('pages.timeline.notes.delete'), action: () => onSave('') } : undefined}
      libelleEnregistrer={t('pages.timeline.notes.save')}
      enregistrer={() => onSave(texte)}
      onClose={onClose}
    >
      <div className="flex flex-wrap gap-2">
        {ETIQUETTES.map((etiquette) => {
          const libelle = t(`pages.timeline.notes.tags.${etiquette}`)
          return (
            <Button
              key={etiquette}
              variant="outline"
              size="sm"
              className="h-7 rounded-full text-xs"
              // The driver writes on: the focus stays in his text.
              onMouseDown={(evenement) => evenement.preventDefault()}
              onClick={() => setTexte([texte.trim(), libelle].filter(Boolean).join(' - '))}
            >
              + {libelle}
            </Button>
          )
        })}
      </div>
      <Textarea
        className="min-h-[150px] resize-none"
        placeholder={t('pages.timeline.notes.placeholder')}
        aria-label={t('pages.timeline.notes.placeholder')}
        value={texte}
        onChange={({ target }) => setTexte(target.value)}
        // Enter alone begins a new line.
        onKeyDown={({ key, ctrlKey, currentTarget }) => {
          if (key === 'Enter' && ctrlKey) currentTarget.form?.requestSubmit()
        }}
      />
    </FormulaireDialogue>
  )
}

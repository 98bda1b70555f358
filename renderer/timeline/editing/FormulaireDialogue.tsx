import { type FormEvent, type ReactNode, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Dialog } from '../../dialogs/Dialog'

interface FormulaireDialogueProps {
  titre: string
  description?: string
  children: ReactNode
  /** At the left, apart from the others: what takes something away. */
  suppression?: { libelle: string; action: () => void }
  libelleEnregistrer: string
  /** Answers whether it was stored. Only then the dialog closes: what the driver entered is not lost. */
  enregistrer: () => Promise<boolean>
  onClose: () => void
}

/** What the dialogs of the timeline have in common. */
export function FormulaireDialogue(props: FormulaireDialogueProps) {
  const { titre, description, children, suppression, libelleEnregistrer, enregistrer, onClose } = props
  const { t } = useTranslation()
  const enCours = useRef(false)

  async function surEnregistrer(evenement: FormEvent) {
    evenement.preventDefault()
    // A second click would store a second activity.
    if (enCours.current) return
    enCours.current = true
    if (await enregistrer()) onClose()
    enCours.current = false
  }

  return (
    <Dialog open onOpenChange={onClose} title={titre} keepsTyping>
      <form className="space-y-4" onSubmit={surEnregistrer}>
        {description && <p className="text-muted-foreground">{description}</p>}
        {children}
        <div className="flex flex-wrap items-center justify-end gap-2">
          {suppression && (
            <Button variant="destructive" className="mr-auto" onClick={suppression.action}>
              {suppression.libelle}
            </Button>
          )}
          <Button variant="outline" onClick={onClose}>
            {t('common.cancel')}
          </Button>
          <Button type="submit">{libelleEnregistrer}</Button>
        </div>
      </form>
    </Dialog>
  )
}

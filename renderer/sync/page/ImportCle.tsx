import { type SubmitEvent, useId, useState } from 'react'
import { Button } from '../../controls/Button'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { Dialog } from '../../dialogs/Dialog'
import { useDialog } from '../../dialogs/DialogProvider'
import { syncService } from '../SyncService'
import { useTextes } from '../textes'

interface ImportCleProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  onImportee: () => Promise<void>
}

/** Brings in a key that the driver kept. What he typed stays for the next opening. */
export function ImportCle({ open, onOpenChange, onImportee }: ImportCleProps) {
  const t = useTextes()
  const id = useId()
  const { showNotification } = useDialog()
  const [importKeyValue, setImportKeyValue] = useState('')
  const [isImporting, setImporting] = useState(false)

  async function handleImportKey(event: SubmitEvent) {
    event.preventDefault()
    const saisie = importKeyValue.trim()
    if (!saisie || isImporting) return
    setImporting(true)
    const importee = await syncService.importKey(saisie).catch(() => false)
    if (importee) {
      await onImportee()
      onOpenChange(false)
      setImportKeyValue('')
    }
    const issue = importee ? 'success' : 'error'
    const [title, message] = [`${issue}_title`, `${issue}_msg`].map((cle) => t(`connected.import_dialog.${cle}`))
    showNotification({ type: issue, title: title!, message: message! })
    setImporting(false)
  }

  return (
    <Dialog open={open} onOpenChange={onOpenChange} title={t('connected.import_dialog.title')}>
      <form className="space-y-4" onSubmit={handleImportKey}>
        <p className="text-muted-foreground">{t('connected.import_dialog.desc')}</p>
        <div className="space-y-2">
          <Label htmlFor={id}>{t('connected.recovery_key_title')}</Label>
          <Input
            id={id}
            value={importKeyValue}
            placeholder={t('connected.import_dialog.placeholder')}
            className="font-mono text-xs"
            spellCheck={false}
            autoComplete="off"
            onChange={({ target }) => setImportKeyValue(target.value)}
          />
        </div>
        <div className="flex justify-end gap-2">
          <Button variant="outline" onClick={() => onOpenChange(false)}>
            {t('connected.import_dialog.cancel')}
          </Button>
          <Button type="submit" disabled={isImporting || !importKeyValue.trim()}>
            {t(`connected.import_dialog.${isImporting ? 'importing' : 'import_btn'}`)}
          </Button>
        </div>
      </form>
    </Dialog>
  )
}

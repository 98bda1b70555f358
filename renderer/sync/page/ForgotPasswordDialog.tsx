import { CircleCheck, Mail } from 'lucide-react'
import { type SubmitEvent, useRef, useState } from 'react'
import { errorMessage } from '../../../shared/errorMessage'
import { Button } from '../../controls/Button'
import { Dialog } from '../../dialogs/Dialog'
import { syncService } from '../SyncService'
import { useTextes } from '../textes'
import { ChampTexte } from './ChampTexte'

interface ForgotPasswordDialogProps {
  email: string
  onClose: () => void
  demander?: (email: string) => Promise<void>
}

/** Asks the server for a link to a new password. While it asks, the dialog stays. */
export function ForgotPasswordDialog({
  email: emailInitial,
  onClose,
  demander = (email) => syncService.requestPasswordReset(email),
}: ForgotPasswordDialogProps) {
  const t = useTextes()
  const [email, setEmail] = useState(emailInitial.trim())
  const [busy, setBusy] = useState(false)
  const [sent, setSent] = useState(false)
  const [error, setError] = useState<'error' | 'rateLimited' | null>(null)
  const enCours = useRef(false)

  async function surEnvoi(event: SubmitEvent) {
    event.preventDefault()
    // Two quick presses are one request.
    if (enCours.current) return
    enCours.current = true
    setBusy(true)
    setError(null)
    try {
      await demander(email.trim())
      setSent(true)
    } catch (erreur) {
      setError(errorMessage(erreur) === 'RATE_LIMITED' ? 'rateLimited' : 'error')
    } finally {
      enCours.current = false
      setBusy(false)
    }
  }

  return (
    <Dialog open onOpenChange={() => !busy && onClose()} keepsTyping={!sent} title={t('passwordReset.title')}>
      {sent ? (
        <div role="status" className="space-y-4">
          <CircleCheck className="mx-auto size-10 text-success" aria-hidden="true" />
          {['sent', 'next', 'key'].map((cle) => (
            <p key={cle}>{t(`passwordReset.${cle}`)}</p>
          ))}
          <Button className="w-full" onClick={onClose}>
            {t('passwordReset.back')}
          </Button>
        </div>
      ) : (
        <form className="space-y-4" onSubmit={surEnvoi}>
          <p className="text-muted-foreground">{t('passwordReset.description')}</p>
          <ChampTexte
            libelle={t('passwordReset.email')}
            type="email"
            required
            autoFocus
            autoComplete="email"
            disabled={busy}
            value={email}
            onTexte={setEmail}
          />
          {error && (
            <p role="alert" className="text-error">
              {t(`passwordReset.${error}`)}
            </p>
          )}
          <div className="flex justify-end gap-2">
            <Button variant="outline" disabled={busy} onClick={onClose}>
              {t('passwordReset.cancel')}
            </Button>
            <Button type="submit" disabled={busy}>
              <Mail />
              {t(`passwordReset.${busy ? 'sending' : 'send'}`)}
            </Button>
          </div>
        </form>
      )}
    </Dialog>
  )
}

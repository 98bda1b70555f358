import { CircleUserRound, Lock, Mail } from 'lucide-react'
import { type SubmitEvent, useState } from 'react'
import { Trans } from 'react-i18next'
import { LIENS } from '../../../shared/adresses'
import { errorMessage } from '../../../shared/errorMessage'
import { Button } from '../../controls/Button'
import { Card } from '../../controls/Card'
import { ExternalLink } from '../../controls/ExternalLink'
import { useDialog } from '../../dialogs/DialogProvider'
import { trackingService } from '../../server/usage/trackingService'
import { useSync } from '../SyncContext'
import { syncService } from '../SyncService'
import { useTextes } from '../textes'
import { ChampTexte } from './ChampTexte'
import { ForgotPasswordDialog } from './ForgotPasswordDialog'

interface CarteConnexionProps {
  /** Of the account that has to sign in again. */
  connue: string | undefined
  isLoading: boolean
  /** Runs one action of the account while the page is locked. */
  agir: (action: () => Promise<void>, surEchec: (erreur: unknown) => Promise<void>) => Promise<void>
}

/** Signing in, or creating an account. */
export function CarteConnexion({ connue = '', isLoading, agir }: CarteConnexionProps) {
  const t = useTextes()
  const { refreshUser } = useSync()
  const { showNotification } = useDialog()
  const [isLoginMode, setLoginMode] = useState(true)
  const [email, setEmail] = useState(connue)
  const [password, setPassword] = useState('')
  const [firstName, setFirstName] = useState('')
  const [lastName, setLastName] = useState('')
  const [showPasswordReset, setShowPasswordReset] = useState(false)

  function connecter(action: 'login' | 'register', demander: () => Promise<unknown>) {
    const dire = (type: 'success' | 'error', message?: string) =>
      showNotification({
        type,
        title: t(`notifications.${action}_${type}_title`),
        message: message || t(`notifications.${action}_${type}_msg`),
      })
    return agir(
      async () => {
        await demander()
        await refreshUser()
        await trackingService.trackApiConnection(action, true)
        dire('success')
        for (const vider of [setEmail, setPassword, setFirstName, setLastName]) vider('')
        setLoginMode(true)
      },
      async (erreur) => {
        await trackingService.trackApiConnection(action, false)
        dire('error', errorMessage(erreur))
      },
    )
  }

  const handleLogin = () => connecter('login', () => syncService.login(email, password))
  const handleRegister = () =>
    connecter('register', () => syncService.register(email, password, firstName || undefined, lastName || undefined))

  function surEnvoi(event: SubmitEvent) {
    event.preventDefault()
    void (isLoginMode ? handleLogin() : handleRegister())
  }

  return (
    <Card className="mx-auto max-w-md p-6">
      <CircleUserRound className="mx-auto size-12 text-primary" strokeWidth={1.25} aria-hidden="true" />
      <h2 className="mt-2 text-center font-semibold text-lg">
        {t(`unconnected.${isLoginMode ? 'login_tab' : 'register_tab'}`)}
      </h2>
      <p className="mt-1 text-center text-muted-foreground">
        <Trans
          t={t}
          i18nKey="unconnected.description"
          components={{
            ios: <ExternalLink href={LIENS.ios} className="text-primary underline" />,
            android: <ExternalLink href={LIENS.android} className="text-primary underline" />,
          }}
        />
      </p>
      <div className="my-5 grid grid-cols-2 gap-1 rounded-lg bg-muted p-1">
        {[true, false].map((connexion) => (
          <Button
            key={String(connexion)}
            size="sm"
            variant={isLoginMode === connexion ? 'default' : 'ghost'}
            aria-pressed={isLoginMode === connexion}
            disabled={isLoading}
            onClick={() => setLoginMode(connexion)}
          >
            {t(`unconnected.${connexion ? 'login_tab' : 'register_tab'}`)}
          </Button>
        ))}
      </div>
      {/* A card put into the reader leaves the page open for whoever is typing. */}
      <form data-editor={email !== connue || undefined} className="space-y-4" onSubmit={surEnvoi}>
        <ChampTexte
          libelle={t('unconnected.email_label')}
          icone={Mail}
          type="email"
          required
          autoComplete="email"
          placeholder="paul.durand@example.org"
          disabled={isLoading}
          value={email}
          onTexte={setEmail}
        />
        <ChampTexte
          libelle={t('unconnected.password_label')}
          icone={Lock}
          type="password"
          required
          minLength={6}
          autoComplete={isLoginMode ? 'current-password' : 'new-password'}
          placeholder="••••••••"
          disabled={isLoading}
          value={password}
          onTexte={setPassword}
        />
        {isLoginMode ? (
          <Button
            variant="link"
            size="sm"
            className="h-auto px-0"
            disabled={isLoading}
            onClick={() => setShowPasswordReset(true)}
          >
            {t('passwordReset.title')}
          </Button>
        ) : (
          <>
            <ChampTexte
              libelle={t('unconnected.firstname_label')}
              autoComplete="given-name"
              placeholder={t('unconnected.firstname_placeholder')}
              value={firstName}
              onTexte={setFirstName}
            />
            <ChampTexte
              libelle={t('unconnected.lastname_label')}
              autoComplete="family-name"
              placeholder={t('unconnected.lastname_placeholder')}
              value={lastName}
              onTexte={setLastName}
            />
          </>
        )}
        <Button type="submit" className="w-full" disabled={isLoading}>
          {t(`unconnected.${isLoading ? 'loading' : isLoginMode ? 'login_btn' : 'register_btn'}`)}
        </Button>
      </form>
      {showPasswordReset && <ForgotPasswordDialog email={email} onClose={() => setShowPasswordReset(false)} />}
    </Card>
  )
}

import {
  ChevronDown,
  CircleAlert,
  CircleUserRound,
  Cloud,
  LogOut,
  RefreshCw,
  ShieldCheck,
  Smartphone,
} from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { LIENS } from '../../../shared/adresses'
import { Button } from '../../controls/Button'
import { Card, CardContent, CardHeader } from '../../controls/Card'
import { cn } from '../../controls/classes'
import { ExternalLink } from '../../controls/ExternalLink'
import { Interrupteur } from '../../controls/LigneReglage'
import { Progress } from '../../controls/Progress'
import { SectionCarte } from '../../controls/SectionCarte'
import { localeAffichage } from '../../texts'
import type { SyncUser } from '../compte'
import { useTextes } from '../textes'
import { DetailConducteurs } from './DetailConducteurs'
import { inspectSync } from './inspectSync'
import { type EtatTableau, useTableauSync } from './useTableauSync'

interface SyncDashboardProps {
  user: SyncUser
  /** An action of the account runs: nothing else may begin. */
  isBusy: boolean
  onToggle: (actif: boolean) => void
  onLogout: () => void
  /** What the security card holds. */
  securite: ReactNode
  inspecter?: typeof inspectSync
}

/** What a signed-in driver sees: whether his computers hold the same, and the way to make it so. */
export function SyncDashboard(props: SyncDashboardProps) {
  const { user, isBusy, onToggle, onLogout, securite, inspecter = inspectSync } = props
  const t = useTextes()
  const { i18n } = useTranslation()
  const { run, oublierErreur, ...etat } = useTableauSync(inspecter)
  const { running, progress, successAt, details } = etat
  const obstacle = user.isRefused ? 'signInRequired' : user.lacksKey && 'noKeyOpens'
  const error = etat.error ?? (obstacle ? t(`errors.${obstacle}`) : null)
  const [open, setOpen] = useState(false)
  const idDetail = useId()
  const disabled = isBusy || running !== null

  const lancer = async (synchroniser: boolean) => {
    if (await run(synchroniser)) setOpen(true)
  }

  return (
    <div className="space-y-4">
      <Card>
        <CardHeader className="flex-row flex-wrap items-center gap-4">
          <Cloud className="size-8 text-primary" strokeWidth={1.5} aria-hidden="true" />
          <div className="min-w-0 flex-1 basis-64">
            <h2 aria-live="polite" className="font-semibold text-base">
              {t(`dashboard.${titre(user, { ...etat, error })}`)}
            </h2>
            <p className="text-muted-foreground">{t('dashboard.subtitle')}</p>
          </div>
          <Button disabled={disabled || !user.dataTransferEnabled} onClick={() => void lancer(true)}>
            <RefreshCw className={cn(running === 'sync' && 'animate-spin')} />
            {t(`dashboard.${running === 'sync' ? 'syncingButton' : etat.error ? 'retry' : 'syncNow'}`)}
          </Button>
        </CardHeader>
        <CardContent className="flex flex-col gap-4">
          {running && (
            <div role="status" className="space-y-2">
              <p>
                {progress.total > 0
                  ? `${t('dashboard.progress')}${progress.done} / ${progress.total}`
                  : t('dashboard.connecting')}
              </p>
              <Progress value={progress.done} max={progress.total || 1} />
            </div>
          )}
          {error && (
            <p role="alert" className="flex gap-2 text-error">
              <CircleAlert className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
              {error}
            </p>
          )}
          <Interrupteur
            titre={t('dashboard.automatic')}
            description={t('dashboard.automaticDescription')}
            checked={user.dataTransferEnabled}
            disabled={disabled}
            onCheckedChange={(actif) => {
              oublierErreur()
              onToggle(actif)
            }}
          />
          {successAt && (
            <p className="text-muted-foreground">
              {t('dashboard.lastSuccess')}
              {successAt.toLocaleString(localeAffichage(i18n.language))}
            </p>
          )}
          <Button
            variant="ghost"
            className="-ml-4 self-start"
            aria-expanded={open}
            aria-controls={idDetail}
            onClick={() => {
              setOpen(!open)
              if (!open && !details && !running) void lancer(false)
            }}
          >
            {t('dashboard.details')}
            <ChevronDown className={cn('transition-transform', open && 'rotate-180')} />
          </Button>
          <section id={idDetail} hidden={!open} className="space-y-4">
            <DetailConducteurs details={details} />
            <Button variant="outline" size="sm" disabled={disabled} onClick={() => void lancer(false)}>
              {t('dashboard.refresh')}
            </Button>
          </section>
        </CardContent>
      </Card>
      <SectionCarte icone={CircleUserRound} titre={t('dashboard.account')}>
        <div className="flex flex-wrap items-center justify-between gap-4">
          <div className="min-w-0">
            <p className="font-medium">{[user.firstName, user.lastName].filter(Boolean).join(' ')}</p>
            <p className="truncate text-muted-foreground">{user.email}</p>
          </div>
          <Button variant="outline" disabled={disabled} onClick={onLogout}>
            <LogOut />
            {t('dashboard.logout')}
          </Button>
        </div>
      </SectionCarte>
      <SectionCarte icone={ShieldCheck} titre={t('dashboard.security')}>
        {securite}
      </SectionCarte>
      <footer className="flex flex-wrap items-center justify-center gap-x-4 gap-y-1 text-muted-foreground">
        <span className="flex items-center gap-2">
          <Smartphone className="size-4" aria-hidden="true" />
          {t('dashboard.phone')}
        </span>
        {(['android', 'ios'] as const).map((magasin) => (
          <ExternalLink key={magasin} href={LIENS[magasin]} className="text-primary hover:underline">
            {t(`dashboard.${magasin}`)}
          </ExternalLink>
        ))}
      </footer>
    </div>
  )
}

/** The headline: what matters most comes first. */
function titre({ dataTransferEnabled }: SyncUser, { running, error, details, successAt }: EtatTableau): string {
  if (running) return running === 'sync' ? 'syncing' : 'checking'
  if (!dataTransferEnabled) return 'disabled'
  if (error) return 'checkNeeded'
  if (details?.some(({ localDay, cloudDay }) => localDay !== cloudDay)) return 'pending'
  if (details?.every(({ localDay, cloudDay }) => !localDay && !cloudDay)) return 'empty'
  return successAt ? 'done' : 'enabled'
}

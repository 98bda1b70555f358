import { CircleAlert, CircleCheck, Info, LoaderCircle } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import type { DownloadProgress } from '../../shared/bridge/misesAJour'
import { Badge } from '../controls/Badge'
import { Button } from '../controls/Button'
import { anneauFocus, cn } from '../controls/classes'
import { Progress } from '../controls/Progress'
import { Dialog } from '../dialogs/Dialog'
import { localeAffichage, notesDansLaLangue } from '../texts'
import type { UpdateInfo } from './feed'
import { ManualLinuxDownloads } from './ManualLinuxDownloads'
import { TailleFichier } from './TailleFichier'
import { updateService } from './UpdateService'
import { useInstallation } from './useInstallation'

interface UpdateDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  updateInfo: UpdateInfo
  currentVersion: string
  /** The native updater has it already: it only remains to be installed. */
  alreadyDownloaded: boolean
  /** Asks the site again; answers what it offers now. */
  relireOffre: () => Promise<UpdateInfo | null>
  onOccupee: (occupee: boolean) => void
}

/** Where the driver sees and takes an update. Closed, it keeps its state. */
export function UpdateDialog({ open, onOpenChange, currentVersion, ...offre }: UpdateDialogProps) {
  const { t, i18n } = useTranslation()
  const installation = useInstallation(offre)
  const { estLinux, linuxPackage, state, downloadProgress, error } = installation
  const { version, releaseNotes, releaseNotesByLanguage, download, linuxDeb, linuxAppImage, hotUpdateUrl } =
    offre.updateInfo
  const notes = notesDansLaLangue(i18n.language, releaseNotesByLanguage, releaseNotes)
  const fichier = estLinux ? (linuxPackage === 'deb' ? linuxDeb : linuxAppImage) : download
  const estDirecte = !estLinux || Boolean(linuxPackage)
  const estPrete = state === 'downloaded' || state === 'install-cancelled'
  const fermer = () => onOpenChange(false)

  return (
    <Dialog
      open={open}
      onOpenChange={onOpenChange}
      title={t('desktop.update.title')}
      bodyClassName="flex flex-col gap-4"
    >
      <header className="space-y-1">
        <h3 className="font-semibold text-lg">{t('desktop.update.available')}</h3>
        <p className="text-muted-foreground">
          {t('desktop.update.current')} {currentVersion} {t('desktop.update.next')}{' '}
          <strong className="text-foreground">v{version}</strong>
        </p>
        {hotUpdateUrl && <Badge variant="success">{t('desktop.update.hot')}</Badge>}
      </header>
      {notes.length > 0 && (
        // Long notes scroll alone: progress, errors and buttons stay in sight.
        <section
          aria-label={t('desktop.update.notes')}
          // biome-ignore lint/a11y/noNoninteractiveTabindex: they are scrolled with the keyboard too
          tabIndex={0}
          className={cn('min-h-20 space-y-2 overflow-y-auto rounded-lg border bg-card p-4', anneauFocus)}
        >
          <h4 className="font-medium">{t('desktop.update.notes')}</h4>
          {notes.map((note, i) => (
            <p key={i} className="text-muted-foreground">
              {note}
            </p>
          ))}
        </section>
      )}
      {estLinux && linuxPackage === null && <ManualLinuxDownloads updateInfo={offre.updateInfo} />}
      {estLinux && linuxPackage === undefined && (
        <p role="status" className="flex items-center gap-2 text-muted-foreground">
          <Attente /> {t('desktop.update.check')}
        </p>
      )}
      {state === 'idle' && estDirecte && fichier && (
        <p className="flex justify-between gap-4">
          <span className="text-muted-foreground">{t('desktop.update.size')}</span>
          <TailleFichier fichier={fichier} />
        </p>
      )}
      {state === 'downloading' && downloadProgress && <Avancement {...downloadProgress} />}
      {estLinux && estPrete && !error && (
        <p role="status" className="flex gap-3">
          {state === 'downloaded' ? (
            <CircleCheck className="mt-0.5 size-4 shrink-0 text-success" aria-hidden="true" />
          ) : (
            <Info className="mt-0.5 size-4 shrink-0 text-muted-foreground" aria-hidden="true" />
          )}
          <span>
            {t(`desktop.update.${state === 'install-cancelled' ? 'cancelled' : 'ready'}`)}
            {linuxPackage === 'deb' && t('desktop.update.password')}
          </span>
        </p>
      )}
      {state === 'installing' && (
        <div role="status" className="flex gap-3 rounded-lg border bg-card p-4">
          <Attente />
          <div>
            <p className="font-medium">{t('desktop.update.installing')}</p>
            <p className="text-muted-foreground">{t(`desktop.update.${suite(installation)}`)}</p>
          </div>
        </div>
      )}
      {error && (
        <div role="alert" className="flex gap-3 rounded-lg border border-error/40 bg-error/10 p-4">
          <CircleAlert className="mt-0.5 size-4 shrink-0 text-error" aria-hidden="true" />
          <div className="min-w-0">
            <p className="font-medium text-error">{t('desktop.error')}</p>
            <p className="whitespace-pre-line [overflow-wrap:anywhere]">{error}</p>
          </div>
        </div>
      )}
      <footer className="flex flex-wrap justify-end gap-2">{boutons()}</footer>
    </Dialog>
  )

  function boutons(): ReactNode {
    switch (state) {
      case 'idle':
        return (
          <>
            <Button variant="outline" data-autofocus onClick={fermer}>
              {t('desktop.update.later')}
            </Button>
            {estDirecte && (
              <Button variant="gradient" disabled={!estLinux && !download} onClick={installation.telecharger}>
                {t('desktop.update.download')}
              </Button>
            )}
          </>
        )
      case 'downloading':
        return <BoutonOccupe texte={t('desktop.update.downloadingShort')} />
      case 'installing':
        return <BoutonOccupe texte={t('desktop.update.installingShort')} />
      case 'downloaded':
      case 'install-cancelled':
        return (
          <>
            {estLinux && error && (
              <Button variant="outline" onClick={installation.telecharger}>
                {t('desktop.update.redownload')}
              </Button>
            )}
            <Button variant="outline" onClick={fermer}>
              {t(estLinux ? 'desktop.update.later' : 'common.cancel')}
            </Button>
            <Button variant="gradient" onClick={installation.installer}>
              {t(`desktop.update.${estLinux ? 'restart' : 'install'}`)}
            </Button>
          </>
        )
      case 'error':
        return (
          <>
            <Button variant="outline" onClick={fermer}>
              {t('common.close')}
            </Button>
            <Button onClick={installation.reessayer}>{t('desktop.retry')}</Button>
          </>
        )
      default:
        return state satisfies never
    }
  }
}

/** What happens next while an update is installed. */
function suite({ estLinux, linuxPackage, estHotUpdate }: ReturnType<typeof useInstallation>) {
  if (estLinux && linuxPackage === 'deb') return 'ubuntu'
  return estHotUpdate ? 'prepare' : 'relaunch'
}

function Avancement({ bytesReceived, totalBytes, progress }: DownloadProgress) {
  const { t, i18n } = useTranslation()
  const taille = (octets: number) => updateService.formatFileSize(octets, i18n.language)
  const pourcentage = progress.toLocaleString(localeAffichage(i18n.language), { maximumFractionDigits: 1 })
  return (
    <div className="space-y-2">
      <p className="flex justify-between gap-4">
        <span>{t('desktop.update.downloading')}</span>
        {totalBytes > 0 && <span className="tabular-nums">{pourcentage} %</span>}
      </p>
      {totalBytes > 0 && <Progress value={progress} aria-label={t('desktop.update.downloading')} />}
      <p className="text-muted-foreground text-xs tabular-nums">
        {taille(bytesReceived)}
        {totalBytes > 0 ? ` / ${taille(totalBytes)}` : t('desktop.update.received')}
      </p>
    </div>
  )
}

const Attente = () => <LoaderCircle className="mt-0.5 size-4 shrink-0 animate-spin" aria-hidden="true" />

const BoutonOccupe = ({ texte }: { texte: string }) => (
  <Button disabled>
    <Attente />
    {texte}
  </Button>
)

import { Maximize, Minus, Square, X } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../../controls/classes'
import { ActionsRapides, type ActionsRapidesProps } from './ActionsRapides'
import { logoUrl } from './logo'

/** The top of the pages' frame: the window's strip, and the quick actions below it. */
export function TitleBar(props: ActionsRapidesProps) {
  return (
    <header className="shrink-0 border-b bg-sidebar">
      <BandeauFenetre />
      <ActionsRapides {...props} />
    </header>
  )
}

/** The window has no frame of the system's: this strip moves it and closes it. On Windows the browser keeps its own. */
export function BandeauFenetre() {
  if (hostBridge.platform === 'win32') return null
  const estMac = hostBridge.platform === 'darwin'
  return (
    <div className="flex h-8 items-center [app-region:drag]">
      {/* Free for the buttons that macOS draws into the window itself. */}
      {estMac && <div className="h-full w-19.5 [app-region:no-drag]" />}
      <div className={cn('pointer-events-none flex items-center gap-2', !estMac && 'pl-3')}>
        <Logo taille={estMac ? 16 : 20} initiale={!estMac} />
        <span className="font-title text-xs tracking-wide">Velmora</span>
      </div>
      {!estMac && <BoutonsFenetre />}
    </div>
  )
}

function Logo({ taille, initiale }: { taille: number; initiale: boolean }) {
  const [manque, setManque] = useState(false)
  if (!manque) return <img src={logoUrl} alt="Velmora" width={taille} height={taille} onError={() => setManque(true)} />
  return (
    initiale && <span className="grid size-5 place-items-center rounded bg-primary text-primary-foreground">V</span>
  )
}

function BoutonsFenetre() {
  const { t } = useTranslation()
  const [isMaximized, setIsMaximized] = useState(false)

  useEffect(() => {
    // The system can maximise the window too, and tells nobody.
    const demander = () => void hostBridge.window.isMaximized().then(setIsMaximized, () => {})
    demander()
    const releve = setInterval(demander, 500)
    return () => clearInterval(releve)
  }, [])

  async function agrandir() {
    const agrandie = await hostBridge.window.maximize()
    if (agrandie !== undefined) setIsMaximized(agrandie)
  }

  return (
    <div className="ml-auto flex h-full">
      <BoutonFenetre nom={t('a11y.minimize')} action={() => hostBridge.window.minimize()}>
        <Minus />
      </BoutonFenetre>
      <BoutonFenetre nom={t(isMaximized ? 'a11y.restore' : 'a11y.maximize')} action={agrandir}>
        {isMaximized ? <Square className="size-3" /> : <Maximize className="size-3.5" />}
      </BoutonFenetre>
      <BoutonFenetre
        nom={t('common.close')}
        action={() => hostBridge.window.close()}
        className="hover:bg-red-600 hover:text-white"
      >
        <X />
      </BoutonFenetre>
    </div>
  )
}

interface BoutonFenetreProps {
  nom: string
  action: () => Promise<unknown>
  className?: string
  children: ReactNode
}

function BoutonFenetre({ nom, action, className, children }: BoutonFenetreProps) {
  return (
    <button
      type="button"
      title={nom}
      aria-label={nom}
      // The driver types on: in a window that comes back, the space bar would close it again.
      onMouseDown={(event) => event.preventDefault()}
      onClick={() => void action().catch(() => {})}
      className={cn(
        'grid h-full w-11.5 cursor-pointer place-items-center text-muted-foreground outline-none transition-colors [app-region:no-drag]',
        'hover:bg-accent hover:text-foreground focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-inset [&_svg:not([class*=size-])]:size-4',
        className,
      )}
    >
      {children}
    </button>
  )
}

import { useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { errorMessage } from '../../../shared/errorMessage'
import { Button } from '../../controls/Button'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { supportService } from '../SupportService'

/** Lets the support look at the driver's screen, through a tool that exists for Windows and macOS only. */
export function RemoteAssistance({ disabled }: { disabled: boolean }) {
  return hostBridge.platform === 'linux' ? null : <Assistance disabled={disabled} />
}

type Etape = 'repos' | 'ouverte' | 'envoyee'

function Assistance({ disabled }: { disabled: boolean }) {
  const { t } = useTranslation()
  const champ = useId()
  const [occupe, setOccupe] = useState(false)
  const [etape, setEtape] = useState<Etape>('repos')
  const [identifiant, setIdentifiant] = useState('')
  const [erreur, setErreur] = useState('')
  /** Set at once: a second click must not start a second tool. */
  const verrou = useRef(false)
  const conversation = useRef<string | null>(null)
  const estMac = hostBridge.platform === 'darwin'

  async function agir(action: () => Promise<void>, siMuet: string) {
    if (verrou.current || disabled) return
    verrou.current = true
    setOccupe(true)
    setErreur('')
    try {
      await action()
    } catch (erreur) {
      setErreur(errorMessage(erreur) || t(siMuet))
    } finally {
      verrou.current = false
      setOccupe(false)
    }
  }

  const demarrer = () =>
    agir(async () => {
      // A tool that was opened before still shows its ID, also when it cannot be started again.
      setEtape((avant) => (avant === 'repos' ? avant : 'ouverte'))
      setIdentifiant('')
      conversation.current = supportService.getConversationId()
      const recu = await hostBridge.startRemoteAssistance()
      setEtape('ouverte')
      if (!recu) return
      setIdentifiant(recu)
      await transmettre(recu)
    }, 'desktop.assistance.failed')

  function envoyer() {
    const saisi = identifiant.replace(/\s/g, '')
    if (!/^\d{6,16}$/.test(saisi)) return setErreur(t('desktop.assistance.enterId'))
    return agir(() => transmettre(saisi), 'desktop.assistance.failedSend')
  }

  async function transmettre(id: string) {
    // The answer may take minutes; whoever reads the conversation of then was not asked for help.
    if (supportService.getConversationId() !== conversation.current) throw new Error(t('desktop.assistance.changed'))
    await supportService.sendMessage(`[Assistance Velmora] ID=${id}\n${DEMANDE}`)
    setEtape('envoyee')
  }

  const bouton = occupe ? 'preparing' : etape === 'envoyee' ? 'restart' : 'start'
  return (
    <section className="min-w-0 max-w-md space-y-2">
      <Button
        variant="outline"
        size="sm"
        title={t('desktop.assistance.permission')}
        disabled={disabled || occupe}
        onClick={demarrer}
      >
        {t(`desktop.assistance.${bouton}`)}
      </Button>
      <details className="text-muted-foreground text-xs">
        <summary className="cursor-pointer">
          {t('desktop.assistance.help')}
          {estMac && ' Mac'}
        </summary>
        <div className="mt-1 space-y-1">
          <p>{t('desktop.assistance.stop')}</p>
          <p>{t('desktop.assistance.audio')}</p>
          {estMac && <p>{t('desktop.assistance.mac')}</p>}
        </div>
      </details>
      {occupe && <p className="text-xs">{t('desktop.assistance.first')}</p>}
      {etape === 'ouverte' && !occupe && (
        <div className="space-y-1.5">
          <Label htmlFor={champ}>{t('desktop.assistance.id')}</Label>
          <div className="flex gap-2">
            <Input
              id={champ}
              inputMode="numeric"
              maxLength={24}
              value={identifiant}
              onChange={({ target }) => setIdentifiant(target.value)}
            />
            <Button variant="secondary" disabled={disabled} onClick={envoyer}>
              {t('desktop.assistance.send')}
            </Button>
          </div>
        </div>
      )}
      {etape === 'envoyee' && (
        <p role="status" className="text-success text-xs">
          {t('desktop.assistance.sent')}
        </p>
      )}
      {erreur && (
        <p role="alert" className="text-error text-xs">
          {erreur}
        </p>
      )}
    </section>
  )
}

/** For the support, which reads French. */
const DEMANDE =
  'Je demande une assistance à distance. Je garderai RustDesk ouvert et accepterai la connexion du support.'

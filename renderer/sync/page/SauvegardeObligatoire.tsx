import { Download, ShieldAlert } from 'lucide-react'
import { Trans } from 'react-i18next'
import { Button } from '../../controls/Button'
import { CaseACocher } from '../../controls/CaseACocher'
import { Dialog } from '../../dialogs/Dialog'
import { useTextes } from '../textes'
import { ChampCle } from './ChampCle'
import type { ActionsCle } from './CleRecuperation'

interface SauvegardeObligatoireProps extends ActionsCle {
  open: boolean
  onOpenChange: (open: boolean) => void
  hasBackedUp: boolean
  onBackedUpChange: (fait: boolean) => void
  onActiver: () => void
}

/** Stands before the first transfer of this installation: without the key the data are lost with the password. */
export function SauvegardeObligatoire(props: SauvegardeObligatoireProps) {
  const { open, onOpenChange, hasBackedUp, onBackedUpChange, onActiver, cle, onCopier, onEnregistrer } = props
  const t = useTextes()
  return (
    <Dialog
      open={open}
      onOpenChange={onOpenChange}
      title={t('connected.forced_backup.title')}
      bodyClassName="space-y-4"
    >
      <div className="flex gap-3 rounded-lg border border-error/40 bg-error/10 p-3">
        <ShieldAlert className="size-6 shrink-0 text-error" aria-hidden="true" />
        <div className="space-y-1">
          <p className="font-bold text-error uppercase">{t('connected.critical_attention')}</p>
          <p>
            <Trans t={t} i18nKey="connected.forced_backup.critical_warning" components={{ bold: <strong /> }} />
          </p>
        </div>
      </div>
      <p className="text-muted-foreground">{t('connected.forced_backup.desc')}</p>
      <ChampCle cle={cle} onCopier={onCopier} />
      <div className="space-y-2">
        <Button variant="outline" className="w-full" onClick={onEnregistrer}>
          <Download />
          {t('connected.forced_backup.save_btn')}
        </Button>
        <p className="text-muted-foreground text-xs">{t('connected.forced_backup.save_instruction')}</p>
      </div>
      <CaseACocher
        className="items-start whitespace-normal"
        texte={t('connected.forced_backup.confirm_label')}
        cochee={hasBackedUp}
        onChange={onBackedUpChange}
      />
      <Button className="w-full" disabled={!hasBackedUp} onClick={onActiver}>
        {t('connected.forced_backup.enable_btn')}
      </Button>
    </Dialog>
  )
}

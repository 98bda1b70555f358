import { Download, KeyRound } from 'lucide-react'
import { Button } from '../../controls/Button'
import { useTextes } from '../textes'
import { ChampCle } from './ChampCle'

export interface ActionsCle {
  /** Null when this computer has none; undefined while it is being read. */
  cle: string | null | undefined
  onCopier: () => void
  onEnregistrer: () => void
}

/** The account's key on this computer, and the way to bring in an older one. */
export function CleRecuperation({ cle, onCopier, onEnregistrer, onImporter }: ActionsCle & { onImporter: () => void }) {
  const t = useTextes()
  return (
    <>
      <p className="text-muted-foreground">{t('connected.recovery_key_desc')}</p>
      {cle === null ? (
        <p role="alert" className="rounded-lg border border-warning/40 bg-warning/10 p-3">
          {t('connected.missing_key_desc')}
        </p>
      ) : (
        <ChampCle cle={cle} masquee onCopier={onCopier} />
      )}
      <div className="flex flex-wrap gap-2">
        {cle && (
          <Button variant="outline" onClick={onEnregistrer}>
            <Download />
            {t('connected.recovery_key_save_btn')}
          </Button>
        )}
        <Button variant="outline" onClick={onImporter}>
          <KeyRound />
          {t('connected.recovery_key_import_btn')}
        </Button>
      </div>
    </>
  )
}

import { Copy, Eye, EyeOff } from 'lucide-react'
import { useId, useState } from 'react'
import { Button } from '../../controls/Button'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { useTextes } from '../textes'

interface ChampCleProps {
  /** Nothing without a key, or while it is being read. */
  cle: string | null | undefined
  masquee?: boolean
  onCopier: () => void
}

/** The recovery key to read and to copy; `masquee` hides it until the driver asks for it. */
export function ChampCle({ cle, masquee, onCopier }: ChampCleProps) {
  const t = useTextes()
  const id = useId()
  const [keyVisible, setKeyVisible] = useState(false)
  const estCachee = masquee && !keyVisible
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>{t('connected.recovery_key_title')}</Label>
      <div className="flex gap-2">
        <Input
          id={id}
          readOnly
          type={estCachee ? 'password' : 'text'}
          value={cle ?? ''}
          className="font-mono text-xs"
          onFocus={({ target }) => target.select()}
        />
        {masquee && (
          <Button
            variant="outline"
            size="icon"
            aria-label={t(`dashboard.${keyVisible ? 'hideKey' : 'showKey'}`)}
            title={t(`dashboard.${keyVisible ? 'hideKey' : 'showKey'}`)}
            onClick={() => setKeyVisible(!keyVisible)}
          >
            {keyVisible ? <EyeOff /> : <Eye />}
          </Button>
        )}
        <Button
          variant="outline"
          size="icon"
          aria-label={t('connected.recovery_key_copy')}
          title={t('connected.recovery_key_copy')}
          onClick={onCopier}
        >
          <Copy />
        </Button>
      </div>
    </div>
  )
}

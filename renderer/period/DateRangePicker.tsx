import { CalendarRange } from 'lucide-react'
import { Popover } from 'radix-ui'
import { type SubmitEvent, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { Input } from '../controls/Input'
import { Label } from '../controls/Label'
import { useNavigation } from './NavigationContext'
import { cleDateCivile } from './periode'

/** The last button of a period bar: any first and last day. */
export function DateRangePicker() {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const active = useNavigation().modeVue === 'Personnalise'
  return (
    <Popover.Root open={open} onOpenChange={setOpen}>
      <Popover.Trigger asChild>
        <Button
          variant={active ? 'default' : 'ghost'}
          size="icon"
          aria-label={t('a11y.customPeriodTitle')}
          title={t('a11y.customPeriodTitle')}
          aria-pressed={active}
        >
          <CalendarRange />
        </Button>
      </Popover.Trigger>
      <Popover.Portal>
        <Popover.Content
          align="end"
          sideOffset={4}
          collisionPadding={8}
          aria-label={t('a11y.customPeriodTitle')}
          className="z-40 w-80 animate-enter rounded-xl border bg-popover p-4 shadow-2xl outline-none data-[state=closed]:animate-leave"
        >
          <Formulaire onApplique={() => setOpen(false)} />
        </Popover.Content>
      </Popover.Portal>
    </Popover.Root>
  )
}

function Formulaire({ onApplique }: { onApplique: () => void }) {
  const { t } = useTranslation()
  const id = useId()
  const { dateDebut, dateFin, setDateRange } = useNavigation()
  const [premier, setPremier] = useState(cleDateCivile(dateDebut))
  const [dernier, setDernier] = useState(cleDateCivile(new Date(dateFin.getTime() - 1)))
  // Both are YYYY-MM-DD, or empty while a date is incomplete.
  const complet = premier !== '' && dernier !== ''
  // A year of two digits is the year 26 until the driver leaves the field.
  const inverse = complet && premier > dernier && dernier >= '2000'

  function appliquer(event: SubmitEvent) {
    event.preventDefault()
    if (!complet || inverse) return
    const fin = minuit(dernier)
    fin.setDate(fin.getDate() + 1)
    setDateRange(minuit(premier), fin)
    onApplique()
  }

  return (
    <form onSubmit={appliquer} className="space-y-4">
      <h3 className="font-semibold">{t('a11y.customPeriodTitle')}</h3>
      <div className="grid grid-cols-2 gap-3">
        <Jour id={`${id}debut`} titre={t('a11y.start')} valeur={premier} onChange={setPremier} refuse={inverse} />
        <Jour id={`${id}fin`} titre={t('a11y.end')} valeur={dernier} onChange={setDernier} refuse={inverse} />
      </div>
      <p role="status" className={cn('text-error text-xs', !inverse && 'sr-only')}>
        {inverse && t('a11y.invalidPeriod')}
      </p>
      <Button type="submit" className="w-full" disabled={!complet || inverse}>
        {t('a11y.apply')}
      </Button>
    </form>
  )
}

interface JourProps {
  id: string
  titre: string
  valeur: string
  onChange: (jour: string) => void
  refuse: boolean
}

function Jour({ id, titre, valeur, onChange, refuse }: JourProps) {
  return (
    <div className="min-w-0 space-y-2">
      <Label htmlFor={id}>{titre}</Label>
      <Input
        id={id}
        type="date"
        required
        aria-invalid={refuse}
        className="px-2"
        value={valeur}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}

const minuit = (jour: string) => new Date(`${jour}T00:00`)

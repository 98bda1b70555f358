import { ChevronDown, Search, X } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'
import { PanneauVehicules } from './PanneauVehicules'

interface FiltreVehiculeTimelineProps {
  /** As they are written, one for each vehicle. */
  plaques: readonly string[]
  /** Empty for all vehicles, `FILTRE_SANS_VEHICULE`, or a normalised registration. */
  valeur: string
  libelleSelection: string
  /** Whether some activity names no vehicle. */
  sansVehicule: boolean
  disabled: boolean
  onChange: (valeur: string) => void
}

/** Chooses the vehicle whose hours the page shows. */
export function FiltreVehiculeTimeline(props: FiltreVehiculeTimelineProps) {
  const { valeur, libelleSelection, disabled, onChange } = props
  const { t } = useTranslation()
  const listeId = useId()
  const controle = useRef<HTMLDivElement>(null)
  const bouton = useRef<HTMLButtonElement>(null)
  const panneau = useRef<HTMLDivElement>(null)
  const [ouvert, setOuvert] = useState(false)
  if (ouvert && disabled) setOuvert(false)

  const estDedans = (element: EventTarget | null) =>
    [controle, panneau].some(({ current }) => current?.contains(element as Node | null))

  function fermerSurBouton() {
    setOuvert(false)
    bouton.current?.focus()
  }

  function choisir(choix: string) {
    onChange(choix)
    fermerSurBouton()
  }

  return (
    <div ref={controle} className="flex">
      <Button
        ref={bouton}
        variant="outline"
        disabled={disabled}
        aria-label={`${t('pages.home.vehicle_filter.label')} : ${libelleSelection}`}
        aria-haspopup="listbox"
        aria-expanded={ouvert}
        aria-controls={ouvert ? listeId : undefined}
        onClick={() => setOuvert(!ouvert)}
        onKeyDown={(event) => {
          if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return
          event.preventDefault()
          setOuvert(true)
        }}
        className={cn('max-w-72', valeur && 'rounded-r-none border-primary bg-primary/15 hover:bg-primary/25')}
      >
        <Search aria-hidden="true" />
        <span className={cn('truncate', valeur && valeur !== FILTRE_SANS_VEHICULE && 'font-mono')}>
          {libelleSelection}
        </span>
        <ChevronDown aria-hidden="true" />
      </Button>
      {valeur && (
        <Button
          variant="outline"
          size="icon"
          disabled={disabled}
          aria-label={t('pages.home.vehicle_filter.clear')}
          title={t('pages.home.vehicle_filter.clear')}
          onClick={() => choisir('')}
          className="rounded-l-none border-primary border-l-0"
        >
          <X aria-hidden="true" />
        </Button>
      )}
      {ouvert && bouton.current && (
        <PanneauVehicules
          {...props}
          ref={panneau}
          bouton={bouton.current}
          listeId={listeId}
          estDedans={estDedans}
          onChoisir={choisir}
          onFermer={() => setOuvert(false)}
          onFermerSurBouton={fermerSurBouton}
        />
      )}
    </div>
  )
}

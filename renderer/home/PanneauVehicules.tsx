import { Check } from 'lucide-react'
import { type KeyboardEvent, type RefObject, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import { Input } from '../controls/Input'
import { FILTRE_SANS_VEHICULE, normaliserImmatriculation } from '../store/vehicules'
import { placerPanneau } from './placerPanneau'

interface PanneauVehiculesProps {
  ref: RefObject<HTMLDivElement | null>
  plaques: readonly string[]
  valeur: string
  sansVehicule: boolean
  bouton: HTMLElement
  listeId: string
  /** Whether an element belongs to the filter, in this panel or outside it. */
  estDedans: (element: EventTarget | null) => boolean
  onChoisir: (valeur: string) => void
  onFermer: () => void
  onFermerSurBouton: () => void
}

/** The vehicles of the period, found by a part of their registration. */
export function PanneauVehicules(props: PanneauVehiculesProps) {
  const { ref, plaques, valeur, sansVehicule, bouton, listeId, onChoisir, onFermer, onFermerSurBouton } = props
  const { t } = useTranslation()
  const champ = useRef<HTMLInputElement>(null)
  const [recherche, setRecherche] = useState('')
  const [actif, setActif] = useState({ plaques, index: 0 })
  const [place] = useState(() => mesurerPlace(bouton))

  const options = useMemo(() => {
    const cherche = normaliserImmatriculation(recherche)
    const trouvees = plaques
      .map((plaque) => ({ valeur: normaliserImmatriculation(plaque), libelle: plaque }))
      .filter((option) => option.valeur.includes(cherche))
    if (cherche) return trouvees
    const sans = { valeur: FILTRE_SANS_VEHICULE, libelle: t('pages.home.vehicle_filter.unassigned') }
    return [
      { valeur: '', libelle: t('pages.home.vehicle_filter.all') },
      ...(sansVehicule || valeur === FILTRE_SANS_VEHICULE ? [sans] : []),
      ...trouvees,
    ]
  }, [plaques, recherche, sansVehicule, valeur, t])
  // Other vehicles, another list: its first entry is the active one.
  const index = actif.plaques === plaques ? Math.min(actif.index, options.length - 1) : 0
  const activer = (choix: number) => setActif({ plaques, index: Math.max(0, Math.min(choix, options.length - 1)) })

  useEffect(() => champ.current?.focus({ preventScroll: true }), [])
  useEffect(() => {
    document.getElementById(`${listeId}-${index}`)?.scrollIntoView?.({ block: 'nearest' })
  }, [listeId, index])

  const fermerSiDehors = useEffectEvent(({ target }: Event) => {
    if (!props.estDedans(target)) onFermer()
  })
  const fermerAuDefilement = useEffectEvent(({ target }: Event) => {
    if (!ref.current?.contains(target as Node)) onFermer()
  })
  const fermer = useEffectEvent(onFermer)
  useEffect(() => {
    const arret = new AbortController()
    const { signal } = arret
    document.addEventListener('pointerdown', (event) => fermerSiDehors(event), { signal })
    document.addEventListener('focusin', (event) => fermerSiDehors(event), { signal })
    window.addEventListener('scroll', (event) => fermerAuDefilement(event), { signal, capture: true })
    window.addEventListener('resize', () => fermer(), { signal })
    return () => arret.abort()
  }, [])

  function surTouche(event: KeyboardEvent) {
    if (event.key === 'Tab') return onFermerSurBouton()
    const option = options[index]
    if (event.key === 'Escape') onFermerSurBouton()
    else if (event.key === 'ArrowDown') activer(index + 1)
    else if (event.key === 'ArrowUp') activer(index - 1)
    else if (event.key === 'Enter' && option) onChoisir(option.valeur)
    else return
    event.preventDefault()
  }

  const libelle = t('pages.home.vehicle_filter.label')
  return createPortal(
    <div
      ref={ref}
      style={place}
      className="fixed z-40 flex animate-enter flex-col gap-2 rounded-xl border bg-popover p-2 shadow-2xl"
    >
      <Input
        ref={champ}
        role="combobox"
        aria-label={libelle}
        aria-expanded
        aria-controls={listeId}
        aria-autocomplete="list"
        aria-activedescendant={options.length > 0 ? `${listeId}-${index}` : undefined}
        autoComplete="off"
        placeholder={t('pages.home.vehicle_filter.placeholder')}
        value={recherche}
        onChange={({ target }) => {
          setRecherche(target.value)
          activer(0)
        }}
        onKeyDown={surTouche}
        className="shrink-0"
      />
      {options.length > 0 ? (
        <div id={listeId} role="listbox" aria-label={libelle} className="max-h-56 min-h-0 overflow-y-auto">
          {options.map((option, i) => {
            const choisie = option.valeur === valeur
            return (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the keys are those of the search field, which keeps the focus
              <div
                key={option.valeur}
                id={`${listeId}-${i}`}
                role="option"
                aria-selected={choisie}
                tabIndex={-1}
                onPointerMove={() => activer(i)}
                onMouseDown={(event) => event.preventDefault()}
                onClick={() => onChoisir(option.valeur)}
                className={cn(
                  'flex cursor-pointer items-center gap-2 rounded-md px-2 py-2',
                  i === index && 'bg-accent',
                )}
              >
                <Check aria-hidden="true" className={cn('size-4 text-primary', !choisie && 'invisible')} />
                <span
                  className={cn('truncate', option.valeur && option.valeur !== FILTRE_SANS_VEHICULE && 'font-mono')}
                >
                  {option.libelle}
                </span>
              </div>
            )
          })}
        </div>
      ) : (
        <p role="status" className="p-2 text-muted-foreground">
          {t('pages.home.vehicle_filter.no_results')}
        </p>
      )}
    </div>,
    document.body,
  )
}

function mesurerPlace(bouton: HTMLElement) {
  const fenetre = { largeur: window.innerWidth, hauteur: window.innerHeight }
  const page = bouton.closest('main')?.getBoundingClientRect() ?? { left: 0, right: fenetre.largeur }
  return placerPanneau(bouton.getBoundingClientRect(), page, fenetre)
}

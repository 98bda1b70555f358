import { Clock, Sigma } from 'lucide-react'
import { type RefObject, useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { Badge } from '../controls/Badge'
import { VehicleIcon } from '../controls/VehicleIcon'
import { useParametres } from '../settings/ParametresContext'
import { formaterDuree, formaterHeure } from '../texts/dates'
import type { Bloc } from './blocs'
import { type Dessin, trouverBloc } from './dessin'
import { obtenirTexteActivite, type TextesBlocs } from './textes'

const LARGEUR = 200
const HAUTEUR = 140
const ECART = 4

interface InfobulleActiviteProps {
  /** Holds the rows. */
  zone: RefObject<HTMLElement | null>
  dessin: Dessin
  textes: TextesBlocs
}

/** Tells of the block under the pointer or the keyboard focus: one for the whole timeline, whose blocks only carry ids. */
export function InfobulleActivite({ zone, dessin, textes }: InfobulleActiviteProps) {
  const [visee, setVisee] = useState<{ bloc: Bloc; rect: DOMRect }>()

  useEffect(() => {
    const element = zone.current!
    const ecoutes = new AbortController()
    const ecouter = (noms: string[], suivre: (evenement: Event) => void, cible: EventTarget = element) => {
      for (const nom of noms) cible.addEventListener(nom, suivre, { signal: ecoutes.signal, capture: true })
    }
    const cacher = () => setVisee(undefined)
    const montrer = (evenement: Event) => {
      const cible = (evenement.target as Element).closest<HTMLElement>('[data-activity-id]')
      const bloc = cible && trouverBloc(dessin, cible.dataset.activityId)
      setVisee(bloc ? { bloc, rect: cible.getBoundingClientRect() } : undefined)
    }
    ecouter(['pointerover'], (evenement) => (evenement as PointerEvent).buttons === 0 && montrer(evenement))
    ecouter(['focusin'], (evenement) => (evenement.target as Element).matches(':focus-visible') && montrer(evenement))
    ecouter(['pointerdown', 'pointerleave', 'focusout', 'keydown'], cacher)
    ecouter(['scroll'], cacher, window)
    return () => ecoutes.abort()
  }, [zone, dessin])

  if (!visee) return null
  const { bloc, rect } = visee
  const centre = (Math.max(rect.left, 0) + Math.min(rect.right, window.innerWidth)) / 2
  const dessus = rect.top > HAUTEUR
  return createPortal(
    <div
      className="pointer-events-none fixed z-45 space-y-1.5 rounded-md border bg-popover px-3 py-2 text-xs shadow-lg"
      style={{
        width: LARGEUR,
        left: Math.min(Math.max(centre - LARGEUR / 2, ECART), window.innerWidth - LARGEUR - ECART),
        ...(dessus ? { bottom: window.innerHeight - rect.top + ECART } : { top: rect.bottom + ECART }),
      }}
      aria-hidden="true"
    >
      <ContenuInfobulle bloc={bloc} textes={textes} />
    </div>,
    document.body,
  )
}

function ContenuInfobulle({ bloc, textes }: { bloc: Bloc; textes: TextesBlocs }) {
  const { t } = useTranslation()
  const { iconeVehicule } = useParametres()
  const { activite, couleur, heureDebut, heureFin, dureeMinutes, fuseau } = bloc
  const plaque = activite.Vehicule?.Immatriculation
  const lignes = [
    { cle: 'start', Signe: Clock, valeur: formaterHeure(heureDebut, fuseau) },
    { cle: 'end', Signe: Clock, valeur: formaterHeure(heureFin, fuseau) },
    { cle: 'duration', Signe: Sigma, valeur: formaterDuree(dureeMinutes) },
  ]
  return (
    <>
      <p className="flex items-center gap-2 font-semibold uppercase">
        <span className="size-2.5 shrink-0 rounded-full border border-foreground/20" style={{ background: couleur }} />
        {obtenirTexteActivite(bloc, textes)}
        {activite.IsOverride && (
          <Badge variant="outline" className="ml-auto px-1.5 py-0 text-[9px]">
            {t('desktop.modified')}
          </Badge>
        )}
      </p>
      {lignes.map(({ cle, Signe, valeur }) => (
        <p key={cle} className="flex items-center gap-1.5 text-muted-foreground">
          <Signe className="size-3" />
          {t(`pages.timeline.${cle}`)}
          <strong className="ml-auto text-foreground tabular-nums">{valeur}</strong>
        </p>
      ))}
      {plaque && (
        <p className="flex items-center gap-1.5 text-[11px] text-muted-foreground italic">
          <VehicleIcon icone={iconeVehicule} size={10} />
          {t('pages.timeline.truck')}: {plaque}
        </p>
      )}
    </>
  )
}

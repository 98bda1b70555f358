import { useLayoutEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../controls/classes'
import { VehicleIcon } from '../controls/VehicleIcon'
import { formaterHeure } from '../texts/dates'
import { formaterDate } from './dates'
import type { LigneActivite } from './lignes'

/** Pixels. */
export const HAUTEUR_LIGNE = 38

interface LignesActivitesProps {
  lignes: readonly LigneActivite[]
  onChoisir: (ligne: LigneActivite) => void
}

/**
 * The activities of a day, each of which opens its details.
 *
 * The rows are plain elements: a year has 17,000 of them, and React would need 0.2 s to forget them at each new filter.
 */
export function LignesActivites({ lignes, onChoisir }: LignesActivitesProps) {
  const { i18n } = useTranslation()
  const liste = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const boutons = lignes.map((ligne) => {
      const bouton = creerLigne(ligne, i18n.language)
      bouton.addEventListener('click', () => onChoisir(ligne))
      return bouton
    })
    liste.current!.replaceChildren(...boutons)
  }, [lignes, i18n.language, onChoisir])
  return <div ref={liste} />
}

function creerLigne(ligne: LigneActivite, langue: string): HTMLButtonElement {
  const { activite, dateDebut, dateFin, dureeFormatee, typeActivite, couleur } = ligne
  const [debut, fin] = [formaterHeure(dateDebut), formaterHeure(dateFin)]
  const plaque = activite.Vehicule?.Immatriculation
  const nom = [formaterDate(dateDebut, langue), debut, fin, typeActivite, dureeFormatee, plaque]
  const bouton = document.createElement('button')
  bouton.type = 'button'
  bouton.className = CLASSES.ligne
  bouton.style.height = `${HAUTEUR_LIGNE}px`
  bouton.style.setProperty('--couleur', couleur)
  bouton.ariaHasPopup = 'dialog'
  bouton.ariaLabel = nom.filter(Boolean).join(', ')
  bouton.append(
    creerTexte(`${debut} → ${fin}`, CLASSES.heures),
    creerTexte(typeActivite, CLASSES.type),
    creerTexte(dureeFormatee, CLASSES.duree),
    creerTexte(plaque || '—', plaque ? CLASSES.plaque : CLASSES.sansPlaque),
  )
  return bouton
}

function creerTexte(texte: string, classes: string): HTMLSpanElement {
  const element = document.createElement('span')
  element.className = classes
  element.textContent = texte
  return element
}

const CLASSES = {
  ligne: cn(
    'relative flex w-full cursor-pointer items-center gap-4 pr-5 pl-12 text-left outline-none hover:bg-accent',
    'focus-visible:ring-2 focus-visible:ring-ring focus-visible:ring-inset',
    // The dot, on the line that joins those of a day.
    'after:absolute after:left-5 after:size-2.5 after:rounded-full after:border after:border-foreground/25 after:bg-(--couleur)',
    'before:absolute before:inset-y-0 before:left-6 before:w-px before:bg-border first:before:top-1/2 last:before:bottom-1/2',
  ),
  heures: 'shrink-0 text-muted-foreground tabular-nums',
  type: 'truncate font-medium',
  duree: 'shrink-0 rounded-md bg-muted px-2 py-0.5 text-muted-foreground text-xs tabular-nums',
  plaque: cn(
    'ml-auto flex shrink-0 items-center gap-1.5 text-muted-foreground text-xs',
    'before:size-3 before:bg-current before:[mask:var(--vehicule)]',
  ),
  sansPlaque: 'ml-auto text-muted-foreground text-xs',
}

/** Puts the driver's pictogram of a vehicle into `--vehicule` of the element around it, for all rows there. */
export function PictogrammeVehicule({ icone }: { icone: string }) {
  const donner = (dessin: SVGSVGElement | null) => {
    const image = dessin && encodeURIComponent(new XMLSerializer().serializeToString(dessin))
    dessin?.parentElement?.style.setProperty('--vehicule', `url("data:image/svg+xml,${image}")`)
  }
  return <VehicleIcon key={icone} ref={donner} icone={icone} size={12} className="hidden" />
}

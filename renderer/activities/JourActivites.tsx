import { CalendarDays } from 'lucide-react'
import { memo, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { DessinDiffere } from './DessinDiffere'
import { formaterDateLongue } from './dates'
import { HAUTEUR_LIGNE, LignesActivites } from './LignesActivites'
import { formaterDuree, type GroupeJour, type LigneActivite } from './lignes'
import { Pastille } from './Pastille'

/** Pixels. */
const HAUTEUR_TITRE = 38

interface JourActivitesProps {
  jour: GroupeJour
  /** Tells when it is the day's turn to draw its rows; without it they are there at once. */
  dessin: DessinDiffere | undefined
  onChoisir: (ligne: LigneActivite) => void
}

/** A day of the long list, which has its full height before it is drawn. */
export const JourActivites = memo(function JourActivites({ jour, dessin, onChoisir }: JourActivitesProps) {
  const section = useRef<HTMLElement>(null)
  const [dessine, setDessine] = useState<GroupeJour>()
  const pret = !dessin || dessine === jour
  useEffect(() => {
    if (!pret) return dessin.prevoir(section.current!, jour.rows.length, () => setDessine(jour))
  }, [pret, dessin, jour])

  const hauteur = HAUTEUR_TITRE + jour.rows.length * HAUTEUR_LIGNE
  return (
    <section
      ref={section}
      aria-labelledby={`jour-${jour.dateKey}`}
      className="[content-visibility:auto]"
      style={{ height: hauteur, containIntrinsicHeight: hauteur }}
    >
      {pret && (
        <>
          <TitreJour jour={jour} />
          <LignesActivites lignes={jour.rows} onChoisir={onChoisir} />
        </>
      )}
    </section>
  )
})

/** Stays at the top of the page while the day's activities scroll past. Its height holds two lines, for narrow windows. */
function TitreJour({ jour }: { jour: GroupeJour }) {
  const { i18n } = useTranslation()
  const { dateKey, dateObj, totauxParType } = jour
  return (
    <header
      className="sticky top-0 z-10 flex flex-wrap content-center items-center gap-x-4 border-b bg-muted px-5"
      style={{ height: HAUTEUR_TITRE }}
    >
      <CalendarDays aria-hidden="true" className="size-4 shrink-0 text-primary" />
      <h3 id={`jour-${dateKey}`} className="truncate font-semibold leading-4.5">
        {formaterDateLongue(dateObj, i18n.language)}
      </h3>
      <ul className="ml-auto flex shrink-0 gap-4 text-xs leading-4 tabular-nums">
        {[...totauxParType].map(([type, { minutes, couleur }]) => (
          <li key={type} title={type} className="flex items-center gap-1.5">
            <Pastille couleur={couleur} />
            <span className="sr-only">{type}</span>
            {formaterDuree(minutes)}
          </li>
        ))}
      </ul>
    </header>
  )
}

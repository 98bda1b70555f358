import { useTranslation } from 'react-i18next'
import type { CouleursActivites } from '../../store/parametres'
import { ACTIVITES, type Activite, remplissage } from './couleurs'

const JOURNEE: { heures: number; activite: Activite; texte?: string }[] = [
  { heures: 4, activite: 'conduite', texte: 'conduite' },
  { heures: 2.5, activite: 'repos' },
  { heures: 5.5, activite: 'disponibilite', texte: 'disponibilite' },
  { heures: 6, activite: 'autreTravail', texte: 'travail' },
  { heures: 4, activite: 'conduite', texte: 'conduite' },
  { heures: 2, activite: 'longRepos' },
]

/** A day as the timeline draws it, in the chosen colours. */
export function ApercuJournee({ couleurs }: { couleurs: CouleursActivites }) {
  const { t } = useTranslation()
  return (
    <div className="min-w-0 space-y-3">
      <h3 className="font-medium">{t('pages.settings.preview_title')}</h3>
      <div>
        <div className="flex h-6 border-input border-r text-muted-foreground text-xs" aria-hidden="true">
          {['00h', '06h', '12h', '18h'].map((heure) => (
            <span key={heure} className="flex-1 border-input border-l pl-1">
              {heure}
            </span>
          ))}
        </div>
        <div className="flex h-12 overflow-hidden rounded-b-md border border-input">
          {JOURNEE.map(({ heures, activite, texte }, i) => (
            <div
              key={i}
              className="grid min-w-0 place-items-center px-0.5 text-center text-[10px] leading-3"
              style={{
                width: `${(heures / 24) * 100}%`,
                background: remplissage(couleurs, activite, 4),
                color: couleurLisible(couleurs[activite]),
              }}
            >
              {texte && <span className="max-w-full break-words">{t(`pages.settings.activities.${texte}`)}</span>}
            </div>
          ))}
        </div>
      </div>
      <ul className="flex flex-wrap gap-x-4 gap-y-1.5 text-xs">
        {ACTIVITES.map((activite) => (
          <li key={activite} className="flex items-center gap-1.5">
            <span
              className="size-3 rounded-sm border border-input"
              style={{ background: remplissage(couleurs, activite, 3) }}
              aria-hidden="true"
            />
            {t(`pages.settings.activities.${activite}`)}
          </li>
        ))}
      </ul>
    </div>
  )
}

/** Black on light grounds, white on dark ones; green counts most for the eye. */
function couleurLisible(fond: string): string {
  const [rouge = 0, vert = 0, bleu = 0] = [1, 3, 5].map((i) => Number.parseInt(fond.slice(i, i + 2), 16))
  return 0.3 * rouge + 0.6 * vert + 0.1 * bleu > 140 ? '#000000' : '#FFFFFF'
}

import { TachographActivityIcon } from '../controls/TachographActivityIcon'
import type { Nature } from './couleurs'

const SIGNES: Record<Nature, string> = {
  conduite: 'conduite',
  travail: 'travail',
  disponibilite: 'disponibilite',
  repos: 'repos',
  longRepos: 'repos',
  inconnu: 'inconnu',
  autre: 'inconnu',
}

const idSigne = (signe: string) => `timeline-${signe}`

/** The signs, drawn once: a year shows some thousand of them. */
export function PictogrammesPartages() {
  return (
    <svg className="absolute size-0" aria-hidden="true">
      <defs>
        {[...new Set(Object.values(SIGNES))].map((signe) => (
          <TachographActivityIcon key={signe} id={idSigne(signe)} activite={signe} />
        ))}
      </defs>
    </svg>
  )
}

export function Pictogramme({ nature }: { nature: Nature }) {
  return (
    <svg width={16} height={16} aria-hidden="true">
      <use href={`#${idSigne(SIGNES[nature])}`} />
    </svg>
  )
}

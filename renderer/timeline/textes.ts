import type { TFunction } from 'i18next'
import { dateNavigationService, formaterDuree, obtenirFormateur } from '../texts/dates'
import type { Bloc } from './blocs'
import type { Nature } from './couleurs'

/** What blocks say, looked up once: a year has thousands of them. */
export interface TextesBlocs {
  langue: string
  natures: Record<Exclude<Nature, 'autre'>, string>
  aide: string
  ecrireDateHeure: (date: Date) => string
}

export function lireTextesBlocs(t: TFunction, langue: string): TextesBlocs {
  return {
    langue,
    natures: {
      conduite: t('pages.timeline.activities.driving'),
      travail: t('pages.timeline.activities.work'),
      disponibilite: t('pages.timeline.activities.availability'),
      repos: t('pages.timeline.activities.rest'),
      longRepos: t('pages.timeline.activities.rest_long'),
      inconnu: t('pages.timeline.unknown_period'),
    },
    aide: t('a11y.timelineKeyboardHelp'),
    ecrireDateHeure: obtenirFormateur(langue, {
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    }).format,
  }
}

/** A label that the program does not know stands as it is. */
export const obtenirTexteActivite = ({ nature, activite }: Bloc, { natures }: TextesBlocs): string =>
  nature === 'autre' ? activite.Activite : natures[nature]

/** What a screen reader says of a block. */
export function nommerBloc(bloc: Bloc, textes: TextesBlocs): string {
  const { heureDebut, heureFin, dureeMinutes, fuseau } = bloc
  const [debut, fin] = [heureDebut, heureFin].map((heure) =>
    textes.ecrireDateHeure(dateNavigationService(heure, fuseau)),
  )
  return `${obtenirTexteActivite(bloc, textes)}, ${debut} → ${fin}, ${formaterDuree(dureeMinutes)}. ${textes.aide}`
}

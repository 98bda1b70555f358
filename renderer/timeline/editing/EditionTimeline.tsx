import { Moon, NotebookPen, Pencil, Plus, RotateCcw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { toggleDecouche } from '../../store/decouches'
import type { NotesParJour } from '../../store/notes'
import { ecrireDate, horloge, minuitDuJour } from '../../texts/dates'
import { ActiviteOverrideModal } from './ActiviteOverrideModal'
import { ManualActivityModal } from './ManualActivityModal'
import { type EntreeMenu, MenuTimeline } from './MenuTimeline'
import { NoteDialog } from './NoteDialog'
import { useEditions } from './useEditions'
import type { Ouverture } from './useOuverture'

interface EditionTimelineProps {
  carte: NumeroCarte
  ouverture: Ouverture
  /** Null closes. */
  onOuvrir: (ouverture: Ouverture | null) => void
  notes: NotesParJour
  datesDecouches: ReadonlySet<string>
  /** Called after each change of the history or the notes. */
  onRefresh?: () => void
}

/** The menu of a day or an activity, and the dialogs to which it leads. */
export function EditionTimeline(props: EditionTimelineProps) {
  const { carte, ouverture, onOuvrir, notes, datesDecouches, onRefresh } = props
  const { t, i18n } = useTranslation()
  const editions = useEditions(carte, onRefresh)
  const fermer = () => onOuvrir(null)

  switch (ouverture.quoi) {
    case 'menu': {
      const { x, y, jour, cible } = ouverture
      const decouche = datesDecouches.has(jour)
      const texte = (entree: string) => t(`components.activity_timeline.menu.${entree}`)
      const entrees: EntreeMenu[] = []
      if ('activite' in cible) {
        const { activite } = cible
        entrees.push({
          libelle: texte('modify_block'),
          detail: ecrireHoraires(activite),
          Signe: Pencil,
          action: () => onOuvrir({ quoi: 'type', activite }),
        })
        if (activite.IsOverride) {
          entrees.push({
            libelle: texte('reset_block'),
            Signe: RotateCcw,
            aspect: 'destructif',
            action: () => void editions.reinitialiser(activite),
          })
        }
      }
      entrees.push(
        {
          // On a free day too, where one block of rest fills the whole row.
          libelle: texte('add_activity'),
          detail: 'minutes' in cible ? horloge(cible.minutes) : undefined,
          Signe: Plus,
          action: () => onOuvrir({ quoi: 'activite_manuelle', jour }),
        },
        {
          libelle: texte('add_note'),
          Signe: NotebookPen,
          separee: true,
          action: () => onOuvrir({ quoi: 'note', jour }),
        },
        {
          libelle: texte(decouche ? 'remove_decouche' : 'add_decouche'),
          Signe: Moon,
          aspect: decouche ? 'nuit' : undefined,
          action: () => void toggleDecouche(carte, jour, !decouche),
        },
      )
      const titre = ecrireDate(minuitDuJour(jour), i18n.language, { day: 'numeric', month: 'long' })
      return <MenuTimeline x={x} y={y} titre={titre} entrees={entrees} onFermer={fermer} />
    }
    case 'note': {
      const { jour } = ouverture
      const noter = (texte: string) => editions.noter(jour, texte)
      return <NoteDialog jour={jour} note={notes[jour] ?? ''} onSave={noter} onClose={fermer} />
    }
    case 'activite_manuelle': {
      const { jour } = ouverture
      return (
        <ManualActivityModal
          jour={jour}
          onSave={(...saisie) => editions.ajouterActivite(jour, ...saisie)}
          onClose={fermer}
        />
      )
    }
    case 'type': {
      const { activite } = ouverture
      return (
        <ActiviteOverrideModal
          activite={activite}
          onSave={(type) => editions.changerType(activite, type)}
          onDelete={() => editions.reinitialiser(activite)}
          onClose={fermer}
        />
      )
    }
    default:
      return ouverture satisfies never
  }
}

function ecrireHoraires({ Heure, HeureFin, DureeMinutes }: ActiviteCarte): string {
  const [heures = 0, minutes = 0] = (Heure || '00:00').split(':').map(Number)
  return `${Heure} - ${HeureFin || horloge(heures * 60 + minutes + (DureeMinutes ?? 0))}`
}

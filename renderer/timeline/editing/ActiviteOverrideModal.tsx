import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../../shared/categorie'
import { ChoixActivite, type TypeSaisi } from './ChoixActivite'
import { FormulaireDialogue } from './FormulaireDialogue'

interface ActiviteOverrideModalProps {
  activite: ActiviteCarte
  /** Answers whether the change was stored; so does the removal of an earlier one. */
  onSave: (type: TypeSaisi) => Promise<boolean>
  onDelete: () => Promise<boolean>
  onClose: () => void
}

export function ActiviteOverrideModal({ activite, onSave, onDelete, onClose }: ActiviteOverrideModalProps) {
  const { t } = useTranslation()
  const [type, setType] = useState(() => typeActuel(activite))
  const reinitialiser = async () => {
    if (await onDelete()) onClose()
  }
  return (
    <FormulaireDialogue
      titre={t('pages.components.activity_override.title')}
      description={t('pages.components.activity_override.desc')}
      suppression={
        activite.IsOverride
          ? { libelle: t('pages.components.activity_override.delete'), action: reinitialiser }
          : undefined
      }
      libelleEnregistrer={t('pages.components.activity_override.save')}
      enregistrer={() => onSave(type)}
      onClose={onClose}
    >
      <ChoixActivite
        titre={t('pages.components.activity_override.new_type')}
        colonnes={1}
        valeur={type}
        onChange={setType}
      />
    </FormulaireDialogue>
  )
}

function typeActuel(activite: ActiviteCarte): TypeSaisi {
  switch (categorieActiviteReleve(activite)) {
    case 'travail':
      return 'Travail'
    case 'repos':
      return 'Repos'
    case 'disponibilite':
      return 'Disponibilité'
    default:
      return 'Conduite'
  }
}

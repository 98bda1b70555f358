import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { cn } from '../../controls/classes'
import { TachographActivityIcon } from '../../controls/TachographActivityIcon'

/** As they are stored, in every language of the interface. */
export const typesActivite = ['Conduite', 'Travail', 'Repos', 'Disponibilité'] as const
export type TypeSaisi = (typeof typesActivite)[number]

const cleLibelle: Record<TypeSaisi, string> = {
  Conduite: 'conduite',
  Travail: 'travail',
  Repos: 'repos',
  Disponibilité: 'disponibilite',
}

interface ChoixActiviteProps {
  titre: string
  valeur: TypeSaisi
  onChange: (type: TypeSaisi) => void
  colonnes: 1 | 2
}

export function ChoixActivite({ titre, valeur, onChange, colonnes }: ChoixActiviteProps) {
  const { t } = useTranslation()
  const groupe = useId()
  return (
    <fieldset>
      <legend className="mb-2 font-medium">{titre}</legend>
      <div className={cn('grid gap-2', colonnes === 2 && 'grid-cols-2')}>
        {typesActivite.map((type) => (
          <label
            key={type}
            className={cn(
              'flex h-11 cursor-pointer items-center gap-3 rounded-lg border px-3 hover:bg-accent',
              'has-checked:border-primary has-checked:bg-primary/15 has-checked:font-semibold',
              'has-focus-visible:ring-2 has-focus-visible:ring-ring',
            )}
          >
            <input
              type="radio"
              name={groupe}
              className="sr-only"
              checked={type === valeur}
              data-autofocus={type === valeur || undefined}
              onChange={() => onChange(type)}
            />
            <TachographActivityIcon activite={type} />
            {t(`pages.components.activity_types.${cleLibelle[type]}`)}
          </label>
        ))}
      </div>
    </fieldset>
  )
}

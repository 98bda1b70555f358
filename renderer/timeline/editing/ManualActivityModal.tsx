import { useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { ecrireDate, minuitDuJour } from '../../texts/dates'
import { ChoixActivite, type TypeSaisi } from './ChoixActivite'
import { FormulaireDialogue } from './FormulaireDialogue'

interface ManualActivityModalProps {
  /** YYYY-MM-DD */
  jour: string
  /** The times as HH:MM. Answers whether the activity was stored. */
  onSave: (type: TypeSaisi, debut: string, fin: string) => Promise<boolean>
  onClose: () => void
}

export function ManualActivityModal({ jour, onSave, onClose }: ManualActivityModalProps) {
  const { t, i18n } = useTranslation()
  const idRefus = useId()
  const [type, setType] = useState<TypeSaisi>('Travail')
  const [debut, setDebut] = useState('08:00')
  const [fin, setFin] = useState('17:00')
  // While the driver still types, half an hour is no mistake.
  const [essaye, setEssaye] = useState(false)
  const heureDebut = lireHeure(debut)
  // Whoever works until midnight writes 00:00 too.
  const heureFin = lireHeure(fin).replace('00:00', '24:00')
  const motif = expliquerRefus(heureDebut, heureFin)
  const refus = essaye ? motif : null
  const champs = [
    { cle: 'start', heure: debut, changer: setDebut },
    { cle: 'end', heure: fin, changer: setFin },
  ]
  return (
    <FormulaireDialogue
      titre={t('pages.components.manual_activity.title')}
      description={t('pages.components.manual_activity.desc', {
        date: ecrireDate(minuitDuJour(jour), i18n.language, {}),
      })}
      libelleEnregistrer={t('pages.components.manual_activity.save')}
      enregistrer={async () => {
        setEssaye(true)
        return !motif && onSave(type, heureDebut, heureFin)
      }}
      onClose={onClose}
    >
      <ChoixActivite titre={t('pages.components.manual_activity.type')} colonnes={2} valeur={type} onChange={setType} />
      <div className="grid grid-cols-2 gap-2">
        {champs.map(({ cle, heure, changer }) => (
          <Label key={cle}>
            <span className="mb-2 block">{t(`pages.components.manual_activity.${cle}`)}</span>
            {/* No native time field: where Chromium lacks the driver's language it would ask him for AM or PM. */}
            <Input
              aria-describedby={refus ? idRefus : undefined}
              inputMode="numeric"
              placeholder="00:00"
              value={heure}
              aria-invalid={refus !== null}
              onChange={({ target }) => changer(target.value)}
              // Whoever clicks into a time types a whole one.
              onFocus={({ target }) => target.select()}
              onBlur={() => changer(lireHeure(heure) || heure)}
            />
          </Label>
        ))}
      </div>
      {refus && (
        <p id={idRefus} role="alert" className="text-error">
          {t(refus)}
        </p>
      )}
    </FormulaireDialogue>
  )
}

/** Why these times make no activity; null when they do. */
function expliquerRefus(debut: string, fin: string): string | null {
  if (!debut || !fin || debut === '24:00') return 'pages.components.manual_activity.invalid_time'
  return fin <= debut ? 'pages.components.manual_activity.end_before_start' : null
}

/**
 * What drivers write for a time of day, "8:30", "8h30", "830" or "8", as HH:MM; empty for anything else. A day ends at
 * 24:00.
 */
function lireHeure(texte: string): string {
  if (/^\s*24\s*(?:[:h.]?\s*00)?\s*h?$/i.test(texte)) return '24:00'
  const [, heures = '', minutes = '00'] = /^\s*([01]?\d|2[0-3])\s*(?:[:h.]?\s*([0-5]\d))?\s*h?$/i.exec(texte) ?? []
  return heures && `${heures.padStart(2, '0')}:${minutes}`
}

/*
 * Draws the contact fields of an answer: email or phone, the address or number, a note and the
 * consent. It is fully controlled: each edit sends onChange a complete copy of saisie with the
 * changed fields replaced, and the parent must pass that copy back for the fields to move. Lengths
 * are capped by the inputs, but nothing is trimmed or validated.
 */
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { CaseACocher } from '../../controls/CaseACocher'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { Textarea } from '../../controls/Textarea'

export interface SaisieContact {
  contactMethod: 'email' | 'phone'
  /**
   * An email address or a phone number, depending on contactMethod, with spaces kept as typed.
   */
  contact: string
  note: string
  consent: boolean
}

/**
 * Consent starts false, so it takes a tick to give it. Edits build new objects, which leaves this
 * shared start value unchanged.
 */
export const CONTACT_VIDE: SaisieContact = { contactMethod: 'email', contact: '', note: '', consent: false }

/**
 * The const assertion keeps the literal types; as plain strings the values would not fit
 * contactMethod.
 */
const MOYENS = ['email', 'phone'] as const

/** How the maker reaches the driver. */
export function ChampsContact({
  saisie,
  onChange,
}: {
  saisie: SaisieContact
  onChange: (saisie: SaisieContact) => void
}) {
  const { t } = useTranslation()
  const id = useId()
  const { contactMethod, contact, note, consent } = saisie
  // Switching the method empties the contact and keeps the note. In the consent handler the
  // parameter hides the outer consent and carries the new value.
  return (
    <div className="space-y-4">
      <fieldset>
        <legend className="mb-2 font-medium">{t('campaigns.method')}</legend>
        <div className="flex flex-wrap gap-5">
          {MOYENS.map((moyen) => (
            <label key={moyen} className="flex cursor-pointer items-center gap-2">
              <input
                type="radio"
                name="contactMethod"
                className="size-4 accent-primary"
                checked={contactMethod === moyen}
                // The consent was given for the address that stood there.
                onChange={() => onChange({ ...saisie, contactMethod: moyen, contact: '', consent: false })}
              />
              {t(`campaigns.${moyen}`)}
            </label>
          ))}
        </div>
      </fieldset>
      <div className="space-y-2">
        <Label htmlFor={`${id}-contact`}>{t(`campaigns.${contactMethod}`)}</Label>
        <Input
          id={`${id}-contact`}
          type={contactMethod === 'email' ? 'email' : 'tel'}
          maxLength={254}
          value={contact}
          onChange={({ target }) => onChange({ ...saisie, contact: target.value })}
        />
      </div>
      <div className="space-y-2">
        <Label htmlFor={`${id}-note`}>{t('campaigns.note')}</Label>
        <Textarea
          id={`${id}-note`}
          rows={2}
          maxLength={1000}
          className="min-h-0"
          value={note}
          onChange={({ target }) => onChange({ ...saisie, note: target.value })}
        />
      </div>
      <CaseACocher
        className="items-start whitespace-normal"
        texte={t('campaigns.consent')}
        cochee={consent}
        onChange={(consent) => onChange({ ...saisie, consent })}
      />
    </div>
  )
}

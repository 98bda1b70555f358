/*
 * Shows one campaign in a dialog and collects the answer: an option for a poll, contact details
 * for the other kinds, and an activity file as well for a driver_request. Each render derives the
 * answer with construireReponse, and the submit button stays disabled while that is null. envoyer
 * hands it to sendCampaignAnswer: sent, closed and changed go to onResult, while other outcomes
 * appear as an error and leave the entries in place for another try. Leaving without an answer
 * goes through onDismiss.
 */
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { Button } from '../../controls/Button'
import { Dialog } from '../../dialogs/Dialog'
import { ActivitesCandidature } from './ActivitesCandidature'
import { ChampsContact, CONTACT_VIDE, type SaisieContact } from './ChampsContact'
import { type IssueFinale, type IssueReponse, type ReponseCampagne, sendCampaignAnswer } from './campagnes'
import type { Campaign } from './modele'
import { useActivitesCandidature } from './useActivitesCandidature'

interface CampaignFormProps {
  campaign: Campaign
  driver: FicheConducteur | null
  /** False while the window is not free: what was typed waits. */
  open: boolean
  /**
   * Adds a notice above the description; it resets nothing that was entered.
   */
  edited: boolean
  /**
   * 'done' comes from declining, 'later' from its button or from closing the dialog, 'prepare'
   * from the card button in ActivitesCandidature.
   */
  onDismiss: (decision: 'done' | 'later' | 'prepare') => void
  onResult: (issue: IssueFinale) => void
}

/**
 * Outcomes that keep the form on screen, with 'failed' for a send that threw. The value is also
 * the last part of a translation key.
 */
type Erreur = Exclude<IssueReponse, IssueFinale> | 'failed'

/** The driver's answer to a campaign. */
export function CampaignForm({ campaign, driver, open, edited, onDismiss, onResult }: CampaignFormProps) {
  const { t } = useTranslation()
  const { kind } = campaign
  const [choix, setChoix] = useState<number | null>(null)
  const [contact, setContact] = useState<SaisieContact>(CONTACT_VIDE)
  // A hook can't be called conditionally, so the other kinds pass null instead of skipping the
  // call.
  const candidature = useActivitesCandidature(kind === 'driver_request' ? driver : null)
  const [erreur, setErreur] = useState<Erreur | null>(null)
  const [envoi, setEnvoi] = useState<AbortController | null>(null)

  // The same controller as envoi, kept in a ref because state only changes with the next render:
  // envoyer and the unmount cleanup need the current one at once.
  const enCours = useRef<AbortController>(null)
  useEffect(() => () => enCours.current?.abort(), [])

  const reponse = construireReponse(kind, choix, contact, candidature.piece)
  // Only text counts as typing; a chosen option, a method or a ticked box does not.
  const commence = contact.contact !== '' || contact.note !== ''

  async function envoyer() {
    // The ref stops a second submit that arrives before the render which disables the button.
    if (!reponse || enCours.current) return
    const abandon = new AbortController()
    enCours.current = abandon
    setEnvoi(abandon)
    setErreur(null)
    try {
      const issue = await sendCampaignAnswer(campaign, reponse, abandon.signal)
      // The call may still settle after unmounting has aborted it; the outcome is then dropped, so
      // onResult is not called for a form that is gone.
      if (abandon.signal.aborted) return
      // These comparisons also narrow issue, so that what is left fits Erreur.
      if (issue === 'sent' || issue === 'closed' || issue === 'changed') onResult(issue)
      else setErreur(issue)
    } catch (echec) {
      if (abandon.signal.aborted) return
      console.warn('[Campagnes] Réponse non confirmée:', echec)
      setErreur('failed')
    } finally {
      // Runs after the early returns too. Without the reset, the check at the top would refuse
      // every further try.
      enCours.current = null
      setEnvoi(null)
    }
  }

  const envoyerTexte = kind === 'poll' ? 'vote' : 'volunteer'
  // While a send runs, the dialog ignores requests to close and the three buttons at the bottom
  // are disabled. noValidate turns off the browser's own field checks, so the submit button
  // depends on construireReponse.
  return (
    <Dialog
      open={open}
      onOpenChange={() => !envoi && onDismiss('later')}
      keepsTyping={commence}
      title={campaign.title}
      className={kind === 'poll' ? undefined : 'max-w-xl'}
    >
      <form
        data-campaign
        noValidate
        className="space-y-4"
        onSubmit={(event) => {
          // Otherwise the browser would submit the form itself and load a new page.
          event.preventDefault()
          void envoyer()
        }}
      >
        <div className="space-y-2">
          <p className="font-medium text-primary text-xs">{t(`campaigns.${kind}`)}</p>
          {edited && (
            <p role="status" className="rounded-lg border border-warning/40 bg-warning/10 p-3">
              {t('campaigns.edited')}
            </p>
          )}
          <p className="whitespace-pre-line [overflow-wrap:anywhere]">{campaign.description}</p>
        </div>
        {kind === 'poll' ? (
          <ChoixSondage options={campaign.options} choix={choix} onChoisir={setChoix} />
        ) : (
          <>
            {kind === 'driver_request' && (
              <ActivitesCandidature
                driver={driver}
                candidature={candidature}
                onChange={() => setErreur(null)}
                onPreparer={() => onDismiss('prepare')}
              />
            )}
            <ChampsContact saisie={contact} onChange={setContact} />
          </>
        )}
        {erreur && (
          <p role="alert" className="text-error">
            {t(`campaigns.${erreur}`)}
          </p>
        )}
        <div className="flex flex-wrap justify-end gap-2">
          <Button variant="ghost" disabled={envoi !== null} onClick={() => onDismiss('done')}>
            {t('campaigns.decline')}
          </Button>
          <Button variant="outline" disabled={envoi !== null} onClick={() => onDismiss('later')}>
            {t('campaigns.later')}
          </Button>
          <Button type="submit" disabled={envoi !== null || !reponse}>
            {t(`campaigns.${envoi ? 'sending' : envoyerTexte}`)}
          </Button>
        </div>
      </form>
    </Dialog>
  )
}

/** Null as long as something is missing. */
function construireReponse(
  kind: Campaign['kind'],
  optionIndex: number | null,
  { contactMethod, contact, consent, note }: SaisieContact,
  piece: string | null,
): ReponseCampagne | null {
  // Compared with null because 0 is a real vote, for the first option.
  if (kind === 'poll') return optionIndex === null ? null : { optionIndex }
  // A contact made only of spaces counts as missing. The file is required for a driver_request
  // alone.
  if (!consent || !contact.trim() || (kind === 'driver_request' && !piece)) return null
  // Spreading an empty string or null adds no key, so a note of two spaces leaves no note in the
  // answer. The attachment states consent for whatever piece arrives, so callers must pass one
  // only after the driver agreed.
  return {
    contactMethod,
    contact: contact.trim(),
    consent,
    ...(note.trim() && { note: note.trim() }),
    ...(piece && { attachment: { consent: true, content: piece } }),
  }
}

interface ChoixSondageProps {
  options: readonly string[]
  choix: number | null
  onChoisir: (option: number) => void
}

/**
 * Options are told apart by index, both in the key and in the choice, so two with the same text
 * still work.
 */
function ChoixSondage({ options, choix, onChoisir }: ChoixSondageProps) {
  const { t } = useTranslation()
  return (
    <fieldset className="space-y-2">
      <legend className="mb-2 font-medium">{t('campaigns.choose')}</legend>
      {options.map((option, index) => (
        <label
          key={`${index} ${option}`}
          className="flex cursor-pointer items-center gap-3 rounded-lg border p-3 hover:bg-accent has-checked:border-primary"
        >
          <input
            type="radio"
            name="option"
            className="size-4 shrink-0 accent-primary"
            checked={choix === index}
            onChange={() => onChoisir(index)}
          />
          {option}
        </label>
      ))}
    </fieldset>
  )
}

/*
 * Draws the part of an application in which a driver picks a span of days and agrees to send the
 * activities in it. The outer component shows a loading line, the date and consent controls once a
 * driver has bounds, or a button that calls onPreparer when there is no driver or no bounds.
 * Nothing is stored here: period, file and consent live in the candidature object passed in and
 * change through its choisirPeriode and accorder. onChange only tells the parent that the period
 * moved.
 */
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { Button } from '../../controls/Button'
import { CaseACocher } from '../../controls/CaseACocher'
import { Input } from '../../controls/Input'
import { Label } from '../../controls/Label'
import { nomComplet } from '../SupportNotificationContext'
import type { FichierCampagne } from './activitesCampagne'
import type { Candidature } from './useActivitesCandidature'

interface ActivitesCandidatureProps {
  /**
   * Null leads to the noDriver text whatever candidature holds, since both other branches test
   * driver first.
   */
  driver: FicheConducteur | null
  candidature: Candidature
  /**
   * Called after a new period has been passed on, not when the consent box is ticked.
   */
  onChange: () => void
  /** The driver comes back once his card is read. */
  onPreparer: () => void
}

/** Which of his activities the driver sends with his application, and his consent to it. */
export function ActivitesCandidature({ driver, candidature, onChange, onPreparer }: ActivitesCandidatureProps) {
  const { t } = useTranslation()
  return (
    <fieldset className="space-y-3 rounded-lg border p-4">
      <legend className="px-1 font-medium">{t('campaigns.shareActivities')}</legend>
      {driver && (
        <p>{t('campaigns.selectedDriver', { name: nomComplet(driver), card: driver.NumeroCarteConduite.slice(-4) })}</p>
      )}
      {driver && candidature.enChargement ? (
        <p role="status">{t('campaigns.loadingActivities')}</p>
      ) : driver && candidature.bornes ? (
        <ChoixPeriode candidature={candidature} onChange={onChange} />
      ) : (
        <>
          <p className="text-muted-foreground">{t(driver ? 'campaigns.noActivities' : 'campaigns.noDriver')}</p>
          <Button variant="secondary" className="h-auto min-h-10 whitespace-normal" onClick={onPreparer}>
            {t('campaigns.prepareCard')}
          </Button>
        </>
      )}
    </fieldset>
  )
}

function ChoixPeriode({ candidature, onChange }: Pick<ActivitesCandidatureProps, 'candidature' | 'onChange'>) {
  const { t } = useTranslation()
  const id = useId()
  const { bornes, periode, fichier, accord, choisirPeriode, accorder } = candidature
  // Merges one changed end into the period, so { du: '2024-05-03' } leaves au as it was. A cleared
  // date field passes on an empty string, which is why the minimum of au falls back to the lower
  // bound.
  const choisir = (champs: Partial<typeof periode>) => {
    choisirPeriode({ ...periode, ...champs })
    onChange()
  }
  // Without content there is nothing to agree to, so the consent box goes and the status line
  // turns into a warning.
  return (
    <>
      <div className="grid grid-cols-2 gap-3">
        <div className="space-y-2">
          <Label htmlFor={`${id}-du`}>{t('campaigns.from')}</Label>
          <Input
            id={`${id}-du`}
            type="date"
            value={periode.du}
            min={bornes?.du}
            max={bornes?.au}
            onChange={({ target }) => choisir({ du: target.value })}
          />
        </div>
        <div className="space-y-2">
          <Label htmlFor={`${id}-au`}>{t('campaigns.to')}</Label>
          <Input
            id={`${id}-au`}
            type="date"
            value={periode.au}
            min={periode.du || bornes?.du}
            max={bornes?.au}
            onChange={({ target }) => choisir({ au: target.value })}
          />
        </div>
      </div>
      <p role="status" className={fichier.content ? 'text-muted-foreground' : 'text-warning'}>
        {t(`campaigns.${decrire(fichier)}`, { total: fichier.count })}
      </p>
      {fichier.content && (
        <CaseACocher
          className="items-start whitespace-normal"
          texte={t('campaigns.shareConsent')}
          cochee={accord}
          onChange={accorder}
        />
      )}
    </>
  )
}

/**
 * Gives the last part of a translation key. The count comes first because content is null in two
 * cases: 0 activities give noPeriod, 12 with null content give tooLarge.
 */
function decrire({ count, content }: FichierCampagne) {
  if (count === 0) return 'noPeriod'
  return content ? 'activitiesSelected' : 'tooLarge'
}

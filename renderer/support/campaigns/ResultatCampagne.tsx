/*
 * Tells the driver in a dialog how a campaign ended, and offers a refresh when it is unavailable
 * and a way on when onSuivante is given. It holds no state, so the caller must change open itself
 * once a callback runs.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Dialog } from '../../dialogs/Dialog'

interface ResultatCampagneProps {
  open: boolean
  titre: string
  /**
   * Also the last part of the translation key for the message.
   */
  resultat: 'sent' | 'closed' | 'unavailable'
  /**
   * Runs for the close button and for any open change the dialog reports, whatever value comes
   * with it.
   */
  onFermer: () => void
  onActualiser: () => void
  /** Absent when no other campaign waits. */
  onSuivante?: () => void
}

/** How a campaign ended for the driver. */
export function ResultatCampagne(props: ResultatCampagneProps) {
  const { open, titre, resultat, onFermer, onActualiser, onSuivante } = props
  const { t } = useTranslation()
  return (
    <Dialog open={open} onOpenChange={onFermer} title={titre}>
      <div data-campaign>
        <p role="status">{t(`campaigns.${resultat}`)}</p>
        <div className="mt-5 flex flex-wrap justify-end gap-2">
          <Button variant="outline" onClick={onFermer}>
            {t('common.close')}
          </Button>
          {resultat === 'unavailable' && (
            <Button variant="secondary" onClick={onActualiser}>
              {t('common.refresh')}
            </Button>
          )}
          {onSuivante && <Button onClick={onSuivante}>{t('campaigns.next')}</Button>}
        </div>
      </div>
    </Dialog>
  )
}

import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Dialog } from '../dialogs/Dialog'
import { formaterHeure } from '../texts/dates'
import { formaterDate } from './dates'
import type { LigneActivite } from './lignes'

/** All that the program knows of one activity. */
export function DetailsActivite({ ligne, onFermer }: { ligne: LigneActivite; onFermer: () => void }) {
  const { t, i18n } = useTranslation()
  const { activite, dateDebut, dateFin, dureeFormatee, typeActivite } = ligne
  const details = {
    type: typeActivite,
    date: formaterDate(dateDebut, i18n.language),
    start: formaterHeure(dateDebut),
    end: formaterHeure(dateFin),
    duration: dureeFormatee,
    vehicle: activite.Vehicule?.Immatriculation,
  }
  return (
    <Dialog open onOpenChange={onFermer} keepsTyping title={t('pages.activites.details.title')} className="max-w-sm">
      <dl className="space-y-2">
        {Object.entries(details).map(
          ([cle, valeur]) =>
            valeur && (
              <div key={cle} className="flex gap-1">
                <dt className="text-muted-foreground">{t(`pages.activites.details.${cle}`)} :</dt>
                <dd className="min-w-0 break-words font-medium tabular-nums">{valeur}</dd>
              </div>
            ),
        )}
      </dl>
      <Button className="mt-5 w-full" onClick={onFermer}>
        {t('pages.activites.details.close')}
      </Button>
    </Dialog>
  )
}

import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Dialog } from '../dialogs/Dialog'

const CLE = 'hasSeenLectureCarteNote'
const ETAPES = ['step1', 'step2', 'step3']

/**
 * What to do when a new reader does not show up; once closed it never comes back. Its steps are those of Windows: elsewhere
 * the page itself says what helps, when there is no reader.
 */
export function AvisPremiereVisite() {
  const { t } = useTranslation()
  const [ouvert, setOuvert] = useState(() => hostBridge.platform === 'win32' && !localStorage.getItem(CLE))
  function fermer() {
    localStorage.setItem(CLE, 'true')
    setOuvert(false)
  }
  return (
    <Dialog open={ouvert} onOpenChange={fermer} title={t('pages.lecture_carte.modal.title')}>
      <section className="rounded-lg border border-warning/40 bg-warning/10 p-4">
        <h3 className="flex items-center gap-2 font-semibold text-warning">
          <TriangleAlert className="size-4.5" aria-hidden="true" />
          {t('pages.lecture_carte.modal.warning')}
        </h3>
        <p className="mt-2">{t('pages.lecture_carte.modal.steps_desc')}</p>
        <ol className="mt-3 list-decimal space-y-1.5 pl-5 font-medium">
          {ETAPES.map((etape) => (
            <li key={etape}>{t(`pages.lecture_carte.modal.${etape}`)}</li>
          ))}
        </ol>
      </section>
      <p className="mt-4 text-muted-foreground text-xs">{t('pages.lecture_carte.modal.note')}</p>
      <Button variant="gradient" size="lg" className="mt-5 w-full" data-autofocus onClick={fermer}>
        {t('pages.lecture_carte.modal.close_btn')}
      </Button>
    </Dialog>
  )
}

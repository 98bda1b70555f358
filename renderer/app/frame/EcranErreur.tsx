import { CircleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'

/** Says what went wrong, and offers to try again. */
export function EcranErreur({ message, onReessayer }: { message: string; onReessayer: () => void }) {
  const { t } = useTranslation()
  return (
    <div role="alert" className="flex flex-col items-center gap-4 p-6 text-center">
      <CircleAlert className="size-12 text-error" strokeWidth={1.5} aria-hidden="true" />
      <h1 className="font-title text-xl">{t('desktop.error')}</h1>
      <p className="max-w-xl whitespace-pre-line text-muted-foreground [overflow-wrap:anywhere]">{message}</p>
      <Button onClick={onReessayer}>{t('desktop.retry')}</Button>
    </div>
  )
}

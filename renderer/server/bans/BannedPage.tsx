/*
 * Shows a ban notice that fills the page, with the reason given and one way out, the button that
 * closes the window through the host bridge. The component keeps no state and checks nothing
 * itself: the caller decides when it appears.
 */
import { LockKeyhole, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'

/** Takes the place of the whole interface for as long as the card or the installation is banned. */
export function BannedPage({ message }: { message?: string }) {
  const { t } = useTranslation()
  // An empty `message` counts as none, because `||` is used rather than `??`, so the box below
  // falls back to the translated support text. Line breaks inside a message stay visible through
  // `whitespace-pre-line`.
  return (
    <main className="flex min-h-full items-center justify-center p-6">
      <div className="flex w-full max-w-md flex-col items-center gap-6 text-center">
        <LockKeyhole className="size-16 text-error" strokeWidth={1.5} aria-hidden="true" />
        <div className="space-y-2">
          <h1 className="font-title text-2xl">{t('pages.banned.title')}</h1>
          <p className="text-muted-foreground">{t('pages.banned.description')}</p>
        </div>
        <section className="w-full rounded-xl border border-error/40 bg-error/10 p-5 text-left">
          <h2 className="flex items-center gap-2 font-semibold text-error">
            <TriangleAlert className="size-4" aria-hidden="true" />
            {t('pages.banned.admin_message')}
          </h2>
          <p className="mt-2 whitespace-pre-line break-words">{message || t('common.contact_support_msg')}</p>
        </section>
        <Button variant="outline" onClick={() => void hostBridge.window.close()}>
          {t('pages.banned.quit')}
        </Button>
        <p className="text-muted-foreground text-xs">{t('pages.banned.error_code')}: #SEC_BAN_ENFORCED</p>
      </div>
    </main>
  )
}

import { SquareUserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'
import { Lien } from './Lien'
import { MessagePage } from './MessagePage'

/** In place of a page that needs a driver: why it is empty, and where the first one comes from. */
export function SansConducteur({ titre }: { titre: string }) {
  const { t } = useTranslation()
  return (
    <div className="flex h-full flex-col items-center justify-center">
      <MessagePage Icone={SquareUserRound} titre={titre} aide={t('pages.home.select_driver')} />
      <Button asChild>
        <Lien to="/lecture-carte">{t('common.navigation.items.read_card')}</Lien>
      </Button>
    </div>
  )
}

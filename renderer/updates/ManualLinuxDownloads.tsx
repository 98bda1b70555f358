import { ExternalLink as MarqueExterne } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { ExternalLink } from '../controls/ExternalLink'
import { urlSiteVelmora } from '../texts'
import type { UpdateInfo } from './feed'
import { TailleFichier } from './TailleFichier'

/** For installations that cannot update themselves: the packages, in the browser. */
export function ManualLinuxDownloads({ updateInfo: { linuxDeb, linuxAppImage } }: { updateInfo: UpdateInfo }) {
  const { t, i18n } = useTranslation()
  const choix = [
    { cle: 'deb', fichier: linuxDeb, variant: 'gradient' },
    { cle: 'appImage', fichier: linuxAppImage, variant: 'secondary' },
  ] as const
  return (
    <section className="flex flex-col gap-3">
      <p>{t('desktop.update.manual')}</p>
      {choix.map(
        ({ cle, fichier, variant }) =>
          fichier && (
            <Button key={cle} asChild variant={variant}>
              <ExternalLink href={fichier.url}>
                <span>
                  {t(`desktop.update.${cle}`)} (<TailleFichier fichier={fichier} />)
                </span>
                <MarqueExterne aria-hidden="true" />
              </ExternalLink>
            </Button>
          ),
      )}
      {!linuxDeb && !linuxAppImage && (
        <Button asChild variant="gradient">
          <ExternalLink href={urlSiteVelmora(i18n.language, '/#download')}>
            {t('desktop.update.openDownload')}
            <MarqueExterne aria-hidden="true" />
          </ExternalLink>
        </Button>
      )}
    </section>
  )
}

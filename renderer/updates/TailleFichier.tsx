import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { UpdateFile } from './feed'
import { updateService } from './UpdateService'

/** How long a file is: as the feed says, else as the site answers, else about. */
export function TailleFichier({ fichier }: { fichier: UpdateFile }) {
  const { t, i18n } = useTranslation()
  const [mesure, setMesure] = useState<{ url: string; octets?: number }>()
  const { url, sizeBytes, approximateBytes } = fichier

  useEffect(() => {
    if (sizeBytes) return
    const abandon = new AbortController()
    void updateService.probeFileSize(url, abandon.signal).then((octets) => {
      if (!abandon.signal.aborted) setMesure({ url, octets })
    })
    return () => abandon.abort()
  }, [url, sizeBytes])

  const ecrire = (octets: number) => updateService.formatFileSize(octets, i18n.language)
  const exacte = sizeBytes ?? (mesure?.url === url ? mesure.octets : undefined)
  if (exacte) return <span>{ecrire(exacte)}</span>
  return <span>{approximateBytes ? `≈ ${ecrire(approximateBytes)}` : t('desktop.update.unknownSize')}</span>
}

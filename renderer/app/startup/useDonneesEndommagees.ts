import { useEffect, useEffectEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useDialog } from '../../dialogs/DialogProvider'
import { ecouter } from '../../store/evenements'
import { obtenirFormateur } from '../../texts/dates'

/** Tells the driver when damaged files were replaced by what is left of them. */
export function useDonneesEndommagees(): void {
  const { t, i18n } = useTranslation()
  const { showNotification } = useDialog()
  // There is one toast at a time, and a failing disk damages more than one file.
  const messages = useRef(new Map<string, string>())
  const contenusRetablis = useRef(new Set<string>())
  const avertir = useEffectEvent((message: string, sujet = message) => {
    const tous = [...messages.current.set(sujet, message).values()].join('\n\n')
    showNotification({ type: 'warning', title: t('desktop.damagedData'), message: tous, autoClose: false })
  })
  const ecrire = useEffectEvent((date: Date) => obtenirFormateur(i18n.language).format(date))
  useEffect(() => {
    const oublierHistorique = ecouter('velmora:history-from-copy', ({ detail }) =>
      avertir(t('desktop.historyCopyShown', { date: ecrire(detail.date) })),
    )
    const oublierParametres = ecouter('velmora:settings-unreadable', () => avertir(t('desktop.settingsUnreadable')))
    const oublierFichiers = ecouter('velmora:files-restored', ({ detail }) => {
      for (const nom of detail.fichiers) {
        contenusRetablis.current.add(t(`desktop.fileContents.${nom.replace('.json', '')}`))
      }
      avertir(t('desktop.filesRestored', { files: [...contenusRetablis.current].join(', ') }), 'fichiers')
    })
    return () => {
      oublierHistorique()
      oublierParametres()
      oublierFichiers()
    }
  }, [t])
}

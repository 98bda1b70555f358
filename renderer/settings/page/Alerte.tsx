import { useTranslation } from 'react-i18next'

/** Says that a change was not stored. */
export function Alerte({ texte = 'exportPreferences.error' }: { texte?: string }) {
  const { t } = useTranslation()
  return (
    <p role="alert" className="text-error">
      {t(texte)}
    </p>
  )
}

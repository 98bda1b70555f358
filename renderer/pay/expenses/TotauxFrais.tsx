import { useTranslation } from 'react-i18next'
import type { TotalFrais } from '../../store/expenses/registre'
import { ecrireMontant } from '../../texts/ecrireMontant'

/** The three amounts of a month. */
export function TotauxFrais({ national, international }: TotalFrais) {
  const { t, i18n } = useTranslation()
  const montants = { national, international, total: national + international }
  return (
    <dl className="grid grid-cols-3 gap-3">
      {(['national', 'international', 'total'] as const).map((nom) => (
        <div key={nom} className="rounded-xl border bg-card px-4 py-3 last:border-primary/50 last:bg-primary/7">
          <dt className="text-muted-foreground text-xs">{t(`desktop.expenses.${nom}`)}</dt>
          <dd className="font-semibold text-lg tabular-nums">{ecrireMontant(montants[nom] / 100, i18n.language)}</dd>
        </div>
      ))}
    </dl>
  )
}

import { useTranslation } from 'react-i18next'
import type { RegistreFrais } from '../../store/expenses/modele'
import { totalRegistreFrais } from '../../store/expenses/registre'
import { ecrireMontant } from '../../texts/ecrireMontant'
import { Alerte } from '../Alerte'

interface TotauxFraisProps {
  vue: RegistreFrais
  debut: string
  fin: string
}

/** The three amounts of a month. */
export function TotauxFrais({ vue, debut, fin }: TotauxFraisProps) {
  const { t, i18n } = useTranslation()
  const montants = additionner(vue, debut, fin)
  // The list below stays: there the driver finds the amount that is too high.
  if (!montants) return <Alerte texte={t('desktop.salary.expensesInvalid')} />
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

/** Null when the sum can no longer be exact. */
function additionner(...periode: Parameters<typeof totalRegistreFrais>) {
  try {
    const { national, international } = totalRegistreFrais(...periode)
    return { national, international, total: national + international }
  } catch (erreur) {
    console.error('Total des frais:', erreur)
    return null
  }
}

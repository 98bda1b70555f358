import { Pencil } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { BoutonSupprimer } from '../../controls/BoutonSupprimer'
import { Button } from '../../controls/Button'
import { totalFraisCentimes } from '../../store/expenses/modele'
import { ecrireMontant } from '../../texts/ecrireMontant'
import type { EntreeFrais } from './fraisPresentation'
import { nommerLigne } from './libelleFrais'

interface TableauFraisProps {
  lignes: readonly EntreeFrais[]
  disabled: boolean
  onModifier: (ligne: EntreeFrais) => void
  onSupprimer: (ligne: EntreeFrais) => void
}

export function TableauFrais({ lignes, disabled, onModifier, onSupprimer }: TableauFraisProps) {
  const { t, i18n } = useTranslation()
  if (lignes.length === 0) {
    return (
      <p className="rounded-xl border border-dashed p-8 text-center text-muted-foreground">
        {t('desktop.expenses.empty')}
      </p>
    )
  }

  return (
    <div className="overflow-x-auto rounded-xl border bg-card">
      <table className="w-full [&_td]:px-1 lg:[&_td]:px-4 [&_td]:py-2 [&_th]:px-1 lg:[&_th]:px-4 [&_th]:py-2.5 [&_th]:font-medium">
        <thead className="text-left text-muted-foreground text-xs">
          <tr className="border-b">
            <th scope="col">{t('desktop.expenses.date')}</th>
            <th scope="col">{t('common.navigation.items.expenses')}</th>
            <th scope="col">{t('desktop.expenses.zone')}</th>
            <th scope="col" className="text-right">
              {t('desktop.expenses.quantity')}
            </th>
            <th scope="col" className="text-right">
              {t('desktop.expenses.total')}
            </th>
            <td />
          </tr>
        </thead>
        <tbody>
          {lignes.map((entree) => {
            const { id, valeur } = entree
            const nom = nommerLigne(id, valeur, t)
            // A month has thirty buttons "Modifier".
            const nomComplet = `${nom} · ${valeur.date}`
            return (
              <tr key={id} className="border-b last:border-b-0 hover:bg-accent/50">
                <td className="whitespace-nowrap tabular-nums">{valeur.date}</td>
                <td className="min-w-27">
                  <div className="whitespace-pre-line [overflow-wrap:anywhere]">{nom}</div>
                  {valeur.origine === 'detecte' && (
                    <div className="text-muted-foreground text-xs">{t('desktop.expenses.auto')}</div>
                  )}
                </td>
                <td>{t(`desktop.expenses.${valeur.zone}`)}</td>
                <td className="text-right tabular-nums">{valeur.quantite}</td>
                <td className="whitespace-nowrap text-right font-medium tabular-nums">
                  {ecrireMontant(
                    totalFraisCentimes(valeur.quantite, valeur.tarifUnitaireCentimes) / 100,
                    i18n.language,
                  )}
                </td>
                <td className="whitespace-nowrap text-right">
                  <Button
                    data-bouton={`modifier ${id}`}
                    variant="ghost"
                    size="icon"
                    className="size-7 lg:size-8"
                    aria-label={`${t('common.edit')} · ${nomComplet}`}
                    title={t('common.edit')}
                    disabled={disabled}
                    onClick={() => onModifier(entree)}
                  >
                    <Pencil aria-hidden="true" />
                  </Button>
                  <BoutonSupprimer
                    data-bouton={`supprimer ${id}`}
                    className="size-7 lg:size-8"
                    nom={nomComplet}
                    disabled={disabled}
                    onClick={() => onSupprimer(entree)}
                  />
                </td>
              </tr>
            )
          })}
        </tbody>
      </table>
    </div>
  )
}

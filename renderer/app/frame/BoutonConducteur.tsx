/*
 * Draws the footer of the folded sidebar from the current driver: a pulsing icon while he is
 * loading, then a round button with a tooltip. Names are cleaned once, and the initials, the
 * spoken label and the tooltip are all built from them.
 */
import { UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { anneauFocus, cn } from '../../controls/classes'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from '../../controls/Tooltip'
import { useConducteur } from '../../store/ConducteurContext'

/** The driver at the foot of the folded sidebar: his initials, which open it again. */
export function BoutonConducteur({ onToggle }: { onToggle: () => void }) {
  const { t } = useTranslation()
  const { conducteurActuel: conducteur, isLoading } = useConducteur()
  // No button exists yet in this state, so a click here does nothing.
  if (isLoading) {
    return (
      <footer className="flex justify-center border-t py-3" role="status" aria-label={t('common.sidebar.loading')}>
        <UserRound className="size-9 animate-pulse p-2 text-muted-foreground" aria-hidden="true" />
      </footer>
    )
  }

  // Trimming comes before the filter, so a name made of blanks is dropped like a missing one.
  const noms = [conducteur?.Prenom, conducteur?.Nom].map((nom) => nom?.trim()).filter(Boolean) as string[]
  // "Jean" and "Dupont" give "JD", a single name gives one letter, and no name gives an empty
  // text, for which the button shows the icon.
  const initiales = noms.map((nom) => nom[0]?.toUpperCase()).join('')
  const carte = conducteur?.NumeroCarteConduite
  const aucun = t('common.sidebar.driver_profile.no_driver')
  const developper = t('common.titlebar.expand_navigation')
  // The label takes the names, else the card number, else the text for no driver. The tooltip's
  // title skips the number, since that has its own line below. `aria-expanded` is fixed because
  // this button belongs to the folded state.
  return (
    <footer className="flex justify-center border-t py-3">
      <TooltipProvider delayDuration={150}>
        <Tooltip>
          <TooltipTrigger asChild>
            <button
              type="button"
              aria-label={`${t('common.titlebar.driver')} : ${noms.join(' ') || carte || aucun}. ${developper}`}
              aria-expanded={false}
              onClick={onToggle}
              className={cn(
                'grid size-9 cursor-pointer place-items-center rounded-full border border-input bg-card font-semibold text-xs transition-colors hover:border-primary',
                anneauFocus,
              )}
            >
              {initiales || <UserRound className="size-4" aria-hidden="true" />}
            </button>
          </TooltipTrigger>
          <TooltipContent
            side="right"
            align="end"
            sideOffset={12}
            collisionPadding={8}
            className="max-w-65 space-y-0.5"
          >
            <p className="font-semibold text-sm">
              {noms.join(' ') || (conducteur ? t('common.titlebar.driver') : aucun)}
            </p>
            {carte && (
              <p>
                {t('common.driver_card')} : {carte}
              </p>
            )}
            <p className="text-muted-foreground">{developper}</p>
          </TooltipContent>
        </Tooltip>
      </TooltipProvider>
    </footer>
  )
}

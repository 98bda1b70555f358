import { History, RefreshCw } from 'lucide-react'
import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import type { BilanCompensations } from '../analysis/engine/compensations'
import { determinerTransport, type ProfilAnalyse } from '../analysis/engine/profil'
import { Button } from '../controls/Button'
import { Lien } from '../controls/Lien'
import { TableauCompensations } from './TableauCompensations'

interface CompensationsReposProps {
  params: ProfilAnalyse
  /** Null while there is no analysis. */
  bilanExterne: BilanCompensations | null
  onRefresh: () => void
}

/** What the driver still owes for reduced weekly rests, and until when. */
export function CompensationsRepos({ params, bilanExterne, onRefresh }: CompensationsReposProps) {
  const { t } = useTranslation()
  const titre = useId()
  const inactif = trouverInactivite(params)
  return (
    <section aria-labelledby={titre} className="space-y-3 rounded-xl border bg-card p-4">
      <header>
        <div className="flex items-center justify-between gap-2">
          <h2 id={titre} className="flex items-center gap-2 font-semibold text-base">
            <History aria-hidden="true" className="size-4.5 text-primary" />
            {t('compensations.title')}
          </h2>
          <Button
            variant="ghost"
            size="icon"
            aria-label={t('compensations.refresh')}
            title={t('compensations.refresh')}
            disabled={inactif !== null}
            onClick={onRefresh}
            className="size-8"
          >
            <RefreshCw aria-hidden="true" />
          </Button>
        </div>
        <p className="text-muted-foreground text-xs">{t('compensations.intro')}</p>
      </header>
      {inactif ? (
        <p role="status">
          {t(`compensations.${inactif}`)}{' '}
          <Lien to="/parametres" className="cursor-pointer font-medium text-primary underline">
            {t('compensations.settings')}
          </Lien>
        </p>
      ) : bilanExterne ? (
        <TableauCompensations bilan={bilanExterne} />
      ) : (
        <p role="status" className="text-muted-foreground">
          {t('compensations.loading')}
        </p>
      )}
    </section>
  )
}

/** The profiles for which no ledger is kept. */
function trouverInactivite(params: ProfilAnalyse): 'exempt' | 'serviceRequired' | null {
  if (params.exemptRSE) return 'exempt'
  return determinerTransport(params).type === 'hors_perimetre' ? 'serviceRequired' : null
}

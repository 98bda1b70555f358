/*
 * Shows a driver's career from what useCarriere hands over, and holds no state of its own. The
 * page has three faces: a loading screen, an error card with a retry button, and the figures. Once
 * the figures stand, the score and the ranking join them below when they arrive, and a failed
 * analysis adds a message there without taking the figures away.
 */
import { ChartColumn, RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { Card } from '../../controls/Card'
import { EnTetePage } from '../../controls/EnTetePage'
import { LoadingScreen } from '../../controls/LoadingScreen'
import { ecrireDate } from '../../texts/dates'
import type { IndicateurStatistique } from '../indicateurs'
import type { StatistiquesAvancees } from '../statistiquesAvancees'
import { Graphiques } from './Graphiques'
import { Podium } from './Podium'
import { Score } from './Score'
import { useCarriere } from './useCarriere'

/** How far a driver has come: his whole history at a glance. */
export function Statistiques() {
  const { t } = useTranslation()
  const { etat, statistiques, score, scoreEnEchec, classement, rafraichir } = useCarriere()
  const titre = { icone: ChartColumn, titre: t('pages.stats.title') }
  // One element for two places: the error card, where it is the way to try again, and the header
  // above the figures. The loading screen goes without it.
  const actualiser = (
    <Button variant="outline" onClick={rafraichir}>
      <RefreshCw aria-hidden="true" />
      {t('pages.stats.refresh')}
    </Button>
  )

  // The figures are null in every state but 'pret', so whatever isn't 'echec' counts as still
  // loading.
  if (!statistiques) {
    return (
      <div className="space-y-4 p-4">
        <EnTetePage {...titre} />
        {etat === 'echec' ? (
          <Card className="flex flex-col items-center gap-4 px-6 py-16 text-center">
            <p role="alert" className="text-error">
              {t('regulatory.error')}
            </p>
            {actualiser}
          </Card>
        ) : (
          <LoadingScreen fullScreen={false} className="py-16" />
        )}
      </div>
    )
  }
  // A career without records has no indicators. The whole grid then falls away, and the podium
  // with it.
  const { indicateurs, vehicules, periode } = statistiques
  return (
    <div className="@container space-y-4 p-4">
      <EnTetePage {...titre} sousTitre={<Periode periode={periode} />}>
        {actualiser}
      </EnTetePage>
      {indicateurs.length > 0 && (
        <div className="grid items-end gap-4 @5xl:grid-cols-2">
          <div className="grid gap-3 self-stretch @2xl:grid-cols-3">
            {indicateurs.map((indicateur) => (
              <Indicateur key={indicateur.titre} indicateur={indicateur} />
            ))}
          </div>
          {vehicules.length > 0 && <Podium vehicules={vehicules} />}
        </div>
      )}
      <Graphiques statistiques={statistiques} />
      {scoreEnEchec && (
        <p role="alert" className="text-error">
          {t('regulatory.error')}
        </p>
      )}
      {score && <Score score={score} classement={classement} />}
    </div>
  )
}

/**
 * 'vide' has to be ruled out first, since only the other form of the period has a start and an
 * end.
 */
function Periode({ periode }: Pick<StatistiquesAvancees, 'periode'>) {
  const { t, i18n } = useTranslation()
  if (periode === 'vide') return t('desktop.stats.empty')
  const [from, to] = [periode.debut, periode.fin].map((date) => ecrireDate(date, i18n.language, { dateStyle: 'long' }))
  return t('desktop.stats.fromTo', { from, to })
}

/**
 * The title, the description and the extra's key are endings of translation keys, filled with
 * their params. The main value is text that is ready to show and isn't translated.
 */
function Indicateur({ indicateur }: { indicateur: IndicateurStatistique }) {
  const { t } = useTranslation()
  const { titre, valeurPrincipale, description, params, extra } = indicateur
  return (
    <Card className="min-w-0 px-4 py-3">
      <h2 className="text-muted-foreground text-xs">{t(`pages.stats.indicators.${titre}`)}</h2>
      <p className="my-1 font-bold text-xl tabular-nums">{valeurPrincipale}</p>
      <p className="text-muted-foreground text-xs">{t(`pages.stats.indicators.${description}`, params)}</p>
      {extra && <p className="mt-1 text-primary text-xs">{t(`pages.stats.indicators.${extra.key}`, extra.params)}</p>}
    </Card>
  )
}

import { BookOpen, CircleCheck, Info, Lightbulb, type LucideIcon, X } from 'lucide-react'
import type { ReactNode, Ref } from 'react'
import { useTranslation } from 'react-i18next'
import type { AnalyseReglementaire } from '../analysis/service'
import { Button } from '../controls/Button'
import { cleDateCivile } from '../period/periode'
import { ecrireDate } from '../texts/dates'
import { Evenement } from './Evenement'
import type { EvenementAffiche, JourInfractions } from './evenements'
import { MessageAnalyse } from './MessageAnalyse'
import type { Obstacle } from './useAnalyse'

interface PanneauJourProps {
  ref: Ref<HTMLElement>
  jour: Date | null
  infractionsParJour: ReadonlyMap<string, JourInfractions>
  joursLus: ReadonlySet<string>
  analyse: AnalyseReglementaire | null
  obstacle: Obstacle | null
  onRafraichir: () => void
  onFermer: () => void
}

/** Explains each event of the chosen day. */
export function PanneauJour(props: PanneauJourProps) {
  const { ref, jour, infractionsParJour, joursLus, analyse, obstacle, onRafraichir, onFermer } = props
  const { t, i18n } = useTranslation()
  const cle = jour && cleDateCivile(jour)
  const entree = cle ? infractionsParJour.get(cle) : undefined
  const estLu = cle !== null && joursLus.has(cle)

  function dessiner() {
    if (!analyse || (obstacle && !entree))
      return <MessageAnalyse obstacle={obstacle ?? 'loading'} onRafraichir={onRafraichir} />
    if (!jour) return <Message Icone={Info}>{t('pages.infractions.details.help_msg')}</Message>
    if (!entree && !estLu) return <MessageAnalyse obstacle="noData" onRafraichir={onRafraichir} />
    if (!entree) {
      return (
        <Message Icone={analyse.etat === 'incomplete' ? Info : CircleCheck}>
          <strong className="font-semibold text-foreground">{t('regulatory.noEvents')}</strong>
          <span className="text-xs">{t('regulatory.observedOnly')}</span>
        </Message>
      )
    }
    return (
      <ul className="divide-y divide-dashed">
        {entree.infractions.map((evenement, i) => (
          <li key={i} className="space-y-3 py-4 first:pt-0">
            <Evenement evenement={evenement} />
            <Explications evenement={evenement} reglesFrancaises={analyse.appliquerReglesFrancaises} />
          </li>
        ))}
      </ul>
    )
  }

  return (
    <aside
      ref={ref}
      className="mx-4 mb-4 flex flex-col gap-4 rounded-xl border bg-card p-4 @4xl:mt-4 @4xl:mr-1.5 @4xl:ml-0 @4xl:w-80 @6xl:w-88 @4xl:shrink-0 @4xl:overflow-y-auto"
    >
      <header className="flex items-start justify-between gap-2">
        <div aria-live="polite">
          <h2 className="font-semibold text-base">
            {jour
              ? `${t('pages.infractions.details.day_prefix')} ${ecrireDate(jour, i18n.language, { day: 'numeric', month: 'long' })}`
              : t('pages.infractions.details.title')}
          </h2>
          {!jour && <p className="text-muted-foreground text-xs">{t('pages.infractions.details.select_day')}</p>}
          {(estLu || entree?.maxGravite) && (
            <p className="text-muted-foreground text-xs">
              {t('pages.infractions.details.count', { count: entree?.nombreInfractions ?? 0 })}
            </p>
          )}
          {entree && entree.nombreSignalements > 0 && (
            <p className="text-muted-foreground text-xs">
              {t('pages.infractions.notices.count', { count: entree.nombreSignalements })}
            </p>
          )}
        </div>
        {jour && (
          <Button variant="ghost" size="sm" onClick={onFermer} className="@4xl:hidden">
            <X aria-hidden="true" />
            {t('pages.infractions.details.close')}
          </Button>
        )}
      </header>
      <div className="flex-1">{dessiner()}</div>
      {jour && (
        <Button variant="secondary" onClick={onFermer} className="w-full">
          {t('pages.infractions.details.understood')}
        </Button>
      )}
    </aside>
  )
}

function Message({ Icone, children }: { Icone: LucideIcon; children: ReactNode }) {
  return (
    <p className="flex flex-col items-center gap-3 px-4 py-10 text-center text-muted-foreground">
      <Icone aria-hidden="true" className="size-8 text-primary" strokeWidth={1.5} />
      {children}
    </p>
  )
}

interface ExplicationsProps {
  evenement: EvenementAffiche
  reglesFrancaises: boolean
}

/** The rule behind an event, and what to do about it. */
function Explications({ evenement: { info, estSignalement }, reglesFrancaises }: ExplicationsProps) {
  const { t } = useTranslation()
  const texte = `pages.infractions.content.${info.key}`
  const source = info.estRSE ? 'rse' : reglesFrancaises ? 'labor_law' : 'eu_working_time'
  return (
    <>
      <Explication
        Icone={BookOpen}
        titre={
          estSignalement
            ? t('pages.infractions.notices.context')
            : `${t('pages.infractions.items.rule')} ${t(`pages.infractions.items.${source}`)}`
        }
      >
        "{t(`${texte}.regle`)}"
      </Explication>
      <Explication Icone={Lightbulb} titre={t('pages.infractions.items.council')}>
        {t(`${texte}.conseil`)}
      </Explication>
    </>
  )
}

function Explication({ Icone, titre, children }: { Icone: LucideIcon; titre: string; children: ReactNode }) {
  return (
    <div className="rounded-lg border bg-muted/50 p-3">
      <h4 className="mb-1 flex items-center gap-1.5 font-semibold text-xs">
        <Icone aria-hidden="true" className="size-3.5 text-primary" />
        {titre}
      </h4>
      <p className="text-muted-foreground text-xs">{children}</p>
    </div>
  )
}

/*
 * Draws the dialog in which a driver judges, applies or undoes a repair. The hook's whole state
 * comes in as props, and the notice and the proposal are independent: either can fill the body
 * alone, or the notice stays above the scrolling proposal. The proposal goes to a memoised
 * preview, which puts the totals in one before-and-after table and, once unfolded, the single
 * changes in another. The figures arrive already computed, so this code only chooses, formats and
 * translates, and the buttons hand the work back to the hook.
 */
import { ChevronRight, CircleAlert, CircleCheck, Info, LoaderCircle } from 'lucide-react'
import { Fragment, memo, type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { HistoryRepairDetail } from '../../shared/reparationHistorique'
import { Button } from '../controls/Button'
import { anneauFocus, cn } from '../controls/classes'
import { Dialog } from '../dialogs/Dialog'
import { ecrireEntier } from '../texts/ecrireEntier'
import type { Avis, Proposition, useReparation } from './useReparation'

/** What a repair would change, what it did, or why it can't be done. */
export function DialogueReparation(props: ReturnType<typeof useReparation>) {
  // While occupee is set, every button of the dialog is disabled, so none of them can start a
  // second request beside the running one.
  const { ouvert, avis, occupee, proposition, analyser, appliquer, ecarter } = props
  const { t } = useTranslation()
  // A proposal without corrections is still shown, for its totals and a possible undo, but it gets
  // no button to apply it.
  const reparable = proposition && proposition.apercu.details.length > 0
  return (
    <Dialog
      open={ouvert}
      onOpenChange={ecarter}
      title={t('historyRepair.title')}
      className="max-w-3xl"
      bodyClassName="flex min-h-0 flex-col p-0"
    >
      {/* Stays in view while the driver reads far down. */}
      {avis && (
        <div className={cn('p-5', proposition && 'border-b')}>
          <LigneAvis avis={avis} />
        </div>
      )}
      {proposition && (
        <div className="space-y-4 overflow-y-auto p-5">
          <Apercu {...proposition} />
          {proposition.snapshot.undo && (
            <section className="flex flex-wrap items-center justify-end gap-3 rounded-lg border p-4">
              <p className="min-w-60 flex-1 text-muted-foreground">{t('historyRepair.undoDescription')}</p>
              <Button variant="outline" disabled={occupee} onClick={() => void appliquer('annuler')}>
                {t('historyRepair.undo')}
              </Button>
            </section>
          )}
        </div>
      )}
      <footer className="flex flex-wrap justify-end gap-2 border-t px-5 py-4">
        {reparable && (
          <Button disabled={occupee} onClick={() => void appliquer('reparer')}>
            {t('historyRepair.apply')}
          </Button>
        )}
        {(proposition || avis?.genre === 'echec') && (
          <Button variant="outline" disabled={occupee} onClick={() => void analyser()}>
            {t('historyRepair.analyse')}
          </Button>
        )}
        <Button variant="outline" data-autofocus disabled={occupee} onClick={ecarter}>
          {t('historyRepair.close')}
        </Button>
      </footer>
    </Dialog>
  )
}

/**
 * Failures use the alert role, which screen readers announce at once, while progress and results
 * use status, which waits for a pause in speech.
 */
function LigneAvis({ avis }: { avis: Avis }) {
  const { t } = useTranslation()
  switch (avis.genre) {
    case 'travail':
      return (
        <p role="status" className="flex gap-3">
          <LoaderCircle className="size-5 shrink-0 animate-spin text-primary" aria-hidden="true" />
          {t('historyRepair.working')}
        </p>
      )
    // The message is shown as it came, not translated. Its own line breaks are kept, and a long
    // unbroken word such as a path may wrap anywhere, so it can't widen the dialog.
    case 'echec':
      return (
        <p role="alert" className="flex gap-3 text-error">
          <CircleAlert className="size-5 shrink-0" aria-hidden="true" />
          <span className="whitespace-pre-line [overflow-wrap:anywhere]">{avis.message}</span>
        </p>
      )
    // noHistory is the one text with a neutral icon, since nothing was done; any other text gets
    // the success icon. The value is also the end of the translation key, so a new one needs a
    // text of its own.
    case 'message':
      return (
        <p role="status" className="flex gap-3">
          {avis.texte === 'noHistory' ? (
            <Info className="size-5 shrink-0 text-info" aria-hidden="true" />
          ) : (
            <CircleCheck className="size-5 shrink-0 text-success" aria-hidden="true" />
          )}
          {t(`historyRepair.${avis.texte}`)}
        </p>
      )
    // Adding a kind to Avis without a case above makes this line fail to compile.
    default:
      return avis satisfies never
  }
}

/**
 * The proposal is spread into props, so memo compares its fields one by one. When only the notice
 * or the busy state changes, they keep their identity and the tables, which may be long, are not
 * drawn again.
 */
const Apercu = memo(function Apercu({ snapshot, apercu }: Proposition) {
  const { t, i18n } = useTranslation()
  const { details, restants, tempsAvant, tempsApres, scoreAvant, scoreApres, request } = apercu
  // These come from the report inside the request, so the driver reads the same dates and event
  // counts that applying the repair would send.
  const { dates, eventsBefore, eventsAfter } = request.report
  const entier = (nombre: number) => ecrireEntier(nombre, i18n.language)
  // The default covers a total that is absent from its array: minutes(undefined) gives "0 min".
  const minutes = (nombre = 0) => `${entier(nombre)} min`
  return (
    <>
      <div className="space-y-1">
        <p className="font-semibold">{t('historyRepair.summary', { count: details.length, days: dates.length })}</p>
        <p>{t('historyRepair.remaining', { count: restants.length })}</p>
      </div>
      <p className="text-muted-foreground">{t('historyRepair.guarantees')}</p>
      <p className="text-muted-foreground [overflow-wrap:anywhere]">
        {t('historyRepair.evidence', { file: snapshot.preuveFichier ?? t('historyRepair.noEvidence') })}
      </p>
      <Tableau premiere={t('historyRepair.metric')} chiffres>
        {[0, 1, 2, 3].map((type) => (
          <Ligne
            key={type}
            titre={t(`historyRepair.timeTypes.${type}`)}
            avant={minutes(tempsAvant[type])}
            apres={minutes(tempsApres[type])}
          />
        ))}
        <Ligne titre={t('historyRepair.events')} avant={entier(eventsBefore)} apres={entier(eventsAfter)} />
        <Ligne titre={t('historyRepair.score')} avant={entier(scoreAvant)} apres={entier(scoreApres)} />
      </Tableau>
      <p className="text-muted-foreground text-xs">{t('historyRepair.recalculation')}</p>
      {details.length > 0 && <Changements dates={dates} details={details} />}
    </>
  )
})

/** A long history can have thousands of them: they are drawn when the driver wants to see them. */
function Changements({ dates, details }: { dates: string[]; details: HistoryRepairDetail[] }) {
  // Row keys join the index to the local time, because two changes may bear the same time and the
  // time alone would not be unique.
  const { t } = useTranslation()
  // The browser owns the open state of the details element, and onToggle copies it here, whether
  // it was toggled by mouse or keyboard. Folding sets it back to false, which removes the rows
  // from the page again.
  const [ouverts, setOuverts] = useState(false)
  return (
    <details className="group" onToggle={({ currentTarget }) => setOuverts(currentTarget.open)}>
      <summary className={cn('flex w-fit cursor-pointer items-center gap-1 rounded font-medium', anneauFocus)}>
        <ChevronRight className="size-4 transition-transform group-open:rotate-90" aria-hidden="true" />
        {t('historyRepair.dates')}
      </summary>
      {ouverts && (
        <div className="mt-3 space-y-3">
          <p className="max-h-32 overflow-y-auto text-muted-foreground text-xs">
            {dates.map((date, i) => (
              <Fragment key={date}>
                {i > 0 && ', '}
                <span className="whitespace-nowrap">{date}</span>
              </Fragment>
            ))}
          </p>
          <Tableau premiere={t('historyRepair.local')}>
            {details.map((detail, i) => (
              <LigneChangement key={`${i} ${detail.local}`} {...detail} />
            ))}
          </Tableau>
        </div>
      )}
    </details>
  )
}

/**
 * A motif that has no translation is shown as its raw code through defaultValue.
 */
function LigneChangement(detail: HistoryRepairDetail) {
  const { t } = useTranslation()
  const { local, motif, avant, apres, dureeChange, activiteChange } = detail
  // Names only what the correction changes, besides the time stamp. With dureeChange true and
  // activiteChange false, a record of 45 minutes reads "stamp · 45 min"; the false entry is
  // filtered out before joining. A null length reads as "0 min", so a changed length is visible on
  // both sides.
  const decrire = (horodatage: string, duree: number | null, activite: string) =>
    [horodatage, dureeChange && `${duree ?? 0} min`, activiteChange && activite].filter(Boolean).join(' · ')
  return (
    <Ligne
      titre={
        <>
          {local}
          <span className="block text-muted-foreground">
            {t(`historyRepair.reasons.${motif}`, { defaultValue: motif })}
          </span>
        </>
      }
      avant={decrire(avant, detail.dureeAvant, detail.activiteAvant)}
      apres={decrire(apres, detail.dureeApres, detail.activiteApres)}
    />
  )
}

/**
 * The two value columns always hold the state before and after; only the first heading varies.
 */
interface TableauProps {
  /** Heading of the first column. */
  premiere: string
  /** Figures stand under each other. */
  chiffres?: boolean
  /**
   * Placed straight into tbody, so these must be table rows, such as Ligne draws.
   */
  children: ReactNode
}

/**
 * Spacing and alignment reach the cells through descendant selectors on the table, so a row needs
 * no knowledge of which kind of table it is in. With chiffres, the headings after the first are
 * right-aligned along with their figures.
 */
function Tableau({ premiere, chiffres = false, children }: TableauProps) {
  const { t } = useTranslation()
  return (
    <table
      className={cn(
        'w-full border-collapse text-left text-xs tabular-nums [&_td]:px-3 [&_th]:px-3 [&_tr]:border-b',
        chiffres
          ? 'text-sm [&_td]:py-1.5 [&_td]:text-right [&_th]:py-1.5 [&_thead_th+th]:text-right'
          : '[&_td]:py-2 [&_th]:py-2',
      )}
    >
      <thead className="text-muted-foreground text-xs">
        <tr>
          <th scope="col">{premiere}</th>
          <th scope="col">{t('historyRepair.before')}</th>
          <th scope="col">{t('historyRepair.after')}</th>
        </tr>
      </thead>
      <tbody>{children}</tbody>
    </table>
  )
}

/**
 * The title is a row heading, which lets screen readers tie both values to it. The values are
 * strings that the caller has already formatted.
 */
function Ligne({ titre, avant, apres }: { titre: ReactNode; avant: string; apres: string }) {
  return (
    <tr className="align-top">
      <th scope="row" className="font-normal">
        {titre}
      </th>
      <td>{avant}</td>
      <td>{apres}</td>
    </tr>
  )
}

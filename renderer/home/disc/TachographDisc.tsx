/*
 * Shows a day's activity on round dials, with durations beside them. In the day display, one dial
 * holds the day's records and each duty touching it gets a summary. In the duty display, each duty
 * gets its own dial or dials, cut from the duty and not from the day's records. Both end with the
 * night work and distance of the day, which arrive already computed.
 */
import { memo, useId } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { decalageMinutes, fuseauValide, MINUTE, MINUTES_JOUR } from '../../../shared/fuseaux'
import type { Service } from '../../duties/service'
import { ecrireDate, minuitDuJour, obtenirFormateur } from '../../texts/dates'
import { ecrireEntier } from '../../texts/ecrireEntier'
import { formaterDuree } from './apparence'
import { Cadran } from './Cadran'
import { Bloc, DEUX_COLONNES, Ligne, Resume } from './Resume'
import { cumuler, cumulerActivites, tracesDuJour, tracesDuService } from './traces'

interface TachographDiscProps {
  /** The day's records, cut at its midnights; read by civil days only. */
  activites: readonly ActiviteCarte[]
  /**
   * The selected day; it titles the day's dial and dates the complements.
   */
  date: Date
  fuseau: string
  /** The duties that touch the day, or, in the duty display, those that end on it. */
  services: readonly Service[]
  modeAffichage?: 'jour' | 'service'
  distanceJour: number
  travailNuitJour: number
  filtreVehiculeActif: boolean
}

/** A day as a tachograph's paper disc would show it, with its times beside it. */
export const TachographDisc = memo(function TachographDisc(props: TachographDiscProps) {
  // `memo` compares props by reference, so a caller that builds a new array or `Date` at each
  // render gets a redraw each time.
  const { activites, services, modeAffichage = 'jour' } = props
  const { t } = useTranslation()
  const titre = useId()
  const enService = modeAffichage === 'service'
  // Without duties the duty display has nothing to draw, even if the day has records; the day
  // display needs both lists to be empty. The return stands after the hooks, which must run in the
  // same order at every render.
  if (services.length === 0 && (enService || activites.length === 0)) return null
  return (
    <section aria-labelledby={titre} className="space-y-5 border-t p-5">
      <h2 id={titre} className="font-semibold text-base">
        {t('pages.timeline.disc_title')}
      </h2>
      {enService ? (
        <>
          {services.map((service) => (
            <DisqueService key={service.id} service={service} fuseau={props.fuseau} />
          ))}
          <Complements {...props} enService />
        </>
      ) : (
        <DisqueJour {...props} />
      )}
    </section>
  )
})

/** The whole day on one dial, beside the duties that touch it. */
function DisqueJour(props: TachographDiscProps) {
  const { activites, services, date, fuseau } = props
  const { t, i18n } = useTranslation()
  const titre = ecrireDate(date, i18n.language, { dateStyle: 'long' })
  const horaires = obtenirFormateur(i18n.language, { dateStyle: 'short', timeStyle: 'short' })
  // The dial covers the day, but each summary adds up its duty's own activities, so a duty that
  // crosses midnight can show more time than its part of the dial. Its amplitude is the elapsed
  // time from start to end. A day with records but no duty gets one summary of those records, with
  // a dash for the amplitude.
  return (
    <div className={DISPOSITION}>
      <Cadran
        titre={titre}
        texteCentre="24 h"
        traces={tracesDuJour(activites, fuseau)}
        libelle={`${t('pages.timeline.disc_title')} · ${titre}`}
      />
      <div className="space-y-5">
        <div className="grid grid-cols-[repeat(auto-fit,minmax(300px,1fr))] gap-x-10 gap-y-5">
          {services.map(({ id, debut, fin, activites, finsActivites }) => (
            <Resume
              key={id}
              periode={`${horaires.format(debut)} – ${horaires.format(fin)}`}
              totaux={cumulerActivites(activites, finsActivites)}
              amplitude={formaterDuree((fin.getTime() - debut.getTime()) / MINUTE)}
              formaterDuree={formaterDuree}
              seul={services.length === 1}
            />
          ))}
          {services.length === 0 && (
            <Resume totaux={cumulerActivites(activites)} amplitude="—" formaterDuree={formaterDuree} seul />
          )}
        </div>
        <Complements {...props} />
      </div>
    </div>
  )
}

/** One duty on one dial, also across midnight; one longer than a day has a dial for each of its days. */
function DisqueService({ service, fuseau }: { service: Service; fuseau: string }) {
  const { t, i18n } = useTranslation()
  const { debut, fin } = service
  // `Intl` throws on an unknown time zone; `undefined` makes it use the system's zone instead.
  const timeZone = fuseauValide(fuseau) ? fuseau : undefined
  const ecrire = (options: Intl.DateTimeFormatOptions) => {
    const formateur = obtenirFormateur(i18n.language, { ...options, timeZone })
    return `${formateur.format(debut)} – ${formateur.format(fin)}`
  }
  const periode = ecrire({ dateStyle: 'short', timeStyle: 'short' })
  // The same traces feed the dials and the totals, so the two agree.
  const traces = tracesDuService(service, fuseau)
  // Elapsed minutes, whatever the clocks did in between; this is the figure shown.
  const amplitude = (fin.getTime() - debut.getTime()) / MINUTE
  // Length on the wall clock, used only to choose the number of dials. If the offset goes from 60
  // to 120 during a duty of 1430 minutes, it spans 1490 on the clock and would overlap itself on
  // one dial. Going from 120 to 60, 1480 elapsed minutes span 1420 and fit.
  const dureeCivile = amplitude + decalageMinutes(fin.getTime(), fuseau) - decalageMinutes(debut.getTime(), fuseau)
  // Above one day, there is a dial for each distinct day among the traces, in order of first
  // appearance, as a `Set` keeps it. Exactly one day still fits on a single dial, whose centre
  // then shows the start and end times.
  const cadrans =
    dureeCivile > MINUTES_JOUR
      ? [...new Set(traces.map(({ jour }) => jour))].map((jour) => ({
          titre: ecrireDate(minuitDuJour(jour), i18n.language, { dateStyle: 'long' }),
          texteCentre: '24 h',
          traces: traces.filter((trace) => trace.jour === jour),
        }))
      : [
          {
            titre: t('pages.timeline.service'),
            texteCentre: ecrire({ hour: '2-digit', minute: '2-digit' }),
            traces,
          },
        ]
  // Tooltips name the day here because one dial may hold two dates. Totals and amplitude use the
  // same rounding: 59.5 minutes become 59, while a sum that comes out as 29.9999999999 is first
  // restored to 30 and not cut to 29.
  return (
    <div className={DISPOSITION}>
      <div className="space-y-4">
        {cadrans.map((cadran) => (
          <Cadran
            key={cadran.titre}
            {...cadran}
            libelle={`${t('pages.timeline.disc_title')} · ${periode} · ${cadran.titre}`}
            avecDates
          />
        ))}
      </div>
      <Resume
        periode={periode}
        totaux={cumuler(traces)}
        amplitude={formaterMinutesEntamees(amplitude)}
        formaterDuree={formaterMinutesEntamees}
        seul
      />
    </div>
  )
}

/**
 * The first column stops at 330 px, the greatest width of a dial.
 */
const DISPOSITION = 'grid items-start gap-x-10 gap-y-5 lg:grid-cols-[minmax(0,330px)_minmax(0,1fr)]'

/** Duties count whole minutes, as their cards and reports do. Sums of fractions are true to the millisecond only. */
const formaterMinutesEntamees = (minutes: number) => formaterDuree(Math.floor(Math.round(minutes * MINUTE) / MINUTE))

/** What belongs to the day and to no single duty. */
function Complements(props: TachographDiscProps & { enService?: boolean }) {
  const { date, distanceJour, travailNuitJour, filtreVehiculeActif, enService = false } = props
  const { t, i18n } = useTranslation()
  const jour = ecrireDate(date, i18n.language, { dateStyle: 'long' })
  // The vehicle filter comes first: its heading is needed in both displays, to set these figures
  // apart from the filtered ones. Otherwise the duty display has no heading, as its labels carry
  // the date themselves.
  const titre = filtreVehiculeActif
    ? t('pages.home.vehicle_filter.driver_stats')
    : enService
      ? undefined
      : t('pages.timeline.disc_day_totals')
  const distance = t('pages.home.stats.distance')
  // In the duty display both labels name the day, since the duties above may have begun on an
  // earlier one.
  return (
    <Bloc titre={titre} className={DEUX_COLONNES}>
      <Ligne
        libelle={enService ? t('pages.timeline.night_ending_day', { date: jour }) : t('pages.home.stats.night_work')}
        valeur={formaterDuree(travailNuitJour)}
      />
      <Ligne
        libelle={enService ? `${distance} · ${jour}` : distance}
        valeur={`${ecrireEntier(distanceJour, i18n.language)} km`}
      />
    </Bloc>
  )
}

import {
  CircleAlert,
  Clock,
  Info,
  type LucideIcon,
  OctagonAlert,
  ShieldAlert,
  ShieldCheck,
  TriangleAlert,
} from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { JOUR } from '../../shared/fuseaux'
import { estSignalementEvenement, type Gravite } from '../analysis/catalogue'
import type { EvenementReglementaire } from '../analysis/engine/evenement'
import { deficitReposJournalier } from '../analysis/libelles'
import { Badge } from '../controls/Badge'
import { cn } from '../controls/classes'
import { BoutonSignaler } from '../support/report/Signaler'
import { ecrireDate } from '../texts/dates'
import type { EvenementAffiche } from './evenements'

const ICONES: Record<Gravite, { Icone: LucideIcon; couleur: string }> = {
  suspecte: { Icone: Info, couleur: 'text-muted-foreground' },
  mineure: { Icone: CircleAlert, couleur: 'text-yellow-400 light:text-yellow-600' },
  serieuse: { Icone: TriangleAlert, couleur: 'text-orange-500' },
  tres_serieuse: { Icone: OctagonAlert, couleur: 'text-red-500 light:text-red-600' },
}

/** What happened, how grave it is and how much it was. */
export function Evenement({ evenement: { event, info, duree, estSignalement } }: { evenement: EvenementAffiche }) {
  const { t } = useTranslation()
  const { Icone, couleur } = ICONES[estSignalement ? 'suspecte' : info.gravite]
  return (
    <div className="flex gap-2.5">
      <Icone aria-hidden="true" className={cn('mt-0.5 size-4.5 shrink-0', couleur)} />
      <div className="min-w-0 flex-1 space-y-1.5">
        <h3 className="font-semibold">{t(`pages.infractions.content.${info.key}.titre`)}</h3>
        <StatutEvenement event={event} />
        <MesuresEvenement event={event} duree={duree} />
        <BoutonSignaler evenement={event} />
      </div>
    </div>
  )
}

/** A roadside check looks back on so many days. */
const JOURS_CONTROLABLES = 56

export function StatutEvenement({ event }: { event: EvenementReglementaire }) {
  const { t } = useTranslation()
  if (estSignalementEvenement(event)) {
    return (
      <Badge variant="secondary">
        <Info aria-hidden="true" />
        {t('pages.infractions.notices.badge')}
      </Badge>
    )
  }
  const ecoules = Math.floor((Date.now() - +new Date(event.DateHeureDebutLocale)) / JOUR)
  const restants = JOURS_CONTROLABLES - ecoules
  return (
    <div className="flex flex-wrap gap-1.5">
      <Badge variant="outline" className="font-mono">
        0x{event.CodeEvenement.toString(16).toUpperCase()}
      </Badge>
      {restants > 0 ? (
        <Badge className="border-warning/30 bg-warning/15 text-warning">
          <ShieldAlert aria-hidden="true" />
          {restants} {t('pages.infractions.prescription.days_left')}
        </Badge>
      ) : (
        <Badge variant="success">
          <ShieldCheck aria-hidden="true" />
          {t('pages.infractions.prescription.history')}
        </Badge>
      )}
    </div>
  )
}

export function MesuresEvenement({ event, duree }: { event: EvenementReglementaire; duree: string }) {
  const { t, i18n } = useTranslation()
  const { debut, fin } = ecrireHoraires(event, i18n.language)
  const debutTardif = event.ReposJournalier?.debutTardif !== undefined
  const deficit = deficitReposJournalier(event)
  const semaine = event.TravailHebdomadaire?.semaine
  return (
    <p className="flex flex-wrap gap-x-3 gap-y-0.5 text-muted-foreground text-xs tabular-nums">
      <span className="flex gap-1 font-medium text-foreground">
        <Clock aria-hidden="true" className="mt-0.5 size-3 shrink-0" />
        {debutTardif ? t('pages.infractions.start_delay', { duration: duree }) : duree}
      </span>
      {deficit && (
        <span>
          {t('pages.infractions.rest_shortfall')} · {deficit}
        </span>
      )}
      {semaine && <span>{t('weeklyWork.week', { date: semaine })}</span>}
      <span>
        {debutTardif
          ? t('pages.infractions.rest_start_deadline', { time: debut })
          : fin === debut
            ? debut
            : `${debut} → ${fin}`}
      </span>
    </p>
  )
}

/** On the driver's clock; with the date when an event reaches into another day. */
function ecrireHoraires({ DateHeureDebutLocale, DateHeureFinLocale }: EvenementReglementaire, langue: string) {
  const memeJour = DateHeureDebutLocale.slice(0, 10) === DateHeureFinLocale.slice(0, 10)
  const options: Intl.DateTimeFormatOptions = memeJour
    ? { hour: '2-digit', minute: '2-digit' }
    : { dateStyle: 'short', timeStyle: 'short' }
  const ecrire = (heure: string) => ecrireDate(new Date(heure), langue, options)
  return { debut: ecrire(DateHeureDebutLocale), fin: ecrire(DateHeureFinLocale) }
}

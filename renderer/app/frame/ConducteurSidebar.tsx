import { CircleUserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { derniereLecture } from '../../../shared/conducteurs'
import { normaliserPaysEmission } from '../../../shared/pays'
import { cn } from '../../controls/classes'
import { useConducteur } from '../../store/ConducteurContext'
import { formatDateString, isDateExpired, isDateExpiringSoon } from '../../texts/datesCarte'

/** Whose data the pages show, and how long his card is still valid. */
export function ConducteurSidebar() {
  const { t } = useTranslation()
  const { conducteurActuel: conducteur } = useConducteur()
  if (!conducteur) {
    return (
      <section className="flex items-center gap-3 text-muted-foreground">
        <CircleUserRound className="size-9 shrink-0 opacity-50" strokeWidth={1.25} aria-hidden="true" />
        <div>
          <p className="font-medium">{t('common.sidebar.driver_profile.no_driver')}</p>
          <p className="text-xs">{t('common.sidebar.driver_profile.select_driver')}</p>
        </div>
      </section>
    )
  }

  const { Prenom, Nom, NumeroCarteConduite, DateNaissance, DateDelivranceCarte, DateExpirationCarte } = conducteur
  const { PaysEmission } = conducteur
  const lecture = derniereLecture(conducteur)
  const nomComplet = `${Prenom} ${Nom}`.trim()
  return (
    <section>
      <div className="flex items-center gap-3">
        <CircleUserRound className="size-9 shrink-0 text-primary" strokeWidth={1.25} aria-hidden="true" />
        <div className="min-w-0">
          <p className="truncate font-semibold" title={nomComplet}>
            {Prenom} <span className="uppercase">{Nom}</span>
          </p>
          <p className="truncate text-muted-foreground text-xs tabular-nums">{NumeroCarteConduite || 'N/A'}</p>
        </div>
      </div>
      <dl className="mt-2 space-y-0.5 text-xs short:mt-1 short:space-y-0">
        <Ligne
          texte={t('common.sidebar.driver_profile.dob')}
          valeur={DateNaissance && formatDateString(DateNaissance)}
        />
        <Ligne
          texte={t('common.sidebar.driver_profile.issued_on')}
          valeur={DateDelivranceCarte && formatDateString(DateDelivranceCarte)}
        />
        <Ligne
          texte={t('common.sidebar.driver_profile.expires_on')}
          valeur={DateExpirationCarte && formatDateString(DateExpirationCarte)}
          className={couleurExpiration(DateExpirationCarte)}
        />
        <Ligne
          texte={t('common.sidebar.driver_profile.issuing_country')}
          valeur={normaliserPaysEmission(PaysEmission) ?? PaysEmission}
        />
        <Ligne
          texte={t('common.sidebar.driver_profile.last_read')}
          valeur={lecture && formatDateString(lecture)}
          className="font-semibold"
        />
      </dl>
    </section>
  )
}

function couleurExpiration(date: string): string | undefined {
  if (isDateExpired(date)) return 'font-semibold text-error'
  return isDateExpiringSoon(date) ? 'font-semibold text-warning' : undefined
}

function Ligne({ texte, valeur, className }: { texte: string; valeur?: string; className?: string }) {
  if (!valeur) return null
  return (
    <div className="flex justify-between gap-2">
      <dt className="truncate text-muted-foreground">{texte}</dt>
      <dd className={cn('shrink-0 tabular-nums', className)}>{valeur}</dd>
    </div>
  )
}

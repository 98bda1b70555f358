import { ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { BilanCompensations } from '../analysis/engine/compensations'
import type { LigneCompensation } from '../analysis/engine/dettesCompensation'
import { Badge } from '../controls/Badge'
import { Button } from '../controls/Button'
import { obtenirFormateur } from '../texts/dates'
import {
  duree,
  estCouverte,
  estHistorique,
  estPassee,
  estTrouvee,
  grouperLignes,
  nommerEtat,
  nommerMontant,
} from './compensations'

const LIGNES_VISIBLES = 6

export function TableauCompensations({ bilan }: { bilan: BilanCompensations }) {
  const { t } = useTranslation()
  const ecrire = useDates(bilan.fuseau)
  const [toutes, setToutes] = useState(false)
  const { ouvertes, trouvees, couvertes } = grouperLignes(bilan.lignes)
  const cachees = ouvertes.length - LIGNES_VISIBLES
  const lister = (lignes: readonly LigneCompensation[]) => (
    <ul className="divide-y rounded-lg border">
      {lignes.map((ligne) => (
        <li key={ligne.id}>
          <Ligne ligne={ligne} ecrire={ecrire} />
        </li>
      ))}
    </ul>
  )
  return (
    <div className="space-y-3">
      {bilan.observeJusquaUtc && (
        <p className="text-muted-foreground text-xs">
          {t('compensations.observed', { date: ecrire.dateHeure(bilan.observeJusquaUtc), zone: bilan.fuseau })}
        </p>
      )}
      {bilan.qualitePartielle && <p className="text-warning text-xs">{t('compensations.partial')}</p>}
      {bilan.lignes.length === 0 && <p className="text-muted-foreground">{t('compensations.empty')}</p>}
      {ouvertes.length > 0 && lister(toutes ? ouvertes : ouvertes.slice(0, LIGNES_VISIBLES))}
      {cachees > 0 && (
        <Button variant="outline" size="sm" aria-expanded={toutes} onClick={() => setToutes(!toutes)}>
          {toutes ? t('compensations.less') : t('compensations.more', { count: cachees })}
        </Button>
      )}
      {trouvees.length > 0 && (
        <Groupe titre={t('compensations.foundGroup', { count: trouvees.length })}>
          <p className="text-muted-foreground text-xs">{t('compensations.regulatoryReview')}</p>
          {lister(trouvees)}
        </Groupe>
      )}
      {couvertes.length > 0 && (
        <Groupe titre={t('compensations.coveredGroup', { count: couvertes.length })}>{lister(couvertes)}</Groupe>
      )}
    </div>
  )
}

/** Instants on the clock of the ledger's zone. */
function useDates(timeZone: string) {
  const langue = useTranslation().i18n.language
  const jour = { day: '2-digit', month: '2-digit', year: 'numeric', timeZone } as const
  const heure = { hour: '2-digit', minute: '2-digit' } as const
  return {
    date: (utc: string) => obtenirFormateur(langue, jour).format(new Date(utc)),
    dateHeure: (utc: string) => obtenirFormateur(langue, { ...jour, ...heure }).format(new Date(utc)),
  }
}

type Dates = ReturnType<typeof useDates>

function Groupe({ titre, children }: { titre: string; children: ReactNode }) {
  return (
    <details className="group/groupe">
      <summary className={`${RESUME} py-1 font-medium`}>
        <ChevronRight aria-hidden="true" className="size-4 transition-transform group-open/groupe:rotate-90" />
        {titre}
      </summary>
      <div className="mt-2 space-y-2">{children}</div>
    </details>
  )
}

const RESUME = 'flex cursor-pointer list-none items-center gap-2 rounded-lg hover:bg-accent'

/** A reduced weekly rest: what it owes and until when; opened, also why. */
function Ligne({ ligne, ecrire }: { ligne: LigneCompensation; ecrire: Dates }) {
  const { t } = useTranslation()
  const maintenant = Date.now()
  const { debutReposUtc, reposMinutes, minutes, echeancesUtc, rattachement } = ligne
  const etat = nommerEtat(ligne, maintenant)
  const annonce = estCouverte(ligne) ? 'neutralDeadline' : 'deadline'
  const echeances = echeancesUtc.map((echeance) => {
    const texte = estPassee(echeance, maintenant) ? 'pastDeadline' : annonce
    return `${t(`compensations.${texte}`)} ${ecrire.dateHeure(echeance)}`
  })
  return (
    <details className="group/ligne">
      <summary className={`${RESUME} px-3 py-2.5`}>
        <ChevronRight aria-hidden="true" className="size-4 shrink-0 transition-transform group-open/ligne:rotate-90" />
        <div className="min-w-0 flex-1">
          <p className="text-muted-foreground text-xs">
            {ecrire.date(debutReposUtc)} · {t('compensations.reduced', { duration: duree(reposMinutes) })}
          </p>
          <p>
            <strong className="font-semibold tabular-nums">{duree(minutes)}</strong>{' '}
            {t(`compensations.${nommerMontant(ligne, maintenant)}`)}
          </p>
          {estTrouvee(ligne) && rattachement && (
            <p className="text-xs">
              {t('compensations.foundAt', { date: ecrire.dateHeure(rattachement.finCompensationUtc) })} ·{' '}
              {t('compensations.regulatoryReview')}
            </p>
          )}
          <p className="text-muted-foreground text-xs">{echeances.join(' / ')}</p>
        </div>
        <Badge variant={estCouverte(ligne) ? 'success' : 'secondary'} className={COULEURS[etat]}>
          {t(`compensations.${etat}`)}
        </Badge>
      </summary>
      <Details ligne={ligne} ecrire={ecrire} estPasse={estHistorique(ligne, maintenant)} />
    </details>
  )
}

const COULEURS: Record<string, string> = { 'states.depassee': 'border-error/30 bg-error/15 text-error' }

function Details({ ligne, ecrire, estPasse }: { ligne: LigneCompensation; ecrire: Dates; estPasse: boolean }) {
  const { t } = useTranslation()
  const { periodeIncomplete, reserveReglementaire, rattachement, etat, motif } = ligne
  const texte = (cle: string, debutUtc: string, finUtc: string) =>
    t(`compensations.${cle}`, { start: ecrire.dateHeure(debutUtc), end: ecrire.dateHeure(finUtc) })
  return (
    <div className="space-y-2 px-3 pb-3 pl-9 text-muted-foreground text-xs">
      <p>{texte('restRange', ligne.debutReposUtc, ligne.finReposUtc)}</p>
      <p>
        {t(`compensations.${estPasse ? 'historicalCalculation' : 'calculation'}`, {
          rest: duree(ligne.reposMinutes),
          debt: duree(ligne.minutes),
        })}
      </p>
      <p>
        {periodeIncomplete
          ? texte('incompletePeriod', periodeIncomplete.debutUtc, periodeIncomplete.finUtc)
          : t(`compensations.reasons.${motif}`)}
      </p>
      {reserveReglementaire && <p>{t(`compensations.reserves.${reserveReglementaire}`)}</p>}
      {etat === 'couverte' && <p>{t('compensations.coveredExplanation')}</p>}
      {rattachement && (
        <div className="space-y-1 rounded-lg border bg-muted/50 p-3 text-foreground">
          <p>{texte('support', rattachement.debutReposUtc, rattachement.finReposUtc)}</p>
          <p>{t('compensations.reserved', { duration: duree(rattachement.reserveMinutes) })}</p>
          <p>
            {texte(
              etat === 'a_verifier' ? 'proposed' : 'credited',
              rattachement.debutCompensationUtc,
              rattachement.finCompensationUtc,
            )}
          </p>
        </div>
      )}
      <p>{t('compensations.rule')}</p>
    </div>
  )
}

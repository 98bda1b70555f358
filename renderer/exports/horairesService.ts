import type { Service } from '../duties/service'
import { localeAffichage } from '../texts'
import { dateNavigationService, ecrireDate, formaterHeure } from '../texts/dates'
import { jourCivil } from './formats'
import { libellesExport } from './mots'

/** When a duty began and ended, as texts that name the day where it is not the row's own. */
export function formaterHorairesServiceExcel(
  { debut, fin, fuseau }: Service,
  jourLigne?: Date,
  lang = 'fr',
): [string, string] {
  const mots = libellesExport(lang)
  const numeroJour = (date: Date) => jourCivil(dateNavigationService(date, fuseau))
  const reference = jourLigne ? jourCivil(jourLigne) : numeroJour(debut)
  const ecrire = (date: Date) => {
    const heure = formaterHeure(date, fuseau)
    const ecart = numeroJour(date) - reference
    if (ecart === 0) return heure
    if (ecart === 1) return `${heure} (${mots.lendemain})`
    if (ecart === -1) return `${heure} (${mots.veille})`
    return `${heure} (${ecrireDate(date, localeAffichage(lang), { timeZone: fuseau })})`
  }
  return [ecrire(debut), ecrire(fin)]
}

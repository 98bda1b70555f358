import { deuxChiffres } from '../../shared/deuxChiffres'
import { fuseauValide } from '../../shared/fuseaux'
import type { EvenementReglementaire, MesureReposDeuxSemaines } from '../analysis/engine/evenement'
import { regleEvenement } from '../analysis/libelles'
import { langueSupportee } from '../texts'
import { ecrireDate } from '../texts/dates'
import { libellesExport } from './mots'
import type { LibellesExport } from './mots/fr'

/**
 * Why an event was found, in the report's language.
 *
 * The analysis explains its events in French. Every other language is written from what was measured; where nothing was,
 * the rule itself explains them.
 */
export function detailsRapportInfractions(
  evenement: EvenementReglementaire,
  langue: string | undefined,
  zone: string | undefined,
): string {
  const brut = evenement.DonneesComplementaires ?? ''
  if (!brut || langueSupportee(langue) === 'fr') return brut
  const details = zone && fuseauValide(zone) ? ecrireDetails(evenement, langue, zone) : undefined
  return details ?? regleEvenement(evenement, langue) ?? brut
}

function ecrireDetails(evenement: EvenementReglementaire, langue = '', zone: string): string | undefined {
  const mots = libellesExport(langue)
  const moment = (utc: string) =>
    ecrireDate(new Date(utc), langue, { dateStyle: 'short', timeStyle: 'medium', timeZone: zone })
  const jour = (texte: string) => ecrireDate(new Date(`${texte}T12:00:00Z`), langue, { timeZone: 'UTC' })
  const { CompensationRepos, TravailHebdomadaire, ReposHebdomadaire, ReposJournalier, ReposDeuxSemaines } = evenement

  if (CompensationRepos) {
    const { minutes, reposDebutUtc, echeanceUtc } = CompensationRepos
    return remplir(mots.detailCompensation, { minutes, start: moment(reposDebutUtc), end: moment(echeanceUtc), zone })
  }
  if (TravailHebdomadaire) {
    const { minutes, limiteMinutes, semaine } = TravailHebdomadaire
    const valeurs = { work: duree(minutes), limit: duree(limiteMinutes), start: jour(semaine), zone }
    return remplir(mots.detailTravailHebdo, valeurs)
  }
  if (ReposHebdomadaire) {
    const { finReposPrecedentUtc, echeanceUtc, retardMinutes, retardMinimum } = ReposHebdomadaire
    const regle = evenement.CodeEvenement === 21 ? mots.detailHebdoException : mots.detailHebdoRegle
    const delay = (retardMinimum ? '≥ ' : '') + duree(retardMinutes)
    const valeurs = { start: moment(finReposPrecedentUtc), end: moment(echeanceUtc), delay, zone }
    return `${remplir(mots.detailHebdo, valeurs)} ${regle}`
  }
  if (ReposJournalier?.debutTardif) {
    const { debutReposUtc, retardMinutes } = ReposJournalier.debutTardif
    const deadline = moment(evenement.DateHeureDebutUtc)
    return remplir(mots.detailTardif, { deadline, start: moment(debutReposUtc), delay: duree(retardMinutes), zone })
  }
  if (ReposDeuxSemaines?.semaines.length) {
    const { semaines, derogation } = ReposDeuxSemaines
    const motif = expliquerMotif(ReposDeuxSemaines, mots)
    if (!motif) return undefined
    const [first = '', last = ''] = [semaines[0], semaines.at(-1)].map((semaine) => jour(semaine!))
    return [
      remplir(mots.detailDeuxSemaines, { first, last, zone }),
      motif,
      derogation === 'international' && mots.detailTransportInternational,
      derogation === 'occasionnel' && mots.detailTransportOccasionnel,
      mots.detailLimiteDeuxSemaines,
    ]
      .filter(Boolean)
      .join(' ')
  }
  const conduite = evenement.DureeConduiteMinutes
  if (evenement.TypeEvenement === 'Conduite continue' && evenement.CodeEvenement === 4 && Number.isFinite(conduite)) {
    return remplir(mots.detailContinu, { duration: duree(conduite!) })
  }
  return undefined
}

function expliquerMotif({ motif, reposMaxMinutes }: MesureReposDeuxSemaines, mots: LibellesExport): string | undefined {
  switch (motif) {
    case 'affectation_incompatible':
      return mots.detailAffectation
    case 'nombre_de_repos':
      return mots.detailNombre
    case 'repos_normal_manquant':
      return reposMaxMinutes === null ? undefined : remplir(mots.detailNormal, { duration: duree(reposMaxMinutes) })
    default:
      return undefined
  }
}

const remplir = (modele: string, valeurs: Record<string, string | number>): string =>
  modele.replace(/\{\{(\w+)\}\}/g, (_, nom: string) => String(valeurs[nom] ?? ''))

/** Such as 4 h 30 min 15 s. */
function duree(minutes: number): string {
  const secondes = Math.round(minutes * 60)
  const reste = secondes % 60
  const entieres = Math.floor(secondes / 60)
  return `${Math.floor(entieres / 60)} h ${deuxChiffres(entieres % 60)} min${reste ? ` ${reste} s` : ''}`
}

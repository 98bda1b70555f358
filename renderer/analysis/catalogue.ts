import type { EvenementReglementaire, TitreEvenement } from './engine/evenement'

/** From a notice to verify up to the gravest infraction. */
export type Gravite = 'suspecte' | 'mineure' | 'serieuse' | 'tres_serieuse'

export interface InfoInfraction {
  /** Its texts stand in the interface catalogue under "pages.infractions.content". */
  key: string
  gravite: Gravite
  /** Whether the rule is one of the European driving and rest rules, from which some drivers are exempt. */
  estRSE: boolean
}

/** Two titles of earlier versions, which no check gives any more. */
type AncienTitre = 'Données suspectes — carte non insérée' | 'Amplitude excessive'

const france = (key: string, gravite: Gravite): InfoInfraction => ({ key, gravite, estRSE: false })
const europe = (key: string, gravite: Gravite): InfoInfraction => ({ key, gravite, estRSE: true })

export const infractionDatabase: Readonly<Record<TitreEvenement | AncienTitre, InfoInfraction>> = {
  Supplément: france('supplement', 'suspecte'),
  'Disponibilité en équipage — qualification à vérifier': france('disponibilite_equipage_verification', 'suspecte'),
  'Données suspectes — carte non insérée': france('carte_non_inseree', 'suspecte'),
  'repos 45 min. pour 9 h de travail': france('repos_45_9h', 'serieuse'),
  'repos 30 min. pour 6 h de travail': france('repos_30_6h', 'mineure'),
  'Dépassement de 6h de travail consécutif sans pause valide': france('travail_consecutif', 'serieuse'),
  'Temps de service hebdomadaire marchandises excessif': france('travail_hebdomadaire_marchandises', 'serieuse'),
  'Conduite continue': europe('conduite_continue', 'tres_serieuse'),
  'Travail de nuit > 10h': europe('travail_nuit', 'serieuse'),
  'Conduite journalière > 9h': europe('conduite_journaliere', 'serieuse'),
  'Conduite journalière > 10h': europe('conduite_journaliere', 'serieuse'),
  'Conduite hebdomadaire > 56h': europe('conduite_hebdomadaire', 'mineure'),
  'Conduite sur deux semaines > 90h': europe('conduite_deux_semaines', 'mineure'),
  'Analyse des repos incomplète': europe('repos_analyse_incomplete', 'suspecte'),
  'Repos journalier — dérogation voyageurs à vérifier': europe('repos_derogation_voyageurs', 'suspecte'),
  'Dépassement du délai de repos hebdomadaire': europe('repos_hebdomadaire_delai', 'mineure'),
  'Repos hebdomadaire — dérogation voyageurs à vérifier': europe('repos_hebdomadaire_derogation', 'suspecte'),
  'Compensation de repos hebdomadaire non effectuée': europe('compensation_repos', 'serieuse'),
  'Repos normal hebdomadaire manquant': europe('repos_deux_semaines_normal', 'mineure'),
  'Repos sur deux semaines — vérification nécessaire': europe('repos_deux_semaines_verification', 'suspecte'),
  'Repos journalier insuffisant': europe('repos_journalier', 'serieuse'),
  'Amplitude voyageurs excessive': france('amplitude_voyageurs', 'tres_serieuse'),
  'Travail voyageurs > 12h': france('travail_voyageurs', 'serieuse'),
  'Amplitude excessive': europe('amplitude', 'tres_serieuse'),
}

/** What decides the grade of an event. */
export type EvenementGradue = Pick<
  EvenementReglementaire,
  'TypeEvenement' | 'DureeConduiteMinutes' | 'ReposJournalier' | 'ReposHebdomadaire' | 'ReposDeuxSemaines'
>

/** The one grading for every page, report and score. */
export function obtenirInfoInfraction(evenement: EvenementGradue): InfoInfraction {
  const titre = evenement.TypeEvenement
  if (!Object.hasOwn(infractionDatabase, titre)) return france('default', 'suspecte')
  if (titre === 'Repos journalier insuffisant' && evenement.ReposJournalier?.debutTardif) {
    return europe('debut_repos_journalier_tardif', 'mineure')
  }
  const info = infractionDatabase[titre as TitreEvenement]
  return { ...info, gravite: mesurerGravite(evenement) ?? info.gravite }
}

/** The grade that follows from what was measured; null when nothing was. */
function mesurerGravite(evenement: EvenementGradue): Gravite | null {
  const { DureeConduiteMinutes: conduite, ReposJournalier: repos } = evenement
  switch (evenement.TypeEvenement) {
    case 'Repos normal hebdomadaire manquant':
      return selonRepos(evenement.ReposDeuxSemaines?.reposMaxMinutes, 42 * 60, 36 * 60)
    case 'Repos journalier insuffisant':
      return repos?.minimumMinutes === 660
        ? selonRepos(repos.reposMinutes, 600, 510)
        : selonRepos(repos?.reposMinutes, 480, 420)
    case 'Dépassement du délai de repos hebdomadaire':
      return selonDepassement(evenement.ReposHebdomadaire?.retardMinutes, 3 * 60, 12 * 60)
    case 'Conduite hebdomadaire > 56h':
      return selonDepassement(conduite, 60 * 60, 65 * 60)
    case 'Conduite sur deux semaines > 90h':
      return selonDepassement(conduite, 100 * 60, 105 * 60)
    case 'Conduite continue':
      return selonDepassement(conduite, 5 * 60, 6 * 60)
    default:
      return null
  }
}

function selonRepos(minutes: number | null | undefined, mineure: number, serieuse: number): Gravite | null {
  if (typeof minutes !== 'number') return null
  return minutes >= mineure ? 'mineure' : minutes >= serieuse ? 'serieuse' : 'tres_serieuse'
}

function selonDepassement(minutes: number | undefined, serieuse: number, tresSerieuse: number): Gravite | null {
  if (typeof minutes !== 'number') return null
  return minutes >= tresSerieuse ? 'tres_serieuse' : minutes >= serieuse ? 'serieuse' : 'mineure'
}

/** Rules that leave a question open. */
export const CODES_SIGNALEMENTS = [19, 21, 23, 98, 99]

/** Whether an event is a notice to verify, and no infraction. */
export const estSignalementEvenement = (evenement: EvenementGradue & Pick<EvenementReglementaire, 'CodeEvenement'>) =>
  CODES_SIGNALEMENTS.includes(evenement.CodeEvenement) || obtenirInfoInfraction(evenement).gravite === 'suspecte'

/** Whether an event counts as an infraction. A driver exempt from the European rules breaks none of them. */
export const estInfraction = (evenement: EvenementReglementaire, exemptRSE: boolean) =>
  !estSignalementEvenement(evenement) && !(exemptRSE && obtenirInfoInfraction(evenement).estRSE)

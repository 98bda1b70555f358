/*
 * Runs the checks on driving, rest and working time over one set of records and merges what they
 * report into a single result. The records are placed in the profile's time zone, prepared for
 * unknown periods and built into one history that the checks share. The kind of transport, the
 * exemption and the French-rules switch decide which groups of checks run; a group left out
 * contributes nothing but empty lists. The European checks and the working-time checks don't
 * depend on each other and meet only in the final merge.
 */
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { MINUTE } from '../../../shared/fuseaux'
import { situerActivites } from './activitesSituees'
import { detecterInfractionsAmplitude } from './amplitude'
import { analyserCompensationsRepos, aucuneCompensation, type BilanCompensations } from './compensations'
import { detecterConduiteContinue } from './conduiteContinue'
import { detecterConduiteHebdomadaire } from './conduiteHebdomadaire'
import { detecterConduiteJournaliere } from './conduiteJournaliere'
import { creerEvenement, type EvenementReglementaire } from './evenement'
import { construireHistorique, type HistoriqueAnalyse } from './historique'
import { analyserTempsTravailEtPauses } from './pausesTravail'
import { type PeriodeNonRenseignee, preparerPeriodesInconnues } from './periodesInconnues'
import { identifierPeriodesTravail } from './periodesTravail'
import { choisirFuseau, determinerTransport, estOccasionnel, type ProfilAnalyse, type Transport } from './profil'
import { avertissementQualiteRepos } from './qualiteRepos'
import { analyserReposHebdomadaires } from './reposHebdomadaires'
import { analyserReposJournaliers } from './reposJournaliers'
import { construireSuiviReglementaire, type SuiviHebdomadaire } from './suiviHebdomadaire'
import { detecterTravailHebdomadaire } from './travailHebdomadaire'
import {
  avertirDisponibiliteEquipage,
  detecterInfractionsTravailNuit,
  detecterTravailVoyageurs,
} from './travailPeriode'

export interface BilanInfractions {
  /** In the order of the checks. */
  evenements: EvenementReglementaire[]
  /** Null without the European rules, and unless exactly one card has usable records. */
  suivi: SuiviHebdomadaire | null
  /**
   * Its events are already in `evenements` above, so adding them again would report them twice.
   * Without the European rules it is an empty ledger, not null.
   */
  compensations: BilanCompensations
  /** The records as the checks saw them. */
  historique: HistoriqueAnalyse
}

/**
 * Checks a driver's records against the European rules on driving and rest and the French rules on working time.
 *
 * Never fails: what the records leave open comes out as a warning.
 */
export function analyserInfractions(
  activites: readonly ActiviteCarte[],
  profil: ProfilAnalyse,
  maintenant = Date.now(),
  appliquerReglesFrancaises = true,
): BilanInfractions {
  const fuseau = choisirFuseau(profil.fuseauHoraire)
  // The records must be placed in time before unknown periods can be found in them. `periodes`
  // serves only the notices; the checks work from `preparees`.
  const { activites: preparees, periodes } = preparerPeriodesInconnues(situerActivites(activites, fuseau))
  const historique = construireHistorique(preparees, fuseau)
  const transport = determinerTransport(profil)
  const europeennes =
    transport.type === 'hors_perimetre' || profil.exemptRSE
      ? { evenements: [], suivi: null, compensations: aucuneCompensation(fuseau) }
      : appliquerReglesEuropeennes(historique, transport, maintenant)
  // `exemptRSE` isn't tested here, so weekly working time is checked for goods transport even when
  // the European rules are skipped.
  const service =
    transport.type === 'marchandises' && appliquerReglesFrancaises
      ? detecterTravailHebdomadaire(historique, profil.categorieMarchandises)
      : []
  const travail =
    transport.type === 'hors_perimetre'
      ? []
      : controlerTravail(historique, profil, transport, appliquerReglesFrancaises)
  // The spread has to come first: it brings its own `evenements`, which the merged list then
  // replaces. Spread last, it would drop the notices and the work checks.
  return {
    ...europeennes,
    evenements: [...signalerPeriodesInconnues(periodes, fuseau), ...service, ...europeennes.evenements, ...travail],
    historique,
  }
}

/**
 * The minutes aren't rounded: a period from 10:00 to 11:30 reads 90 min, and odd seconds would
 * show as a fraction.
 */
function signalerPeriodesInconnues(periodes: readonly PeriodeNonRenseignee[], fuseau: string) {
  return periodes.map(({ carte, debut, fin }) =>
    creerEvenement({
      titre: 'Supplément',
      debut,
      fin,
      fuseau,
      carte,
      texte: `Période non renseignée : ${(fin - debut) / MINUTE} min`,
    }),
  )
}

/**
 * Both rest analyses run ahead of the list because their results are used more than once: for
 * their events, for the quality warning and, for daily rests, for the weekly tracking. Only the
 * compensations depend on `maintenant`.
 */
function appliquerReglesEuropeennes(historique: HistoriqueAnalyse, transport: Transport, maintenant: number) {
  const journaliers = analyserReposJournaliers(historique, estOccasionnel(transport))
  const hebdomadaires = analyserReposHebdomadaires(historique, transport)
  const compensations = analyserCompensationsRepos(historique, transport, maintenant)
  return {
    evenements: [
      ...detecterConduiteContinue(historique, estOccasionnel(transport)),
      ...detecterConduiteJournaliere(historique),
      ...detecterConduiteHebdomadaire(historique),
      ...journaliers.evenements,
      ...hebdomadaires.evenements,
      ...hebdomadaires.evenementsCombinaisons,
      ...compensations.evenements,
      ...avertissementQualiteRepos(journaliers, hebdomadaires.ferries, historique),
    ],
    suivi: construireSuiviReglementaire(journaliers.suivis, historique.fuseau),
    compensations,
  }
}

/** Breaks, night work and length of the working day; these hold for drivers exempt from the European rules too. */
function controlerTravail(
  historique: HistoriqueAnalyse,
  profil: ProfilAnalyse,
  transport: Exclude<Transport, { type: 'hors_perimetre' }>,
  reglesFrancaises: boolean,
): EvenementReglementaire[] {
  const { fuseau } = historique
  const periodes = identifierPeriodesTravail(historique)
  // The profile's reading of the six-hour break counts only under the French rules; without them,
  // or when the profile gives none, `amplitude9h` applies.
  const interpretation = (reglesFrancaises && profil.interpretationPause6h) || 'amplitude9h'
  const disponibilites = periodes.flatMap((periode) => avertirDisponibiliteEquipage(periode, fuseau))
  if (transport.type === 'marchandises') {
    return [
      ...disponibilites,
      ...periodes.flatMap((periode) => analyserTempsTravailEtPauses(periode, interpretation, fuseau)),
      ...(reglesFrancaises ? periodes.flatMap((periode) => detecterInfractionsTravailNuit(periode, fuseau)) : []),
    ]
  }
  const { service } = transport
  // A single crew block takes the whole period out of the break, night and passenger work checks.
  // The availability warnings and the amplitude check below still go over all periods, crewed or
  // not.
  const sansEquipage = periodes.filter(({ blocs }) => !blocs.some(({ equipage }) => equipage))
  return [
    ...disponibilites,
    ...sansEquipage.flatMap((periode) => [
      ...analyserTempsTravailEtPauses(periode, interpretation, fuseau),
      ...(reglesFrancaises
        ? [...detecterInfractionsTravailNuit(periode, fuseau), ...detecterTravailVoyageurs(periode, fuseau)]
        : []),
    ]),
    ...(reglesFrancaises ? periodes.flatMap((periode) => detecterInfractionsAmplitude(periode, service, fuseau)) : []),
  ]
}

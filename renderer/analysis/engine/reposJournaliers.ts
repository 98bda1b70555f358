import { HEURE, locale, MINUTE } from '../../../shared/fuseaux'
import { type BlocActivite, type Composant, type Diagnostic, estRepos } from './blocs'
import { dureeDe, texteDuree } from './durees'
import {
  creerEvenement,
  type EvenementReglementaire,
  type MesureReposJournalier,
  texteUtc,
  trierEvenements,
} from './evenement'
import { type ConclusionRepos, type ExamenRepos, examinerReposJournaliers } from './examenRepos'
import type { Fenetre } from './fenetreRepos'
import type { HistoriqueAnalyse } from './historique'
import { estReposJournalier, REPOS_JOURNALIER_NORMAL, REPOS_JOURNALIER_REDUIT } from './repos'
import { type SuiviCarte, suivreCarte } from './suiviCarte'

export interface BilanReposJournaliers {
  evenements: EvenementReglementaire[]
  /** Windows that allowed a conclusion. */
  periodesExaminees: number
  /** What kept others from one, with the faults of the records. */
  diagnostics: Diagnostic[]
  /** Of every card with usable records. */
  suivis: SuiviCarte[]
}

export function analyserReposJournaliers(
  { cartes, fuseau }: HistoriqueAnalyse,
  occasionnel: boolean,
): BilanReposJournaliers {
  const examines = cartes.flatMap((historique) =>
    historique.composants.map((composant) => ({
      historique,
      composant,
      examens: examinerReposJournaliers(composant, occasionnel),
    })),
  )
  return {
    evenements: trierEvenements(
      examines.flatMap(({ historique, composant, examens }) =>
        signalerInsuffisances(composant, examens, fuseau, historique.carte),
      ),
    ),
    periodesExaminees: examines.flatMap(({ examens }) => examens).filter(({ issue }) => issue === 'conclue').length,
    diagnostics: [
      ...cartes.flatMap(({ diagnostics }) => diagnostics),
      ...examines.flatMap(({ historique: { carte }, examens }) =>
        examens
          .filter((examen) => examen.issue === 'non_conclue')
          .map(({ motif, depart, fin }) => ({ motif, debut: depart, fin, carte })),
      ),
    ],
    suivis: examines
      .filter(({ historique, composant }) => composant === historique.composants.at(-1))
      .map(({ historique, examens }) => suivreCarte(historique, examens)),
  }
}

function signalerInsuffisances(
  composant: Composant,
  examens: readonly ExamenRepos[],
  fuseau: string,
  carte: string,
): EvenementReglementaire[] {
  const reposSignales = new Set<BlocActivite>()
  return examens.flatMap((examen) => {
    if (examen.issue !== 'conclue') return []
    const { nature, reductionDeTrop, fin, fenetre, reposTermines, obtenu } = examen
    if (nature !== 'insuffisant' && nature !== 'derogation_a_verifier') return []
    const etabli = nature === 'insuffisant' && !reductionDeTrop
    const reposEcourte = etabli && reposTermines.find((repos) => dureeDe(repos) === obtenu)
    const tardif = etabli && !reposEcourte && trouverReposTardif(composant, fenetre)
    // A rest that starts days late is told once, not for every day without rest.
    if (tardif && !reposSignales.has(tardif)) {
      reposSignales.add(tardif)
      return signalerRetard(examen, tardif, fuseau, carte)
    }
    const instant = reductionDeTrop ? fin : reposEcourte ? reposEcourte.fin : fenetre.echeance
    return signalerManque(examen, instant, fuseau, carte)
  })
}

/** The rest during or after which the deadline passed, when the driver began it too late. */
function trouverReposTardif(composant: Composant, { depart, premier, echeance }: Fenetre): BlocActivite | null {
  let i = premier
  const estCherche = (bloc: BlocActivite) => estRepos(bloc) && bloc.debut >= depart && bloc.fin > echeance
  while (i < composant.length && !estCherche(composant[i] as BlocActivite)) i++
  const repos = composant[i]
  if (!repos || repos === composant.at(-1) || repos.ferry || repos.debut <= dernierDebutPossible(echeance)) return null
  return dureeDe(repos) <= 5 * HEURE || estReposJournalier(repos) ? repos : null
}

const dernierDebutPossible = (echeance: number) => echeance - REPOS_JOURNALIER_REDUIT

function signalerRetard(examen: ConclusionRepos, repos: BlocActivite, fuseau: string, carte: string) {
  const dernierDebut = dernierDebutPossible(examen.fenetre.echeance)
  const retard = repos.debut - dernierDebut
  return creerEvenement({
    titre: 'Repos journalier insuffisant',
    debut: dernierDebut,
    fuseau,
    carte,
    texte: `Dernier début de repos possible : ${locale(dernierDebut, fuseau)} (${fuseau}). Bloc de repos commencé à ${locale(repos.debut, fuseau)}. Retard : ${texteDuree(retard)}.`,
    mesure: {
      ReposJournalier: {
        ...mesurer(examen),
        debutTardif: {
          debutReposUtc: texteUtc(repos.debut),
          finReposUtc: texteUtc(repos.fin),
          retardMinutes: retard / MINUTE,
        },
      },
    },
  })
}

function signalerManque(examen: ConclusionRepos, instant: number, fuseau: string, carte: string) {
  const { nature, rang, reductionDeTrop, depart, secondePartie } = examen
  const mesure = mesurer(examen)
  const derogation = nature === 'derogation_a_verifier'
  const delai = `${mesure.delaiHeures}h depuis le ${locale(depart, fuseau).replace('T', ' ')} (${fuseau})`
  return creerEvenement({
    titre: derogation ? 'Repos journalier — dérogation voyageurs à vérifier' : 'Repos journalier insuffisant',
    debut: instant,
    fuseau,
    carte,
    texte: [
      `Repos accompli: ${texteDuree(examen.obtenu)}`,
      `minimum: ${texteDuree(mesure.minimumMinutes * MINUTE)} dans les ${delai}`,
      ...(reductionDeTrop ? [`réduction n°${rang} observée sans repos hebdomadaire intermédiaire (3 autorisées)`] : []),
      ...(secondePartie ? ['seconde partie du fractionnement 3h + 9h'] : []),
      derogation
        ? 'article 8.2a : voyage occasionnel, éventuelle échéance à 25h et quota des réductions à justifier avant toute conclusion'
        : 'éventuelles dérogations article 9 (ferry/train) ou 12 à vérifier séparément',
    ].join(' ; '),
    mesure: { ReposJournalier: mesure },
  })
}

function mesurer(examen: ConclusionRepos): MesureReposJournalier {
  const { obtenu, requis, secondePartie, rang, reductionDeTrop, fenetre } = examen
  return {
    reposMinutes: obtenu / MINUTE,
    minimumMinutes: (reductionDeTrop ? REPOS_JOURNALIER_NORMAL : requis) / MINUTE,
    delaiHeures: fenetre.conduite === 'equipage' ? 30 : 24,
    fractionne: secondePartie,
    equipage: fenetre.conduite === 'equipage',
    rangReduction: rang,
  }
}

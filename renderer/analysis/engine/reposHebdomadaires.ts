import { locale, MINUTE } from '../../../shared/fuseaux'
import { type BlocActivite, type Composant, type Diagnostic, estRepos } from './blocs'
import { analyserCombinaisonsRepos, DELAI, type ManqueRepos } from './combinaisonsRepos'
import { texteDuree } from './durees'
import { creerEvenement, type EvenementReglementaire, texteUtc, trierEvenements } from './evenement'
import type { HistoriqueAnalyse } from './historique'
import { estOccasionnel, type Transport } from './profil'
import { estReposHebdomadaire } from './repos'

export interface BilanReposHebdomadaires {
  /** Weekly rests that began too late. */
  evenements: EvenementReglementaire[]
  /** Pairs of weeks without their rests. */
  evenementsCombinaisons: EvenementReglementaire[]
  /** Ferry and train blocks: no weekly rest is followed across them. */
  ferries: Diagnostic[]
}

export function analyserReposHebdomadaires(
  { cartes, fuseau }: HistoriqueAnalyse,
  transport: Transport,
): BilanReposHebdomadaires {
  const suites = cartes.flatMap(({ carte, composants }) =>
    composants.flatMap(separerFerries).map((suite) => ({ carte, suite })),
  )
  return {
    evenements: trierEvenements(
      suites.flatMap(({ carte, suite }) => controlerDelais(suite, estOccasionnel(transport), fuseau, carte)),
    ),
    evenementsCombinaisons: suites.flatMap(({ carte, suite }) =>
      analyserCombinaisonsRepos(suite, fuseau)
        .flatMap(({ manques }) => manques)
        .map((manque) => signalerManque(manque, transport, fuseau, carte)),
    ),
    ferries: cartes.flatMap(({ carte, composants }) =>
      composants
        .flatMap((composant) => composant.filter(({ ferry }) => ferry))
        .map(({ debut, fin }) => ({ motif: 'ferryTrain', debut, fin, carte })),
    ),
  }
}

/** The parts of a component between ferry and train blocks. */
export function separerFerries(composant: Composant): Composant[] {
  const suites: BlocActivite[][] = [[]]
  for (const bloc of composant) {
    if (bloc.ferry) suites.push([])
    else suites.at(-1)?.push(bloc)
  }
  return suites.filter(({ length }) => length > 0)
}

function controlerDelais(
  suite: Composant,
  occasionnel: boolean,
  fuseau: string,
  carte: string,
): EvenementReglementaire[] {
  const dernier = suite.at(-1) as BlocActivite
  const finObservation = estRepos(dernier) ? dernier.debut : dernier.fin
  const repos = suite.filter(estReposHebdomadaire)
  return repos.flatMap((precedent, i) => {
    const echeance = precedent.fin + DELAI
    const prochain = repos[i + 1]
    const fin = prochain?.debut ?? finObservation
    const retard = fin - echeance
    if (precedent === dernier || retard <= 0) return []
    const heure = (ms: number) => locale(ms, fuseau).replace('T', ' ')
    return creerEvenement({
      titre: occasionnel
        ? 'Repos hebdomadaire — dérogation voyageurs à vérifier'
        : 'Dépassement du délai de repos hebdomadaire',
      debut: echeance,
      fin,
      fuseau,
      carte,
      texte: [
        `Repos précédent terminé le ${heure(precedent.fin)} ; `,
        `prochain repos d’au moins 24 h à commencer au plus tard le ${heure(echeance)} (${fuseau}). `,
        `Retard ${prochain ? 'observé' : 'minimal observé'} : ${texteDuree(retard)}. `,
        occasionnel
          ? 'Service occasionnel : report jusqu’à 12 périodes de 24 h sous conditions (art. 8.6a). Voyage et justificatifs à vérifier ; aucune dérogation validée automatiquement.'
          : 'Article 8.6 : six périodes de 24 h réelles. Les éventuelles dérogations de l’article 12 restent à justifier.',
      ].join(''),
      mesure: {
        ReposHebdomadaire: {
          finReposPrecedentUtc: texteUtc(precedent.fin),
          echeanceUtc: texteUtc(echeance),
          prochainReposUtc: prochain ? texteUtc(prochain.debut) : null,
          retardMinutes: retard / MINUTE,
          retardMinimum: !prochain,
        },
      },
    })
  })
}

const EXPLICATIONS_MANQUE = {
  affectation_incompatible: () =>
    'Chaque paire peut être satisfaite isolément, mais aucune affectation commune des repos ne satisfait toutes les paires sans double comptage. ',
  repos_normal_manquant: (reposMax: number) =>
    `Absence de repos normal de 45 h dans les paires concernées ; repos réduit le plus long : ${texteDuree(reposMax)}. `,
  nombre_de_repos: () =>
    'La combinaison de deux repos hebdomadaires dont au moins un normal ne peut pas être établie. Le repos insuffisant à retenir doit être vérifié. ',
} satisfies Record<ManqueRepos['motif'], (reposMax: number) => string>

const EXPLICATIONS_DEROGATION = {
  international:
    'Marchandises : vérifier le transport international, les pays de prise des repos et la règle des quatre semaines avant de conclure (art. 8.6). ',
  occasionnel: 'Voyageurs occasionnels : vérifier la dérogation et les justificatifs du voyage (art. 8.6a). ',
}

function signalerManque(
  { semaines, motif, reposMax }: ManqueRepos,
  transport: Transport,
  fuseau: string,
  carte: string,
): EvenementReglementaire {
  const derogation =
    transport.type === 'marchandises' ? 'international' : estOccasionnel(transport) ? 'occasionnel' : null
  const certain = motif === 'repos_normal_manquant' && derogation === null
  const premiere = semaines[0]
  const derniere = semaines.at(-1)
  return creerEvenement({
    titre: certain ? 'Repos normal hebdomadaire manquant' : 'Repos sur deux semaines — vérification nécessaire',
    debut: premiere?.debut ?? NaN,
    fin: derniere?.fin,
    fuseau,
    carte,
    texte: [
      `Semaines du ${premiere?.lundi} au ${derniere?.lundi} (${fuseau}). `,
      EXPLICATIONS_MANQUE[motif](reposMax),
      derogation ? EXPLICATIONS_DEROGATION[derogation] : '',
      'Articles 8.6 et 8.9. Ce contrôle ne valide ni les compensations ni les autres conditions des dérogations.',
    ].join(''),
    mesure: {
      ReposDeuxSemaines: {
        semaines: semaines.map(({ lundi }) => lundi),
        motif,
        reposMaxMinutes: motif === 'repos_normal_manquant' ? reposMax / MINUTE : null,
        derogation,
      },
    },
  })
}

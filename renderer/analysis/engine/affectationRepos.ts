/**
 * Weekly rests and the weeks that they count for.
 *
 * A rest over a week boundary may count for either week, a long one for both. Two consecutive weeks need two rests, one
 * of them normal.
 */
export interface ContributionRepos {
  /** Index of the week. */
  semaine: number
  normal: boolean
}

export interface ChoixRepos {
  /** Start of the rest. */
  debut: number
  /** Every way to count it: the weeks, one or two, that it then stands for. */
  variantes: readonly (readonly ContributionRepos[])[]
}

export interface ResultatAffectation {
  /** Pairs of weeks that the best assignment leaves without their rests. */
  echecs: number
  /** By the second week of the pair: whether some assignment satisfies it. */
  pairesPossibles: boolean[]
}

/** More rests than these make no difference to any pair. */
interface Compteur {
  total: 0 | 1 | 2
  normaux: 0 | 1
}

const VIDE: Compteur = { total: 0, normaux: 0 }

const ajouter = (a: Compteur, b: Compteur): Compteur => ({
  total: Math.min(2, a.total + b.total) as Compteur['total'],
  normaux: Math.min(1, a.normaux + b.normaux) as Compteur['normaux'],
})

/** What a week's rests give to it and to the next one. */
interface Option {
  semaine: Compteur
  suivante: Compteur
}

interface Etat extends Option {
  echecs: number
}

/** The best assignment of the rests; `pairesAControler` names pairs by their second week, without it all count. */
export function resoudreAffectationRepos(
  nombreSemaines: number,
  repos: readonly ChoixRepos[],
  pairesAControler?: ReadonlySet<number>,
): ResultatAffectation {
  const reposParSemaine = classerParSemaine(nombreSemaines, repos)
  const pairesPossibles = reposParSemaine.map(() => false)
  let etats: Etat[] = [{ semaine: VIDE, suivante: VIDE, echecs: 0 }]
  for (const [semaine, reposDeLaSemaine] of reposParSemaine.entries()) {
    const options = combiner(reposDeLaSemaine, semaine)
    const suivants = new Map<string, Etat>()
    for (const etat of etats) {
      for (const option of options) {
        const compte = ajouter(etat.suivante, option.semaine)
        const paire = ajouter(etat.semaine, compte)
        const valide = paire.total === 2 && paire.normaux === 1
        if (semaine > 0 && valide) pairesPossibles[semaine] = true
        const echec = semaine > 0 && !valide && (pairesAControler?.has(semaine) ?? true)
        const suivant = { semaine: compte, suivante: option.suivante, echecs: etat.echecs + (echec ? 1 : 0) }
        const connu = suivants.get(cle(suivant))
        if (!connu || suivant.echecs < connu.echecs) suivants.set(cle(suivant), suivant)
      }
    }
    etats = [...suivants.values()]
  }
  return { echecs: etats.reduce((moins, { echecs }) => Math.min(moins, echecs), Infinity), pairesPossibles }
}

/**
 * The rests of the weeks from `premiere` to `derniere`, which get new indices.
 *
 * A variant without contribution stays: it counts the rest for weeks outside.
 */
export function restreindreChoix(choix: readonly ChoixRepos[], premiere: number, derniere: number): ChoixRepos[] {
  const estDedans = ({ semaine }: ContributionRepos) => semaine >= premiere && semaine <= derniere
  return choix
    .filter(({ variantes }) => variantes.some((variante) => variante.some(estDedans)))
    .map(({ debut, variantes }) => ({
      debut,
      variantes: variantes.map((variante) =>
        variante.filter(estDedans).map(({ semaine, normal }) => ({ semaine: semaine - premiere, normal })),
      ),
    }))
}

/** The rests by the first week that any of their variants counts for. */
function classerParSemaine(nombreSemaines: number, repos: readonly ChoixRepos[]): ChoixRepos[][] {
  const parSemaine: ChoixRepos[][] = Array.from({ length: nombreSemaines }, () => [])
  for (const choix of repos) {
    const semaines = choix.variantes.flat().map(({ semaine }) => semaine)
    if (semaines.length === 0) continue
    const premiere = Math.min(...semaines)
    const derniere = Math.max(...semaines)
    if (derniere >= nombreSemaines || derniere > premiere + 1 || !parSemaine[premiere]) {
      throw new Error('Affectation de repos hors périmètre')
    }
    parSemaine[premiere].push(choix)
  }
  return parSemaine
}

/** Every outcome of counting the rests one way or another. */
function combiner(repos: readonly ChoixRepos[], semaine: number): Option[] {
  let options: Option[] = [{ semaine: VIDE, suivante: VIDE }]
  for (const { variantes } of repos) {
    const combinees = new Map<string, Option>()
    for (const option of options) {
      for (const variante of variantes) {
        const combinee = variante.reduce((cumul, contribution) => compter(cumul, contribution, semaine), option)
        combinees.set(cle(combinee), combinee)
      }
    }
    options = [...combinees.values()]
  }
  return options
}

function compter(option: Option, { semaine: comptee, normal }: ContributionRepos, semaine: number): Option {
  const apport: Compteur = { total: 1, normaux: normal ? 1 : 0 }
  return comptee === semaine
    ? { ...option, semaine: ajouter(option.semaine, apport) }
    : { ...option, suivante: ajouter(option.suivante, apport) }
}

const cle = ({ semaine, suivante }: Option) => `${semaine.total}${semaine.normaux}${suivante.total}${suivante.normaux}`

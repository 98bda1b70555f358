import { locale, semaine } from '../../../shared/fuseaux'
import { type Composant, estRepos } from './blocs'
import { franchissementNeufHeures, REPOS_SEPARANT_CONDUITES } from './conduiteJournaliere'
import { dureeDe, type Segment } from './durees'
import { texteUtc } from './evenement'
import type { SuiviCarte } from './suiviCarte'

/** What the driver has used up of his two long days a week and his three reduced daily rests. */
export interface SuiviHebdomadaire {
  observationUtc: string
  fuseauHoraire: string
  conduite: {
    semaineDu: string
    /** Days of the current week with more than 9 hours of driving. */
    nombre: number
    partiel: boolean
  }
  repos: {
    /** End of the last weekly rest. */
    depuisUtc: string | null
    nombre: number
    partiel: boolean
    hebdomadaireEnCours?: true
  }
}

export function construireSuiviReglementaire(suivis: readonly SuiviCarte[], fuseau: string): SuiviHebdomadaire | null {
  const [suivi] = suivis
  if (!suivi || suivis.length > 1) return null
  const semaineDu = semaine(suivi.finObservation, fuseau)
  const { finInconnue, reposHebdomadaireTermine: depuis } = suivi
  const conduite = compterConduitesLongues(suivi.composants, semaineDu, fuseau)
  return {
    observationUtc: texteUtc(suivi.finObservation),
    fuseauHoraire: fuseau,
    conduite: { semaineDu, nombre: conduite.nombre, partiel: finInconnue || conduite.partiel },
    repos: {
      depuisUtc: depuis === null || finInconnue ? null : texteUtc(depuis),
      nombre: finInconnue ? 0 : suivi.reductions,
      partiel: suivi.partiel,
      ...(suivi.reposHebdomadaireEnCours && { hebdomadaireEnCours: true }),
    },
  }
}

function compterConduitesLongues(composants: readonly Composant[], semaineDu: string, fuseau: string) {
  const lundi = `${semaineDu}T00:00:00`
  let nombre = 0
  let lundiCouvert = false
  let ferry = false
  for (const composant of composants) {
    const fin = composant.at(-1)?.fin ?? NaN
    if (semaine(fin, fuseau) < semaineDu) continue
    let debutAtteste = false
    let conduites: Segment[] = []
    const compter = () => {
      const neuviemeHeure = franchissementNeufHeures(conduites)
      if (neuviemeHeure !== null && semaine(neuviemeHeure, fuseau) === semaineDu) nombre++
      conduites = []
    }
    lundiCouvert = false
    for (const bloc of composant) {
      if (bloc.ferry || (estRepos(bloc) && dureeDe(bloc) >= REPOS_SEPARANT_CONDUITES)) {
        compter()
        debutAtteste = !bloc.ferry
        if (locale(bloc.debut, fuseau) <= lundi) lundiCouvert = debutAtteste
        if (bloc.ferry && locale(bloc.fin, fuseau) > lundi) ferry = true
      } else if (bloc.type === 3 && debutAtteste) {
        conduites.push(bloc)
      }
    }
    compter()
  }
  return { nombre, partiel: !lundiCouvert || ferry }
}

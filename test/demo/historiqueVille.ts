import type { ActiviteCarte, ActivitesParJour, TypeActivite, UsageVehicule } from '../../shared/activiteCarte'
import { decalageMinutes, instantLocal, JOUR, locale, MINUTE } from '../../shared/fuseaux'
import { verifierNumeroCarte } from '../../shared/numeroCarte'
import { creerHasard } from '../hasard'

export const FUSEAU_VILLE = 'Europe/Paris'
export const CARTE_VILLE = verifierNumeroCarte('TEST0000000067')
const DERNIER_JOUR = Date.UTC(2026, 5, 28)
const LIBELLES = ['Pause', 'Disponibilité', 'Travail', 'Conduite'] as const

/**
 * The processed history of a driver who delivers in town, 60 to 80 records each working day: four years are some 67,000
 * records, the size to build for. Always the same one, for benchmarks.
 */
export function historiqueVille(annees: number): ActivitesParJour {
  const hasard = creerHasard(67)
  const historique: ActivitesParJour = {}
  for (let jour = DERNIER_JOUR - (Math.round(annees * 365.25) - 1) * JOUR; jour <= DERNIER_JOUR; jour += JOUR) {
    const minuit = instantLocal(jour, FUSEAU_VILLE)
    const fin = instantLocal(jour + JOUR, FUSEAU_VILLE)
    const changements = estTravaille(jour) ? tournee(minuit, hasard) : []
    historique[new Date(jour).toISOString().slice(0, 10)] = enregistrer(
      [{ debut: minuit, type: 0 }, ...changements],
      fin,
    )
  }
  return historique
}

interface Changement {
  debut: number
  type: TypeActivite
}

/** Monday to Friday, but for the first three weeks of August and the last two of December. */
function estTravaille(jour: number): boolean {
  const date = new Date(jour)
  const [mois, quantieme] = [date.getUTCMonth(), date.getUTCDate()]
  const conges = (mois === 7 && quantieme <= 21) || (mois === 11 && quantieme > 17)
  return date.getUTCDay() % 6 !== 0 && !conges
}

/** Deliveries with 45 minutes of lunch between them. */
function tournee(minuit: number, hasard: (min: number, max: number) => number): Changement[] {
  const changements: Changement[] = []
  let heure = minuit + hasard(300, 420) * MINUTE
  const ajouter = (type: TypeActivite, minutes: number) => {
    changements.push({ debut: heure, type })
    heure += minutes * MINUTE
  }
  const livraisons = hasard(30, 38)
  ajouter(2, hasard(10, 20))
  for (let livraison = 1; livraison <= livraisons; livraison++) {
    ajouter(3, hasard(4, 11))
    if (livraison === Math.round(livraisons / 2)) ajouter(0, 45)
    else ajouter(hasard(1, 9) === 1 ? 1 : 2, hasard(3, 11))
  }
  ajouter(0, 0)
  return changements
}

function enregistrer(changements: readonly Changement[], fin: number): ActiviteCarte[] {
  const [, premier] = changements
  const vehicule: UsageVehicule | null = premier
    ? {
        Immatriculation: 'GH-789-JK',
        PremierUsage: new Date(premier.debut).toISOString(),
        DernierUsage: new Date(changements.at(-1)!.debut).toISOString(),
      }
    : null
  return changements.map(({ debut, type }, i) => {
    const suivant = changements[i + 1]?.debut ?? fin
    const auVolant = i > 0 && i < changements.length - 1
    const local = locale(debut, FUSEAU_VILLE)
    const utc = new Date(debut).toISOString()
    const decalage = `+0${decalageMinutes(debut, FUSEAU_VILLE) / 60}:00`
    return {
      Date: local.slice(0, 10),
      DateUTC: utc.slice(0, 10),
      DateTimeUTC: `${utc.slice(0, 19).replace('T', ' ')} UTC ${decalage}`,
      Activite: LIBELLES[type as 0 | 1 | 2 | 3],
      Type: type,
      Conducteur: 'Conducteur principal',
      StatutCarte: auVolant ? 'Carte insérée (Conducteur seul)' : 'Carte retirée (Saisie manuelle)',
      Heure: local.slice(11, 16),
      MinutesDepuisMinuit: Number(local.slice(11, 13)) * 60 + Number(local.slice(14, 16)),
      DistanceJournee: auVolant ? 2 * changements.length : 0,
      NumeroCarteConduite: CARTE_VILLE,
      DureeMinutes: (suivant - debut) / MINUTE,
      HeureFin: locale(suivant, FUSEAU_VILLE).slice(11, 16),
      Vehicule: auVolant ? vehicule : null,
      DateTimeLocal: local.replace('T', ' '),
    }
  })
}

import { sommer } from '../duties/mesures'
import type { RegistreFrais } from '../store/expenses/modele'
import { totalRegistreFrais } from '../store/expenses/registre'
import type { GrilleSalaire } from '../store/salaire'
import type { DonneesPeriode } from './donneesPeriode'

/** From where the net pay has its expenses, in cents. */
export type SourceFrais =
  | { mode: 'registre'; national: number; international: number }
  /** They cannot be told, and the text says why. */
  | { mode: 'bloque'; national: 0; international: 0; erreur: string }

/** Hours, and amounts in euros; nothing is rounded. */
export interface ResultatSalaire {
  sourceFrais: SourceFrais
  totalFraisRegistre: number
  salaireBase: number
  salaireEquivalence: number
  heuresSupp25: number
  salaireHeuresSupp25: number
  heuresSupp50: number
  salaireHeuresSupp50: number
  heuresSupplementaires: number
  totalPrimeNuit: number
  totalPrimeDimanche: number
  totalAutresPrimes: number
  salaireBrut: number
  /** NaN while the expenses cannot be told. */
  salaireNetApproximatif: number
}

/** What is left of the gross pay after the driver's contributions. */
const PART_NETTE = 0.785

/** The expenses of a view from the first to the last day, both included. */
export function sourceFraisSalaire(vue: RegistreFrais, debut: string, fin: string): SourceFrais {
  const { national, international } = totalRegistreFrais(vue, debut, fin)
  return { mode: 'registre', national, international }
}

/** The guaranteed hours are paid whole, however short the period and however little was worked. */
export function calculerSalaire(
  grille: GrilleSalaire,
  donnees: DonneesPeriode,
  sourceFrais: SourceFrais,
): ResultatSalaire {
  // Grids of older versions lack fields.
  const lire = (champ: Exclude<keyof GrilleSalaire, 'heuresSupEnRecup'>) =>
    Number.isFinite(grille[champ]) ? grille[champ] : 0
  const tauxHoraire = lire('tauxHoraire')
  const tauxMajore = tauxHoraire * (1 + lire('majorationEquivalence') / 100)
  const salaireBase = lire('heuresBase') * tauxHoraire
  const salaireEquivalence = lire('heuresEquivalence') * tauxMajore

  const garanties = lire('heuresBase') + lire('heuresEquivalence')
  const seuil = lire('seuilHeuresSupp50')
  const heuresSupplementaires = Math.max(0, donnees.heuresTravaillees - garanties)
  // 43 hours a week are 186.33 a month, and drivers write 186 as the threshold.
  const aSeuil = seuil > 0 && seuil >= Math.floor(garanties)
  const heuresSupp25 = aSeuil ? Math.min(heuresSupplementaires, Math.max(0, seuil - garanties)) : heuresSupplementaires
  const heuresSupp50 = heuresSupplementaires - heuresSupp25
  const payees = grille.heuresSupEnRecup ? 0 : 1
  const salaireHeuresSupp25 = payees * heuresSupp25 * tauxMajore
  const salaireHeuresSupp50 = payees * heuresSupp50 * tauxHoraire * 1.5

  const totalPrimeNuit = donnees.heuresNuit * lire('primeNuitParHeure')
  const totalPrimeDimanche = sommer(
    donnees.heuresParDimanche.map((heures) => lire(heures < 3 ? 'primeDimancheMoins3h' : 'primeDimanchePlus3h')),
  )
  const totalAutresPrimes = lire('autresPrimes')

  const salaireBrut =
    salaireBase + salaireEquivalence + salaireHeuresSupp25 + salaireHeuresSupp50 + totalPrimeNuit + totalPrimeDimanche
  const totalFraisRegistre = (sourceFrais.national + sourceFrais.international) / 100
  return {
    sourceFrais,
    totalFraisRegistre,
    salaireBase,
    salaireEquivalence,
    heuresSupp25,
    salaireHeuresSupp25,
    heuresSupp50,
    salaireHeuresSupp50,
    heuresSupplementaires,
    totalPrimeNuit,
    totalPrimeDimanche,
    totalAutresPrimes,
    salaireBrut,
    salaireNetApproximatif:
      sourceFrais.mode === 'bloque' ? NaN : salaireBrut * PART_NETTE + totalFraisRegistre + totalAutresPrimes,
  }
}

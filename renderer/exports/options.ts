import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerFraisPeriode } from '../pay/expenses/chargerFrais'
import { cleDateCivile } from '../period/periode'
import type { LigneFrais } from '../store/expenses/modele'
import type { ParametresEnregistres } from '../store/parametres'
import { dernierInstant, estMoisCivilComplet } from './formats'
import type { JoursLus } from './joursLus'

/** What every report receives. */
export interface OptionsExport {
  /** Lengths as decimal hours. */
  heuresDecimales: boolean
  /** French when absent. */
  lang?: string
  /** The period's expenses; absent when the driver wants none in his reports. */
  frais?: LigneFrais[]
  /** The period is exactly one calendar month: only workbooks ask. */
  moisComplet?: boolean
  /** The days that the card told of: outside them, a day on which nothing is known shows its date alone. */
  joursLus?: JoursLus
  /** The one vehicle of which the report tells. */
  immatriculation?: string
}

type Reglages = Pick<ParametresEnregistres, 'exportHeuresDecimales' | 'exportInclureFrais'> | null | undefined

/** For printed reports. */
export async function chargerOptionsReleve(
  parametres: Reglages,
  carte: NumeroCarte | null | undefined,
  debut: Date,
  fin: Date,
  lang: string,
): Promise<OptionsExport> {
  const options = lireOptions(parametres, lang)
  if (!parametres?.exportInclureFrais) return options
  if (!carte) throw new Error('Conducteur absent pour l’export des frais')
  const frais = await chargerFraisPeriode(carte, cleDateCivile(debut), cleDateCivile(dernierInstant(fin)))
  return { ...options, frais }
}

/** For workbooks. */
export async function chargerOptionsReleveExcel(
  parametres: Reglages,
  carte: NumeroCarte | null | undefined,
  debut: Date,
  fin: Date,
  lang: string,
): Promise<OptionsExport> {
  const moisComplet = estMoisCivilComplet(debut, fin)
  if (!moisComplet && !parametres?.exportInclureFrais) return lireOptions(parametres, lang)
  return { ...(await chargerOptionsReleve(parametres, carte, debut, fin, lang)), moisComplet }
}

const lireOptions = (parametres: Reglages, lang: string): OptionsExport => ({
  heuresDecimales: parametres?.exportHeuresDecimales ?? false,
  ...(lang && { lang }),
})

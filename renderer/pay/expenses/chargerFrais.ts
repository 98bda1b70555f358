import type { NumeroCarte } from '../../../shared/numeroCarte'
import { chargerDecouches, joursDecouches } from '../../store/decouches'
import type { BaremeFrais, LigneFrais } from '../../store/expenses/modele'
import { chargerRegistreFrais } from '../../store/extras/stockage'
import { chargerHistoriqueCorrige } from '../../store/historiqueCorrige'
import { parHistorique } from '../../store/parHistorique'
import { chargerSalaire } from '../../store/salaire'
import { ajouterDecouchers, detecterRepas, type PropositionFrais } from './detecterCandidatsFrais'
import { lignesFraisPeriode } from './fraisPresentation'
import { fraisSimples, tarifsFraisExistants } from './fraisSimples'
import { intervallesFraisDepuisActivites } from './intervallesFrais'

const detecterDansHistorique = parHistorique((historique) => detecterRepas(intervallesFraisDepuisActivites(historique)))

/** The expenses that the driver's history shows, from its first day to its last where none is given. */
export async function chargerPropositionsFrais(
  carte: NumeroCarte,
  premierJour = '0001-01-01',
  dernierJour = '9999-12-31',
): Promise<PropositionFrais[]> {
  const [historique, marques] = await Promise.all([
    chargerHistoriqueCorrige(carte, { strict: true }),
    chargerDecouches(carte),
  ])
  return ajouterDecouchers(detecterDansHistorique(historique), joursDecouches(marques), premierJour, dernierJour)
}

/** The rates that hold until the driver sets his own. */
export const chargerTarifs = async (carte: NumeroCarte): Promise<BaremeFrais> =>
  tarifsFraisExistants(await chargerSalaire(carte))

/** The expenses of a period as the expenses page lists them, both days included. */
export async function chargerFraisPeriode(
  carte: NumeroCarte,
  premierJour: string,
  dernierJour: string,
): Promise<LigneFrais[]> {
  const [registre, propositions, tarifs] = await Promise.all([
    chargerRegistreFrais(carte),
    chargerPropositionsFrais(carte, premierJour, dernierJour),
    chargerTarifs(carte),
  ])
  return lignesFraisPeriode(fraisSimples(registre, propositions, tarifs), premierJour, dernierJour).map(
    ({ valeur }) => valeur,
  )
}

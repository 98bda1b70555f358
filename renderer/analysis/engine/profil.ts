import { fuseauParDefaut, fuseauValide } from '../../../shared/fuseaux'
import type { ParametresEnregistres } from '../../store/parametres'

/** The driver's settings that decide which rules apply to him. */
export type ProfilAnalyse = Pick<
  ParametresEnregistres,
  | 'fuseauHoraire'
  | 'regimeTransport'
  | 'serviceVoyageurs'
  | 'exemptRSE'
  | 'interpretationPause6h'
  | 'categorieMarchandises'
>

/** The driver's zone, or the computer's when he has none that exists. */
export function choisirFuseau(fuseauHoraire: string | undefined): string {
  return fuseauHoraire && fuseauValide(fuseauHoraire) ? fuseauHoraire : fuseauParDefaut()
}

export type ServiceControle = 'regulier' | 'occasionnel' | 'demande'

export type Transport =
  | { type: 'marchandises' }
  | { type: 'voyageurs'; service: ServiceControle }
  /** Passenger transport that is exempt from the European rules, or whose kind of service is not told. */
  | { type: 'hors_perimetre' }

export function determinerTransport({ regimeTransport, serviceVoyageurs, exemptRSE }: ProfilAnalyse): Transport {
  if (regimeTransport !== 'voyageurs') return { type: 'marchandises' }
  if (exemptRSE) return { type: 'hors_perimetre' }
  switch (serviceVoyageurs) {
    case 'regulier':
    case 'occasionnel':
    case 'demande':
      return { type: 'voyageurs', service: serviceVoyageurs }
    default:
      return { type: 'hors_perimetre' }
  }
}

export const estOccasionnel = (transport: Transport) =>
  transport.type === 'voyageurs' && transport.service === 'occasionnel'

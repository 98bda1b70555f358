import { fuseauParDefaut, fuseauValide } from '../../../shared/fuseaux'
import type { ParametresEnregistres } from '../../store/parametres'

/** The settings that steer the analysis, each with what stands for a missing one in `reglagesAnalyse`. */
const REGLAGES = {
  fuseauHoraire: null,
  regimeTransport: 'marchandises',
  serviceVoyageurs: null,
  categorieMarchandises: null,
  exemptRSE: false,
  interpretationPause6h: 'amplitude9h',
} as const satisfies Partial<Record<keyof ParametresEnregistres, unknown>>

/** All that the analysis may know of a driver's settings. */
export type ProfilAnalyse = Pick<ParametresEnregistres, keyof typeof REGLAGES>

/** Of all settings those that steer the analysis: while they are equal, its result stays true. */
export const reglagesAnalyse = (profil: ProfilAnalyse): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(REGLAGES).map(([nom, absent]) => [nom, profil[nom as keyof ProfilAnalyse] ?? absent]),
  )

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

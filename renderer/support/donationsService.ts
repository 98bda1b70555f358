import { fetchService } from '../server/fetchService'
import { estObjet } from '../store/fichiers'
import { abregerRecu } from '../texts/texteRecu'

export interface Donation {
  id: string | number
  donatorName?: string | null
  platform: string
  message?: string | null
  donationDate: string
}

/** The latest donations; none when they cannot be had. */
export async function getDonations(): Promise<Donation[]> {
  try {
    const headers = { 'Content-Type': 'application/json' }
    const reponse = await fetchService('api', '/api/donations', { headers })
    if (!reponse.ok) throw new Error(`Erreur HTTP: ${reponse.status}`)
    const dons: unknown = await reponse.json()
    if (!Array.isArray(dons)) throw new Error('Liste illisible')
    return dons.filter(estObjet).map(lireDon)
  } catch (erreur) {
    console.error('[DonationsService] Erreur lors de la récupération des dons:', erreur)
    return []
  }
}

const texte = (valeur: unknown) => (typeof valeur === 'string' ? abregerRecu(valeur) : '')

const lireDon = ({ id, donatorName, platform, message, donationDate }: Record<string, unknown>, rang: number) => ({
  id: typeof id === 'string' || typeof id === 'number' ? id : `sans-numero-${rang}`,
  donatorName: texte(donatorName),
  platform: texte(platform),
  message: texte(message),
  donationDate: texte(donationDate),
})

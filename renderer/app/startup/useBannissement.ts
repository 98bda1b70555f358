import { useEffect, useState } from 'react'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { type BanEntry, SecurityService } from '../../server/bans/SecurityService'
import { getOrCreateInstallationId } from '../../server/usage/installation'

const CONTROLE_MS = 10 * 60_000

/** The ban of the current card or of this installation, looked up whenever the driver changes and every ten minutes. */
export function useBannissement(conducteur: FicheConducteur | null, enChargement: boolean): BanEntry | null {
  const [bannedInfo, setBannedInfo] = useState<BanEntry | null>(null)

  useEffect(() => {
    if (enChargement) return
    let perime = false
    async function verifier() {
      try {
        const installation = await getOrCreateInstallationId()
        const trouve = await SecurityService.isBanned(conducteur?.NumeroCarteConduite ?? null, installation)
        if (!perime) setBannedInfo(trouve)
      } catch (erreur) {
        console.warn('[App] check ban erreur:', erreur)
      }
    }
    void verifier()
    const controle = setInterval(() => void SecurityService.syncWithRemote().then(verifier), CONTROLE_MS)
    return () => {
      perime = true
      clearInterval(controle)
    }
  }, [conducteur, enChargement])

  return bannedInfo
}

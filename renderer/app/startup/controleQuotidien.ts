import { useEffect } from 'react'
import { derniereLecture, type FicheConducteur } from '../../../shared/conducteurs'
import { JOUR } from '../../../shared/fuseaux'
import { chargerConducteurs } from '../../store/conducteurs'
import i18n from '../../texts'

const EXPIRATION_PROCHE_JOURS = 60
/** The law wants a download at least every 28 days. */
const LECTURE_MAX_JOURS = 28

const CLE_DERNIER_CONTROLE = 'velmora:lastDailyNotifDate'

/** Once a day the desktop tells of cards that expire or were not read in time. */
export function useControleQuotidien(): void {
  useEffect(() => {
    const premier = setTimeout(runDailyCheck, 10_000)
    const suivants = setInterval(runDailyCheck, 3600_000)
    return () => {
      clearTimeout(premier)
      clearInterval(suivants)
    }
  }, [])
}

async function runDailyCheck(): Promise<void> {
  const maintenant = new Date()
  const jour = maintenant.toISOString().slice(0, 10)
  try {
    if (localStorage.getItem(CLE_DERNIER_CONTROLE) === jour) return
    for (const { titre, conducteurs } of calculerAvis(await chargerConducteurs(), maintenant.getTime())) {
      if (conducteurs.length === 0) continue
      // A notification of the page's own would begin with the name of its origin.
      const estMontre = await hostBridge.showSystemNotification({ title: titre, body: conducteurs.join(', ') })
      if (!estMontre) return // right after the login the desktop may not be ready: the next hour tries again
    }
    localStorage.setItem(CLE_DERNIER_CONTROLE, jour)
  } catch {
    // The next hour tries again.
  }
}

/** Who is concerned by each notice. */
export function calculerAvis(fiches: readonly FicheConducteur[], maintenant: number) {
  const { t } = i18n
  const expirations: string[] = []
  const retards: string[] = []
  for (const fiche of fiches) {
    const { Prenom, Nom, DateExpirationCarte } = fiche
    const nom = `${Prenom} ${Nom}`.trim()
    const reste = Math.floor((Date.parse(DateExpirationCarte) - maintenant) / JOUR)
    if (reste < EXPIRATION_PROCHE_JOURS) {
      const delai = reste < 0 ? t('desktop.cardCheck.expired') : t('desktop.cardCheck.daysLeft', { count: reste })
      expirations.push(`${nom} (${delai})`)
    }
    const depuis = (maintenant - Date.parse(derniereLecture(fiche))) / JOUR
    if (depuis > LECTURE_MAX_JOURS) {
      const count = Math.floor(depuis) - LECTURE_MAX_JOURS
      retards.push(`${nom} (${t('desktop.cardCheck.daysLate', { count })})`)
    }
  }
  return [
    { titre: t('desktop.cardCheck.expiry'), conducteurs: expirations },
    { titre: t('desktop.cardCheck.overdue'), conducteurs: retards },
  ]
}

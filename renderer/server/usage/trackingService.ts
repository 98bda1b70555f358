import { estObjet } from '../../../shared/estObjet'
import { fetchService, postJson } from '../fetchService'
import { APP_VERSION } from '../version'
import { estAutorise, revisionAccord } from './accord'
import { getOrCreateInstallationId, registerInstallation } from './installation'

/** What the maker learns about the use of the program, as long as the driver agrees. */
export const trackingService = {
  getOrCreateInstallationId,
  registerInstallation,
  getGlobalRanking,
  trackUsageStats,
  trackCardRead: (numeroCarte: string, activitiesCount: number, daysCount: number, totalXp?: number) =>
    sendTrackingEvent('card_read', { numeroCarte, activitiesCount, daysCount, totalXp }),
  trackExport: (exportType: 'excel' | 'pdf', exportCategory: 'timeline' | 'activities') =>
    sendTrackingEvent('export', { exportType, exportCategory }),
  trackDriverFoldersCount: (count: number) => sendTrackingEvent('driver_folders_count', { count }),
  trackSession: (durationMinutes: number) => sendTrackingEvent('session', { durationMinutes }),
  trackApiConnection: (action: 'login' | 'register', success: boolean) =>
    sendTrackingEvent('api_connection', { action, success }),
}

const MIN_TIME_BETWEEN_SAME_EVENT = 60_000

/** When each event was last sent, by name and content. */
const envoyes = new Map<string, number>()

/** The installation whose last event was allowed, and under which state of the consent. */
let autorisee: { installationId: string; revision: number | null } | undefined

async function sendTrackingEvent(eventName: string, payload: object): Promise<void> {
  const revision = revisionAccord()
  if (!(await estAutorise()) || !estNouveau(eventName, payload)) return
  try {
    const installationId = await getOrCreateInstallationId()
    autorisee = { installationId, revision }
    await envoyer(installationId, eventName, payload)
  } catch (erreur) {
    console.warn(`[Tracking] Erreur lors de l'envoi de l'événement ${eventName}:`, erreur)
  }
}

/** For a page that closes: no answer would reach it any more, so it sends at once what earlier events have settled. */
export function trackLastSession(durationMinutes: number): void {
  const payload = { durationMinutes }
  if (!autorisee || autorisee.revision !== revisionAccord() || !estNouveau('session', payload)) return
  envoyer(autorisee.installationId, 'session', payload).catch(() => {})
}

function estNouveau(eventName: string, payload: object): boolean {
  const cle = `${eventName}:${JSON.stringify(payload)}`
  const maintenant = Date.now()
  if (maintenant - (envoyes.get(cle) ?? Number.NEGATIVE_INFINITY) < MIN_TIME_BETWEEN_SAME_EVENT) return false
  envoyes.set(cle, maintenant)
  return true
}

async function envoyer(installationId: string, eventName: string, payload: object): Promise<void> {
  const evenement = { installationId, eventName, payload, timestamp: new Date().toISOString() }
  const reponse = await postJson('api', '/api/tracking/events', evenement)
  if (reponse.ok) return
  console.warn(`[Tracking] Échec envoi événement ${eventName}: ${reponse.status} - ${await reponse.text()}`)
}

async function trackUsageStats(
  cardNumber: string,
  cardReadIncrement: number,
  dayIncrement: number,
  totalXp: number,
): Promise<void> {
  if (!(await estAutorise())) return
  const clientId = await getOrCreateInstallationId()
  const report = { clientId, cardNumber, cardReadIncrement, dayIncrement, totalXp, appVersion: APP_VERSION }
  try {
    await postJson('api', '/api/usage-stats', report)
  } catch (erreur) {
    console.warn('[Tracking] Erreur trackUsageStats:', erreur)
  }
}

/** The driver's place among all drivers, as the service tells it. */
export interface Classement {
  percentile: number
  rank?: number | null
}

async function getGlobalRanking(cardNumber: string): Promise<Classement | null> {
  if (!(await estAutorise())) return null
  try {
    const reponse = await fetchService('api', `/api/usage-stats/ranking/${cardNumber}`)
    const classement: unknown = reponse.ok ? await reponse.json() : null
    return estClassement(classement) ? classement : null
  } catch (erreur) {
    console.warn('[Tracking] Erreur getGlobalRanking:', erreur)
    return null
  }
}

const estClassement = (reponse: unknown): reponse is Classement =>
  estObjet(reponse) && Number.isFinite(reponse.percentile) && Number.isFinite(reponse.rank ?? 0)

import type { IdentiteCarte } from '../../../shared/identiteCarte'
import { SecurityService } from '../bans/SecurityService'
import { postJson } from '../fetchService'
import { estAutorise, revisionAccord } from './accord'

/**
 * Counts the cards by issuing country, each once.
 *
 * A report waits in the local storage under the card's digest until the service has confirmed it: the entry holds the
 * country until then, "ok" afterwards.
 */
const PREFIXE = 'velmora:card-country:v1:'
const CONFIRME = 'ok'
const DELAI_MS = 10_000

const envoisEnCours = new Map<string, AbortController>()

export async function reportCardCountry(identite: IdentiteCarte | null): Promise<void> {
  const revision = revisionAccord()
  if (!identite || revision === null) return
  const { paysEmission, numeroCarteComplet } = identite
  try {
    const cle = PREFIXE + (await SecurityService.hashCardNumber(`${PREFIXE}${paysEmission}:${numeroCarteComplet}`))
    if (!(await estAutorise())) return
    if (revisionAccord() !== revision || localStorage.getItem(cle) === CONFIRME) return
    localStorage.setItem(cle, paysEmission)
    await sendPending(cle)
  } catch (erreur) {
    console.warn('[Statistiques] Enregistrement du pays de la carte indisponible.', erreur)
  }
}

/** Sends again what the service has not confirmed yet. */
export async function retryPendingCardCountries(): Promise<void> {
  const revision = revisionAccord()
  if (revision === null) return
  try {
    const enAttente = clesEnAttente()
    if (enAttente.length === 0 || !(await estAutorise()) || revisionAccord() !== revision) return
    await Promise.all(enAttente.map(sendPending))
  } catch (erreur) {
    console.warn('[Statistiques] Reprise des envois de pays indisponible.', erreur)
  }
}

/** Forgets every report that the service has not confirmed. */
export function abandonnerPaysEnAttente(): void {
  for (const envoi of envoisEnCours.values()) envoi.abort()
  try {
    for (const cle of clesEnAttente()) localStorage.removeItem(cle)
  } catch (erreur) {
    console.warn('[Statistiques] File locale des pays inaccessible.', erreur)
  }
}

const clesEnAttente = () =>
  Object.keys(localStorage).filter((cle) => cle.startsWith(PREFIXE) && localStorage.getItem(cle) !== CONFIRME)

/** Whatever goes wrong leaves the entry for the next attempt. */
async function sendPending(cle: string): Promise<void> {
  const countryCode = localStorage.getItem(cle) ?? ''
  const cardHash = cle.slice(PREFIXE.length)
  if (!/^[A-Z]{2}$/.test(countryCode) || !/^[0-9a-f]{64}$/.test(cardHash) || envoisEnCours.has(cle)) return
  const envoi = new AbortController()
  envoisEnCours.set(cle, envoi)
  try {
    const report = { cardHash, countryCode }
    const options = { signal: envoi.signal, timeoutMs: DELAI_MS, redirect: 'error' } as const
    const { status } = await postJson('api', '/api/usage-stats/card-country', report, options)
    if (status === 204 && localStorage.getItem(cle) === countryCode) localStorage.setItem(cle, CONFIRME)
  } catch {
    // Without a connection every start would log the same lines.
  } finally {
    envoisEnCours.delete(cle)
  }
}

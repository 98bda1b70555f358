/*
 * Loads the open campaigns of a language and sends the driver's answer to one of them. Loading
 * reduces the language to a code, joins a request already under way for that code, then filters
 * and sorts what the server returned. An answer is first checked here, then posted with the
 * installation's identifier, and the HTTP status is translated into an outcome the interface can
 * show. Outcomes that end the matter are also recorded through finishCampaign, so that the
 * campaign is not offered again.
 */
import { fetchService, postJson } from '../../server/fetchService'
import { getOrCreateInstallationId } from '../../server/usage/installation'
import { estObjet } from '../../store/fichiers'
import { langueInterface, langueSupportee } from '../../texts'
import { LONGUEUR_RECUE } from '../../texts/texteRecu'
import { validateCampaignActivityContent } from './activitesCampagne'
import { finishCampaign } from './decisions'
import type { Campaign } from './modele'

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i
/**
 * Typed as unknown so that includes() accepts a value that has not been checked yet.
 */
const KINDS: readonly unknown[] = ['poll', 'driver_request', 'tester_request']

const estTexte = (valeur: unknown): valeur is string =>
  typeof valeur === 'string' && valeur.trim() !== '' && valeur.length <= LONGUEUR_RECUE

/** Whether the server's record is a campaign that can be answered. */
export function isActiveCampaign(recu: unknown): recu is Campaign {
  if (!estObjet(recu)) return false
  // The default of 1 serves the check alone: a record without a revision passes but still has none
  // afterwards, while null or 1.5 is refused.
  const { id, revision = 1, kind, title, description, createdAt, closedAt, options } = recu
  return (
    typeof id === 'string' &&
    UUID.test(id) &&
    Number.isSafeInteger(revision) &&
    (revision as number) >= 1 &&
    KINDS.includes(kind) &&
    estTexte(title) &&
    typeof description === 'string' &&
    description.length <= LONGUEUR_RECUE &&
    typeof createdAt === 'string' &&
    !Number.isNaN(Date.parse(createdAt)) &&
    closedAt === null &&
    Array.isArray(options) &&
    options.every(estTexte) &&
    (kind !== 'poll' || (options.length >= 2 && options.length <= 10))
  )
}

/**
 * Requests under way, by language code. An entry lives only as long as its request, so this is no
 * cache of results.
 */
const enCours = new Map<string, Promise<Campaign[]>>()

/** The open campaigns of a language, oldest first. Calls at the same time share one request. */
export function loadActiveCampaigns(langue: string): Promise<Campaign[]> {
  const code = langueInterface(langueSupportee(langue))
  let demande = enCours.get(code)
  if (!demande) {
    // The entry goes on failure as well as on success; otherwise a rejected promise would be
    // handed to every later caller of that language.
    demande = demander(code).finally(() => enCours.delete(code))
    enCours.set(code, demande)
  }
  return demande
}

async function demander(code: string): Promise<Campaign[]> {
  // French is asked for without a parameter; 'de', for example, gives "?language=de".
  const langue = code === 'fr' ? '' : `?language=${code}`
  const reponse = await fetchService('api', `/api/campaigns/active${langue}`, { timeoutMs: 10_000 })
  if (!reponse.ok) throw new Error('Campaign list unavailable')
  const liste: unknown = await reponse.json()
  if (!Array.isArray(liste)) throw new Error('Invalid campaign list')
  // A malformed record is dropped without losing the others. The filter has already proved that
  // each createdAt can be parsed, so the subtraction never gives NaN.
  return liste.filter(isActiveCampaign).sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt))
}

export interface ContactCampagne {
  contactMethod: 'email' | 'phone'
  contact: string
  consent: boolean
  note?: string
  attachment?: { consent: boolean; content: string }
}

export type ReponseCampagne = { optionIndex: number } | ContactCampagne

/** What became of an answer: it ends the campaign, or the driver may mend it. */
export type IssueReponse = IssueFinale | 'invalid' | 'tooLarge' | 'conflict' | 'attachmentUnavailable'
export type IssueFinale = 'sent' | 'closed' | 'changed'

/** Anything but a known answer of the server raises: nobody knows whether the driver's answer has arrived. */
export async function sendCampaignAnswer(
  { id, revision, kind }: Pick<Campaign, 'id' | 'revision' | 'kind'>,
  reponse: ReponseCampagne,
  signal?: AbortSignal,
): Promise<IssueReponse> {
  // A refused answer returns before the identifier is asked for, so nothing reaches the network.
  const refus = verifier(kind, reponse)
  if (refus) return refus
  const installationId = await getOrCreateInstallationId()
  // The wait for the identifier takes no signal: an abort during it is noticed here, before the
  // answer is posted.
  signal?.throwIfAborted()

  const avecActivites = kind === 'driver_request'
  const chemin = `/api/campaigns/${encodeURIComponent(id)}/responses${avecActivites ? '/with-attachment' : ''}`
  const options = { signal, timeoutMs: avecActivites ? 60_000 : 15_000 }
  const recue = await postJson('api', chemin, { installationId, revision, ...reponse }, options)
  const issue = await lireIssue(recue, avecActivites)
  // 'changed' records no decision, so the campaign can still be put to the driver in its new form.
  if (issue === 'sent' || issue === 'closed') finishCampaign(id, 'done')
  return issue
}

function verifier(kind: Campaign['kind'], reponse: ReponseCampagne): 'invalid' | 'tooLarge' | null {
  const piece = 'attachment' in reponse ? reponse.attachment : undefined
  if (kind !== 'driver_request') return piece ? 'invalid' : null
  // Both consents are needed, the one for the contact and the one for the attachment; only then is
  // the content itself checked.
  const complete = 'contact' in reponse && estTexte(reponse.contact) && reponse.consent && piece?.consent
  return complete ? validateCampaignActivityContent(piece.content) : 'invalid'
}

async function lireIssue(recue: Response, avecActivites: boolean): Promise<IssueReponse> {
  switch (recue.status) {
    case 204:
      return 'sent'
    case 400:
      return 'invalid'
    case 404:
      // Where there is no way to send a file, the call itself may still be open.
      return avecActivites ? 'attachmentUnavailable' : 'closed'
    case 410:
      return 'closed'
    case 409: {
      // An unreadable body counts as null: with activities the outcome is then 'conflict', without
      // them the call raises.
      const contenu: unknown = await recue.json().catch(() => null)
      if (estObjet(contenu) && contenu.error === 'campaign_changed') return 'changed'
      if (avecActivites) return 'conflict'
      break
    }
    case 413:
      if (avecActivites) return 'tooLarge'
  }
  throw new Error('Campaign response unconfirmed')
}

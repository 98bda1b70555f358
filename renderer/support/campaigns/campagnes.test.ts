// @vitest-environment jsdom
import '../../../test/page'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { creerCampagne } from '../../../test/campagnes'
import { CARTE } from '../../../test/cartes'
import { historiqueVille } from '../../../test/demo/historiqueVille'
import { ecrireFichiers } from '../../../test/installations'
import { installerService } from '../../../test/service/installerService'
import {
  dernieresActivites,
  loadCampaignActivities,
  prepareCampaignActivities,
  validateCampaignActivityContent,
} from './activitesCampagne'
import { isActiveCampaign, loadActiveCampaigns, sendCampaignAnswer } from './campagnes'
import { eligibleCampaigns, finishCampaign, nextCampaignToAnnounce } from './decisions'
import type { Campaign } from './modele'

// Decisions are kept in localStorage, so one left over from an earlier test could hide a campaign
// from the next.
beforeEach(() => {
  localStorage.clear()
  vi.spyOn(console, 'warn').mockReturnValue()
})

/**
 * Just what estLigne asks of a record: a civil day and a whole number as Type.
 */
const LIGNE = { Date: '2024-05-22', Type: 3 as const }
/**
 * The format must equal FORMAT in activitesCampagne, or validation refuses the file. Later cases
 * damage this string with replace.
 */
const FICHIER = JSON.stringify({ format: 'velmora-card-activities-v1', activities: [LIGNE] })
const CONTACT = { contactMethod: 'email', contact: 'jean@example.org', consent: true } as const
/**
 * Carries two separate consents, one for the contact and one for the file.
 */
const CANDIDATURE = { ...CONTACT, attachment: { consent: true, content: FICHIER } }

// A revision may be absent but not 0. One option or eleven are refused, while a tester_request
// passes with none.
it.each([
  { champs: {}, valable: true },
  { champs: { revision: undefined }, valable: true },
  { champs: { revision: 0 }, valable: false },
  { champs: { closedAt: undefined }, valable: false },
  { champs: { options: ['Oui'] }, valable: false },
  { champs: { options: Array(11).fill('Oui') }, valable: false },
  { champs: { kind: 'tester_request', options: [] }, valable: true },
  { champs: { kind: 'raffle' }, valable: false },
  { champs: { id: '../users' }, valable: false },
  { champs: { description: 'é'.repeat(10_001) }, valable: false },
])('knows whether a campaign can be answered: $champs', ({ champs, valable }) => {
  // Spreading copies undefined as well, so a row with closedAt: undefined really takes away the
  // value from creerCampagne.
  expect(isActiveCampaign({ ...creerCampagne(), ...champs })).toBe(valable)
})

it('lists the campaigns of a language, oldest first', async () => {
  const { service } = await installerService()
  const [ancienne, recente, portugaise] = [creerCampagne(), creerCampagne(), creerCampagne()]
  // The service gives recente first, so the expected order has to come from sorting. The copy with
  // a blank title must be left out.
  service.support.campagnes = [recente, { ...ancienne, title: ' ' }, ancienne]
  service.support.campagnesParLangue = { 'pt-PT': [portugaise] }
  expect(await loadActiveCampaigns('fr-FR')).toEqual([ancienne, recente])
  // The bare language 'pt' has to find what is stored under 'pt-PT'.
  expect(await loadActiveCampaigns('pt')).toEqual([portugaise])
})

const POLL = { optionIndex: 1 }
// The issue is the resolved value or, for a rejected send, the error message. The same status
// differs by kind: 404 closes a poll but means attachmentUnavailable for a driver_request. For a
// poll, 409 is 'changed' only with the campaign_changed body; without it the send rejects as
// unconfirmed. A row with finie expects the campaign not to be offered again.
it.each<{ kind: Campaign['kind']; statut: number; corps?: unknown; issue: string; finie?: true }>([
  { kind: 'poll', statut: 204, issue: 'sent', finie: true },
  { kind: 'poll', statut: 404, issue: 'closed', finie: true },
  { kind: 'poll', statut: 409, corps: { error: 'campaign_changed' }, issue: 'changed' },
  { kind: 'poll', statut: 409, issue: 'Campaign response unconfirmed' },
  { kind: 'poll', statut: 500, issue: 'Campaign response unconfirmed' },
  { kind: 'driver_request', statut: 204, issue: 'sent', finie: true },
  { kind: 'driver_request', statut: 404, issue: 'attachmentUnavailable' },
  { kind: 'driver_request', statut: 409, corps: {}, issue: 'conflict' },
  { kind: 'driver_request', statut: 410, issue: 'closed', finie: true },
  { kind: 'driver_request', statut: 413, issue: 'tooLarge' },
])('$kind answered with $statut: $issue', async ({ kind, statut, corps, issue, finie = false }) => {
  const { service } = await installerService()
  service.support.refusCampagne = { statut, corps }
  const campagne = creerCampagne({ kind })
  const reponse = sendCampaignAnswer(campagne, kind === 'poll' ? POLL : CANDIDATURE)
  // Turns a rejection into its message, so one expectation serves both endings.
  expect(await reponse.catch(({ message }) => message)).toBe(issue)
  // Nothing here calls finishCampaign, so sending itself must record the decision for sent and
  // closed. The other outcomes leave the campaign open to another try.
  expect(eligibleCampaigns([campagne])).toHaveLength(finie ? 0 : 1)
})

it('sends no application without consent, and no file with a vote', async () => {
  const { service } = await installerService()
  // In order: the required file is missing, the contact consent is false, and a file goes with a
  // kind that takes none.
  const refus = await Promise.all([
    sendCampaignAnswer(creerCampagne({ kind: 'driver_request' }), CONTACT),
    sendCampaignAnswer(creerCampagne({ kind: 'driver_request' }), { ...CANDIDATURE, consent: false }),
    sendCampaignAnswer(creerCampagne({ kind: 'tester_request' }), CANDIDATURE),
  ])
  expect(refus).toEqual(['invalid', 'invalid', 'invalid'])
  // The refusal comes before any request, so the service has seen nothing.
  expect(service.requetes).toEqual([])
})

describe('decisions', () => {
  const SEMAINE = 7 * 24 * 3600_000

  it('bring a campaign back after seven days, or never', () => {
    const [reportee, refusee, illisible] = [creerCampagne(), creerCampagne(), creerCampagne()]
    // Written directly under the campaign's key instead of through finishCampaign. Such an entry
    // keeps the campaign away at both times checked below, like a refusal.
    localStorage.setItem(`velmora:campaigns:v1:${illisible.id}`, '')
    finishCampaign(reportee.id, 'later', 1000)
    finishCampaign(refusee.id, 'done', 1000)
    const liste = [refusee, illisible, reportee]
    // Seven days are 604,800,000 ms. Postponed at 1000, the campaign is still away at 604,800,999
    // and back at exactly 604,801,000.
    expect(eligibleCampaigns(liste, SEMAINE + 999)).toEqual([])
    expect(eligibleCampaigns(liste, SEMAINE + 1000)).toEqual([reportee])
    expect(nextCampaignToAnnounce([reportee])).toBe(reportee)
  })

  it('hold for this run when they cannot be stored', () => {
    const campagne = creerCampagne()
    // The storage methods live on the prototype, so the spy goes there. Only the next write
    // throws.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementationOnce(() => {
      throw new Error('QuotaExceededError')
    })
    finishCampaign(campagne.id, 'done')
    // Nothing reached the storage, so the decision has to be held in memory.
    expect(eligibleCampaigns([campagne])).toEqual([])
  })
})

describe('activity file', () => {
  it('holds what happened when, without card, vehicle or place', async () => {
    const { bridge } = await installerService()
    // Date must become 2024-05-22, the first ten characters of DateTimeLocal, although the record
    // says the 21st. 'Inconnu' is not an accepted role and DureeMinutes is null, so both keys
    // vanish, as does Vehicule, which CHAMPS doesn't list.
    const activite = {
      NumeroCarteConduite: CARTE,
      Vehicule: { Immatriculation: 'AB-123-CD' },
      Activite: 'Conduite',
      Type: 3,
      DateTimeLocal: '2024-05-22 00:10:00',
      Date: '2024-05-21',
      Conducteur: 'Inconnu',
      DureeMinutes: null,
    }
    // The second record bears another card number and must be filtered out.
    const historique = { '2024-05-21': [activite, { ...activite, NumeroCarteConduite: 'AUTRE' }] }
    await ecrireFichiers(bridge.dossier, { [`exports/${CARTE}/activites_traitees_20240601_120000.json`]: historique })
    const lignes = await loadCampaignActivities(CARTE)
    // Compared as text because that also fixes the order of the keys, which toEqual would ignore.
    expect(JSON.stringify(lignes)).toBe(
      '[{"Date":"2024-05-22","DateTimeLocal":"2024-05-22 00:10:00","Type":3,"Activite":"Conduite"}]',
    )
  })

  it('begins as the last days that fit', async () => {
    const { bridge } = await installerService()
    // Each demo record gets the card under test, since loadCampaignActivities drops those that
    // bear another number.
    const ville = Object.fromEntries(
      Object.entries(historiqueVille(4)).map(([jour, activites]) => [
        jour,
        activites.map((activite) => ({ ...activite, NumeroCarteConduite: CARTE })),
      ]),
    )
    await ecrireFichiers(bridge.dossier, { [`exports/${CARTE}/activites_traitees_20260628_120000.json`]: ville })
    const lignes = await loadCampaignActivities(CARTE)
    expect(dernieresActivites(lignes)).toEqual({ du: '2026-03-04', au: '2026-06-28' })
    // One day more than the proposed period is already too much: the activities are still counted,
    // but there is no content.
    const tropLongue = prepareCampaignActivities(lignes, { du: '2026-03-03', au: '2026-06-28' })
    expect(tropLongue).toEqual({ count: expect.any(Number), content: null })
    const { content } = prepareCampaignActivities(lignes, { du: '2026-03-04', au: '2026-06-28' })
    expect(validateCampaignActivityContent(content)).toBeNull()
    // From 19 to 28 June is ten days, which fit whole, so the period starts on the first of them.
    const dixJours = lignes.filter(({ Date: jour }) => jour >= '2026-06-19')
    expect(dernieresActivites(dixJours)).toEqual({ du: '2026-06-19', au: '2026-06-28' })
  })

  // 30 February is no civil day. 3000000000 | 0 gives -1294967296, so that Type fails the
  // whole-number test. The long text has 1,048,577 characters, under the limit by length, but 'é'
  // takes two bytes: 2,097,154 against 2,097,152 allowed.
  it.each([
    ['', 'invalid'],
    [FICHIER.replace('05-22', '02-30'), 'invalid'],
    [FICHIER.replace('"Type":3', '"Type":3000000000'), 'invalid'],
    [FICHIER.replace('v1', 'v2'), 'invalid'],
    ['é'.repeat(1024 * 1024 + 1), 'tooLarge'],
    [FICHIER, null],
  ])('is checked before it leaves: %.80s', (content, refus) => {
    expect(validateCampaignActivityContent(content)).toBe(refus)
  })
})

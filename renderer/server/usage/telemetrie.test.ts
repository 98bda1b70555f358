// @vitest-environment jsdom
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { BridgeDeTest } from '../../../test/hostBridge'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import { oublierParametres } from '../../store/parametres'
import { APP_VERSION } from '../version'
import { setUsageStatisticsConsent } from './consentement'
import { reportCardCountry, retryPendingCardCountries } from './paysCarte'
import { trackingService, trackLastSession } from './trackingService'

const INSTALLATIONS = 'POST /api/tracking/installations'
const EVENEMENTS = 'POST /api/tracking/events'
const PAYS = 'POST /api/usage-stats/card-country'

let bridge: BridgeDeTest
let service: ServiceVelmora

beforeEach(async () => {
  ;({ bridge, service } = await installerService())
  oublierParametres()
  // The tests of this file share one jsdom storage, and a country left by one would be found and
  // sent again by the next.
  localStorage.clear()
  vi.spyOn(console, 'warn').mockReturnValue()
  // Vitest runs a function returned from `beforeEach` as the clean-up after the test.
  return () => vi.restoreAllMocks()
})

const fichier = () => join(bridge.dossier, 'parametres.json')
const ecrire = (parametres: object) => writeFileSync(fichier(), JSON.stringify(parametres))
const lire = () => JSON.parse(readFileSync(fichier(), 'utf8'))

describe('installation', () => {
  it('is registered at every start, and tells from which version it comes', async () => {
    ecrire({ theme: 'Light', installationUuid: 'i', lastRegisteredVersion: '1.0.0' })
    // A status of 500 makes the registration throw before it writes the settings, so the old
    // version stays and is reported again next time.
    service.humeur = { statut: 500 }
    await trackingService.registerInstallation()
    expect(lire().lastRegisteredVersion).toBe('1.0.0')

    service.humeur = {}
    // Two calls at the same time share one request. With the failed one before and the single one
    // after, three bodies reach the service.
    await Promise.all([trackingService.registerInstallation(), trackingService.registerInstallation()])
    await trackingService.registerInstallation()
    const enregistree = {
      installationId: 'i',
      source: 'desktop',
      platform: 'linux',
      appVersion: APP_VERSION,
      importedFromWindows: false,
    }
    // `previousVersion` is sent until a registration succeeds. After that the stored version
    // equals `APP_VERSION`, the value becomes undefined and JSON leaves it out, as in the third
    // body.
    const miseAJour = { ...enregistree, previousVersion: '1.0.0' }
    expect(service.corpsDe(INSTALLATIONS)).toEqual([miseAJour, miseAJour, enregistree])
    expect(lire()).toMatchObject({ theme: 'Light', lastRegisteredVersion: APP_VERSION })
  })

  it('gets its number once, and never at the cost of the settings', async () => {
    // Both calls start while the file has no number. Without the shared promise each could create
    // its own.
    const [premier, second] = await Promise.all([
      trackingService.getOrCreateInstallationId(),
      trackingService.getOrCreateInstallationId(),
    ])
    expect(premier).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/)
    expect([second, lire().installationUuid]).toEqual([premier, premier])

    ecrire({ theme: 'Light', installationUuid: 'i' })
    // A failed read must reject. Taken for empty settings, it would lead to a new number written
    // over the existing one and the theme.
    bridge.echouer('read-json-file', fichier(), 'EBUSY')
    await expect(trackingService.getOrCreateInstallationId()).rejects.toThrow('EBUSY')
    expect(lire()).toEqual({ theme: 'Light', installationUuid: 'i' })
  })
})

describe('events', () => {
  it('need the consent, and are not repeated within a minute', async () => {
    // Consent that is missing from the settings counts as refused, since `estAutorise` asks for
    // exactly `true`.
    ecrire({ installationUuid: 'i' })
    await trackingService.trackExport('pdf', 'timeline')
    expect(await trackingService.getGlobalRanking('C')).toBeNull()
    expect(service.requetes).toEqual([])

    await setUsageStatisticsConsent(true)
    // Faking `Date` alone leaves the real timers running, which the requests to the test service
    // may need.
    vi.useFakeTimers({ toFake: ['Date'] })
    await trackingService.trackExport('pdf', 'timeline')
    vi.setSystemTime(Date.now() + 59_000)
    await trackingService.trackExport('pdf', 'timeline')
    await trackingService.trackExport('excel', 'timeline')
    // This makes 60 seconds since the first pdf export. The repeat at 59 seconds was dropped and
    // did not restart the minute, so pdf is sent again; excel went out at 59 seconds because it is
    // counted apart.
    vi.setSystemTime(Date.now() + 1000)
    await trackingService.trackExport('pdf', 'timeline')
    vi.useRealTimers()
    const formats = service.corpsDe(EVENEMENTS).map((corps) => (corps as { payload: object }).payload)
    // Reads the first property of each payload, so the format has to stay first there.
    expect(formats.map((payload) => Object.values(payload)[0])).toEqual(['pdf', 'excel', 'pdf'])
  })

  it.each([
    { reponse: [], estClassement: false },
    { reponse: { rank: 31 }, estClassement: false },
    { reponse: { percentile: 12 }, estClassement: true },
  ])('takes $reponse for a ranking: $estClassement', async ({ reponse, estClassement }) => {
    ecrire({ installationUuid: 'i', accepteStatistiques: true })
    service.humeurs['GET /api/usage-stats/ranking/C'] = { corps: reponse }
    expect(await trackingService.getGlobalRanking('C')).toEqual(estClassement ? reponse : null)
  })

  it('tell of the last minutes while the page closes, unless the driver has withdrawn his consent', async () => {
    ecrire({ installationUuid: 'i', accepteStatistiques: true })
    await trackingService.trackSession(5)
    // Nothing is returned to wait for here, hence the polling below.
    trackLastSession(8)
    await expect
      .poll(() => service.corpsDe(EVENEMENTS))
      .toMatchObject([
        { installationId: 'i', eventName: 'session', payload: { durationMinutes: 5 } },
        { installationId: 'i', eventName: 'session', payload: { durationMinutes: 8 } },
      ])
    await setUsageStatisticsConsent(false)
    trackLastSession(9)
    await trackingService.trackSession(10)
    expect(service.corpsDe(EVENEMENTS)).toHaveLength(2)
  })
})

describe('issuing country of a card', () => {
  const carte = { paysEmission: 'FR', numeroCarteComplet: 'TEST000000001200' }
  // The values show each report's state: the country code while it waits, 'ok' once confirmed.
  const file = () => Object.values(localStorage)

  it('is sent until the service confirms it, then never again', async () => {
    ecrire({ accepteStatistiques: true })
    // Success in general is not enough: `sendPending` takes 204 alone as confirmation, so after a
    // 200 the entry keeps 'FR'.
    service.humeur = { statut: 200 }
    await reportCardCountry(carte)
    expect(file()).toEqual(['FR'])
    service.humeur = { statut: 204 }
    await retryPendingCardCountries()
    expect(file()).toEqual(['ok'])
    await reportCardCountry(carte)
    await retryPendingCardCountries()
    // Four calls make two requests, the one answered with 200 and its retry. The last two calls
    // find 'ok' and send nothing.
    const [premier, second, ...autres] = service.corpsDe(PAYS)
    expect(premier).toEqual({ cardHash: expect.stringMatching(/^[0-9a-f]{64}$/), countryCode: 'FR' })
    expect([second, autres]).toEqual([premier, []])
  })

  it('is forgotten when the driver refuses while it is on its way', async () => {
    ecrire({ accepteStatistiques: true })
    // The delay keeps the answer back long enough for the refusal to arrive while the request is
    // open.
    service.humeur = { statut: 204, delaiMs: 50 }
    const envoi = reportCardCountry(carte)
    // Waits until the service has the request; refusing earlier could stop the report before it
    // was sent, which is another case.
    await expect.poll(() => service.corpsDe(PAYS)).toHaveLength(1)
    await setUsageStatisticsConsent(false)
    // The refusal aborts the request and removes its entry. `sendPending` swallows the abort, so
    // this promise resolves, and a 204 that still came would not write 'ok', because the entry no
    // longer holds 'FR'.
    await envoi
    await reportCardCountry(carte)
    expect(file()).toEqual([])
  })
})

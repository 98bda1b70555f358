// @vitest-environment jsdom
import '../../test/page'
import { act, render, renderHook, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import type { HistoryRepairSnapshot } from '../../shared/bridge/reparation'
import type { FicheConducteur } from '../../shared/conducteurs'
import { historiqueAbime } from '../../test/demo/historiqueAbime'
import { CARTE_VILLE as CARTE } from '../../test/demo/historiqueVille'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { ParametresProvider } from '../settings/ParametresContext'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { annoncer, ecouter } from '../store/evenements'
import { withHistoryLock } from '../store/historique'
import { oublierParametres } from '../store/parametres'
import { useChargement } from '../store/useChargement'
import { HistoryRepair } from './HistoryRepair'
import { preparerReparationHistorique, reconstruireSnapshot } from './preparerReparation'

/**
 * Either abime or sain is written as the processed history, and lecture always goes beside it as
 * the parsed card read.
 */
const { abime, sain, lecture } = historiqueAbime(0.04)
/**
 * The same driver as JEAN but for the card number, so switching between the two shows what depends
 * on the card alone.
 */
const FICHE = { ...JEAN, NumeroCarteConduite: CARTE }
const DOSSIER = `exports/${CARTE}`
/**
 * Where the answer is kept, one key per card. It is spelled out here, so changing the key in the
 * application makes these tests fail.
 */
const REPONSE = `velmora:history-repair:3:${CARTE}`

let bridge: BridgeDeTest
/**
 * Renewed at each render of Choix, so it can't be used before the tree is drawn.
 */
let conducteurs: ReturnType<typeof useConducteur>
const onPriorityChange = vi.fn()

/**
 * Draws nothing; it hands the context out of the tree so that choisir can change the driver from a
 * test.
 */
function Choix() {
  conducteurs = useConducteur()
  return null
}

beforeEach(async () => {
  bridge = await installerHostBridge()
  oublierParametres()
  // Answers in localStorage outlive a test and would otherwise carry over into the next.
  localStorage.clear()
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
  // Only these two timers are faked, so dates stay real. The fake clock also advances with real
  // time, which keeps waits going that no test moves forward by hand.
  vi.useFakeTimers({ shouldAdvanceTime: true, toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

/**
 * Writes the files before drawing, so they are there when the driver is chosen, and chooses the
 * driver only afterwards, because the setter comes from the drawn tree.
 */
async function ouvrir(historique = abime) {
  await ecrireFichiers(bridge.dossier, {
    ...installation(FICHE, JEAN),
    [`${DOSSIER}/parametres.json`]: { fuseauHoraire: 'Europe/Paris' },
    [`${DOSSIER}/activites_traitees_20260628_120000.json`]: historique,
    [`${DOSSIER}/activites_parsees_20260628_120000.json`]: lecture,
  })
  render(
    <ConducteurProvider>
      <ParametresProvider>
        <MemoryRouter>
          <Choix />
          <HistoryRepair onPriorityChange={onPriorityChange} />
        </MemoryRouter>
      </ParametresProvider>
    </ConducteurProvider>,
  )
  await choisir(FICHE)
  // Active is true at first even for a sound history: until an inspection has answered, a repair
  // may still have something to say.
  await waitFor(() => expect(estActive()).toEqual({ card: CARTE, active: true }))
}

const choisir = (fiche: FicheConducteur) => act(() => conducteurs.setConducteurActuel(fiche))
/**
 * The asynchronous variant lets promises settle between timers, so a timer set by an awaited step
 * also runs within the given time.
 */
const attendre = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
const inspections = () => bridge.requetes.filter(({ canal }) => canal === 'history-repair:inspect').length
const bouton = (name: string) => screen.findByRole('button', { name })
const cliquer = async (name: string) => userEvent.click(await bouton(name))
/**
 * Looks at the last report only, and gives undefined before the first.
 */
const estActive = () => onPriorityChange.mock.lastCall?.[0]
/**
 * The same event that the button on the settings page sends.
 */
const analyser = () => act(() => annoncer('velmora:inspect-history'))

it('offers a repair, which waits for a card read and sees its result, and undoes it', async () => {
  await ouvrir()
  // Long enough for the automatic inspection to have run and the offer to appear.
  await attendre(1800)
  await cliquer('Voir la correction')
  expect(await screen.findByText('10 activité(s) réparable(s) sur 10 date(s).')).toBeTruthy()
  // The list of changes is still folded, so its rows are not in the page.
  expect(screen.queryByText('Marqueur de minuit')).toBeNull()
  expect(estActive()).toEqual({ card: CARTE, active: true })

  // Both events go into one array, which lets the check below cover their order as well: the
  // refreshed data is announced before the repair.
  const evenements: string[] = []
  for (const nom of ['velmora:data-refreshed', 'velmora:history-repaired'] as const) {
    ecouter(nom, ({ detail }) => evenements.push(`${nom} ${detail.numeroCarte}`))
  }
  // Replaced by the promise's own resolver, so the test decides when the simulated card read ends.
  let finirLecture = () => {}
  const lectureFinie = new Promise<void>((fin) => {
    finirLecture = fin
  })
  // Not awaited, since the lock must stay held while the driver clicks. The read then leaves a
  // newer file behind, and the repair that waited finds other data than its preview was made from.
  void withHistoryLock(CARTE, async () => {
    await lectureFinie
    await ecrireFichiers(bridge.dossier, { [`${DOSSIER}/activites_traitees_20260628_130000.json`]: abime })
  })
  await cliquer('Sauvegarder et réparer')
  await attendre(100)
  // The click alone sends nothing as long as the lock is held.
  expect(bridge.requetes.map(({ canal }) => canal)).not.toContain('history-repair:apply')
  finirLecture()
  // The new file has the same content under a later name, and that is enough for the preview to
  // count as out of date.
  expect((await screen.findByRole('alert')).textContent).toContain('Les données ont changé depuis l’aperçu.')
  // A fresh analysis replaces the refused preview, after which the same button succeeds.
  await cliquer('Analyser l’historique')
  await cliquer('Sauvegarder et réparer')
  expect(await screen.findByText(/^La réparation est enregistrée/)).toBeTruthy()
  expect(evenements).toEqual([`velmora:data-refreshed ${CARTE}`, `velmora:history-repaired ${CARTE}`])
  expect(localStorage.getItem(REPONSE)).toBe('done')

  await analyser()
  await cliquer('Annuler la dernière réparation')
  expect(await screen.findByText('La version précédant la réparation a été restaurée.')).toBeTruthy()
  // Asks the bridge again rather than trusting the message, to see that the records from before
  // the repair are back.
  expect((await hostBridge.inspectHistoryRepair(CARTE))?.activities).toEqual(abime)
  await userEvent.keyboard('{Escape}')
  await waitFor(() => expect(estActive()).toEqual({ card: CARTE, active: false }))
  // Undoing the repair doesn't take the stored answer back.
  expect(localStorage.getItem(REPONSE)).toBe('done')
})

it('says nothing about a sound history, and looks again only when the history changes', async () => {
  await ouvrir(sain)
  await attendre(1800)
  await waitFor(() => expect(estActive()).toEqual({ card: CARTE, active: false }))
  // One inspection took place, and it left no offer or notice in the page.
  expect([inspections(), screen.queryByRole('status')]).toEqual([1, null])
  // A refresh that concerns extras only, here the notes, can't have changed the history, so no
  // second inspection follows even after 4000 ms.
  await act(() =>
    annoncer('velmora:data-refreshed', { numeroCarte: CARTE, extrasSeulement: true, domaines: ['notes'] }),
  )
  await attendre(4000)
  expect(inspections()).toBe(1)
  await act(() => annoncer('velmora:data-refreshed', { numeroCarte: CARTE }))
  // Active returns as soon as the history may have changed, before the new inspection has run.
  await waitFor(() => expect(estActive()?.active).toBe(true))
  await attendre(1800)
  await waitFor(() => expect(inspections()).toBe(2))
})

it('waits by itself until the page has loaded, but never when the driver asks', async () => {
  // Collects the resolver of each load, so charges[0] ends the first and charges[1] the second.
  const charges: (() => void)[] = []
  const charger = () => new Promise<void>((fini) => charges.push(fini))
  const premiere = {}
  // Drawn apart from the tree that holds HistoryRepair, so the two share no context and the repair
  // must learn of pending loads in another way.
  const { rerender } = renderHook(({ demande }) => useChargement(demande, charger, ''), {
    initialProps: { demande: premiere },
  })
  await ouvrir()
  await attendre(4000)
  // The page asks for more as soon as it has an answer.
  await act(async () => charges[0]?.())
  // A gap of 100 ms between two loads is too short to count as the end of loading.
  await attendre(100)
  // An equal but new object is a new request, which starts the second load.
  rerender({ demande: {} })
  await attendre(4000)
  expect([charges.length, inspections()]).toEqual([2, 0])
  // The second load is still pending here, yet a request from the driver goes through at once.
  await analyser()
  await waitFor(() => expect(inspections()).toBe(1))
  await userEvent.keyboard('{Escape}')

  // Leaving the driver and coming back draws the component anew, so an automatic inspection is due
  // again. It still waits for the second load, which ends below.
  await choisir(JEAN)
  await choisir(FICHE)
  await attendre(4000)
  expect(inspections()).toBe(1)
  await act(async () => charges[1]?.())
  await waitFor(() => expect(inspections()).toBe(2))
})

it('takes a failure for no answer, and tries again when a file was being written', async () => {
  await ouvrir()
  // The failure applies to one request: the retry further down gets a normal answer.
  bridge.echouer(
    'history-repair:inspect',
    CARTE,
    'Une écriture est en cours. Réessayez après la lecture ou la synchronisation.',
  )
  await attendre(1800)
  // Nobody asked for this inspection, so its failure is not shown.
  expect([inspections(), screen.queryByRole('status')]).toEqual([1, null])
  await attendre(1800)
  await bouton('Plus tard')

  bridge.echouer('history-repair:inspect', CARTE, 'Lecture conservée illisible.')
  await cliquer('Voir la correction')
  // This time the driver asked, so the failure appears in its own words.
  expect((await screen.findByRole('alert')).textContent).toBe('Lecture conservée illisible.')
  await userEvent.keyboard('{Escape}')
  // Closing a failed analysis is not a refusal. No answer is stored and the offer stays, which is
  // why it can be dismissed next.
  expect(localStorage.getItem(REPONSE)).toBeNull()
  await cliquer('Plus tard')
  expect(localStorage.getItem(REPONSE)).toBe('dismissed')
  expect(screen.queryByRole('status')).toBeNull()
})

it('never shows one driver’s history to another, but ends a repair for the one it was begun for', async () => {
  await ouvrir()
  await analyser()
  await choisir(JEAN)
  // The inspection begun for the first card must not open a dialog for the second, however late
  // its answer comes.
  await attendre(4000)
  expect(screen.queryByRole('dialog')).toBeNull()
  await analyser()
  // No processed file was written for this card, so the answer can't have come from the other
  // driver's history.
  expect(await screen.findByText('Aucun historique traité pour ce conducteur.')).toBeTruthy()

  await choisir(FICHE)
  await analyser()
  await cliquer('Sauvegarder et réparer')
  // The driver changes while the repair is under way. It still finishes, and its answer is stored
  // under the card it was begun for, not the one now chosen.
  await choisir(JEAN)
  await waitFor(() => expect(localStorage.getItem(REPONSE)).toBe('done'))
  expect(localStorage.getItem(REPONSE.replace(CARTE, JEAN.NumeroCarteConduite))).toBeNull()
})

// Each case spoils either the snapshot, before the reconstruction, or one rebuilt record after it.
// The second kind makes a change that the list of corrections doesn't mention, which is what the
// two final checks look for.
it.each<{
  cas: string
  snapshot?: Partial<HistoryRepairSnapshot>
  reconstruit?: Partial<ActiviteCarte>
  refus: string
}>([
  {
    cas: 'settings with an unknown zone',
    snapshot: { parameters: { fuseauHoraire: 'Mars/Base' } },
    refus: 'Fuseau horaire invalide.',
  },
  { cas: 'damaged corrections', snapshot: { overrides: {} }, refus: 'Corrections manuelles illisibles.' },
  {
    cas: 'minutes that no correction explains',
    reconstruit: { DureeMinutes: 1 },
    refus: 'Variation des durées non expliquée.',
  },
  {
    cas: 'other statistics, where only stamps change',
    snapshot: { preuves: [] },
    reconstruit: { DistanceJournee: 9999 },
    refus: 'La simulation modifie les statistiques',
  },
])('refuses $cas', async ({ snapshot: champs, reconstruit, refus }) => {
  await ouvrir()
  // Starts from a real answer of the bridge, so a case needs to name only the fields that it
  // spoils.
  const snapshot = { ...(await hostBridge.inspectHistoryRepair(CARTE))!, ...champs }
  // Rebuilding inside the async function turns an error thrown there, as for the unknown zone,
  // into a rejection like those of the later steps.
  const preparer = async () => {
    const reconstruction = reconstruireSnapshot(snapshot)
    const jour = reconstruction.activities['2026-06-24']!
    // Replaces one record by an altered copy after the details were settled. An empty reconstruit
    // leaves it equal, so in those cases the snapshot alone causes the refusal.
    jour[3] = { ...jour[3]!, ...reconstruit }
    return (await preparerReparationHistorique(snapshot, reconstruction)).request.report
  }
  // Matches part of the message, so each refusal is tied to its own check and not to just any
  // error.
  await expect(preparer()).rejects.toThrow(refus)
})

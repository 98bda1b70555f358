// @vitest-environment jsdom
import '../../test/page'
import { render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { useEffect, useState } from 'react'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { REPAS } from '../../test/frais'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { ouvrirPage } from '../../test/ouvrirPage'
import { ChampDecimal } from '../controls/ChampDecimal'
import { isFormOpen } from '../dialogs/typing'
import { useNavigation } from '../period/NavigationContext'
import { viderCaches } from '../store/caches'
import { enregistrerRevisionFrais } from '../store/extras/stockage'
import { creerSalaireParDefaut, reinitialiserCache } from '../store/salaire'
import { Salaire } from './Salaire'

const DOSSIER = `exports/${JEAN.NumeroCarteConduite}`
let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  viderCaches()
  reinitialiserCache()
})

async function ouvrir(fichiers: Record<string, unknown> = {}) {
  await ecrireFichiers(bridge.dossier, { ...installation(JEAN), ...fichiers })
  ouvrirPage(<PageOuverte />)
  await screen.findByText('Données de la période')
}

/** The pay page, opened by a driver who looks at 9 to 14 March. */
function PageOuverte() {
  const { setDateRange, modeVue, periodeCourante } = useNavigation()
  const [ouverte, setOuverte] = useState(false)
  useEffect(() => {
    setDateRange(new Date(2026, 2, 9), new Date(2026, 2, 15))
    setOuverte(true)
  }, [setDateRange])
  return (
    <>
      <output aria-label="Période">{`${modeVue} ${periodeCourante}`}</output>
      <button type="button" onClick={() => setOuverte(false)}>
        Quitter
      </button>
      {ouverte && <Salaire />}
    </>
  )
}

const cliquer = async (name: string) => userEvent.click((await screen.findAllByRole('button', { name })).at(-1)!)

it('shows a month, and gives the other pages their days back', async () => {
  await ouvrir()
  const periode = () => screen.getByLabelText('Période').textContent
  expect(periode()).toMatch(/^Mois/)
  await cliquer('Quitter')
  expect(periode()).toBe('Personnalise Du 09/03/2026 au 14/03/2026')
})

it('pays the expenses of the month, from its first day to its last', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 12), toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const parJour = { '2026-02-28': 1, '2026-03-01': 20, '2026-03-31': 300, '2026-04-01': 4000 }
  for (const [date, euros] of Object.entries(parJour)) {
    const ligne = { ...REPAS, date, quantite: euros, tarifUnitaireCentimes: 100 }
    await enregistrerRevisionFrais(JEAN.NumeroCarteConduite, 'lignes', `ligne:${date}`, [], ligne)
  }
  await ouvrir()
  const net = (await screen.findByText('SALAIRE NET')).closest('div')?.querySelector('dd')
  await waitFor(() => expect(net?.textContent).toMatch(/^320,00\s€$/))
})

it('says that the hours are unknown, in place of a pay without them', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir({ [`${DOSSIER}/activites_traitees_20260601_000000.json`]: [] })
  expect((await screen.findByRole('alert')).textContent).toMatch(/^Vos activités n’ont pas pu être chargées/)
  expect(screen.queryByText('SALAIRE BRUT')).toBeNull()
})

it('shows no amounts while the pay grid cannot be read', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ecrireFichiers(bridge.dossier, { ...installation(JEAN), [`${DOSSIER}/salaire.json`]: '{"tauxHor' })
  ouvrirPage(<PageOuverte />)
  expect((await screen.findByRole('alert')).textContent).toBe('Impossible de charger les paramètres de salaire.')
  expect(screen.queryByText('SALAIRE BRUT')).toBeNull()

  await ecrireFichiers(bridge.dossier, { [`${DOSSIER}/salaire.json`]: { ...creerSalaireParDefaut(), tauxHoraire: 14 } })
  await cliquer('Réessayer')
  expect((await screen.findByLabelText<HTMLInputElement>('Taux horaire (€)')).value).toBe('14')
})

it('keeps what was typed when it cannot be saved, and forgets the failure with the next save', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir()
  await userEvent.type(screen.getByLabelText('Taux horaire (€)'), '12,5')
  bridge.avantRequete = (_canal, [chemin]) => {
    if (String(chemin).endsWith('salaire.json')) throw new Error('ENOSPC')
  }
  await cliquer('Enregistrer')
  await screen.findByText('Erreur lors de la sauvegarde des paramètres.')
  // Nor does a card that is put in lead away from it.
  expect(isFormOpen()).toBe(true)
  bridge.avantRequete = () => {}
  await cliquer('Enregistrer')
  await screen.findByText('Enregistré')
  expect(isFormOpen()).toBe(false)
  await cliquer('En récupération')
  await cliquer('Payées')
  expect(isFormOpen()).toBe(false)
  await waitFor(() => expect(screen.queryByText('Erreur lors de la sauvegarde des paramètres.')).toBeNull())
  expect(screen.getByLabelText<HTMLInputElement>('Taux horaire (€)').value).toBe('12,5')
})

it('saves neither grid nor profile while a field holds no number', async () => {
  await ouvrir({ [`${DOSSIER}/salaire.json`]: { ...creerSalaireParDefaut(), tauxHoraire: 12 } })
  const taux = screen.getByLabelText('Taux horaire (€)')
  await userEvent.clear(taux)
  await userEvent.type(taux, 'abc')
  await cliquer('Enregistrer')
  expect(document.activeElement).toBe(taux)
  await userEvent.type(screen.getByLabelText(/Nouveau profil/i), 'Été{Enter}')
  expect(document.activeElement).toBe(taux)
  const ecrites = bridge.requetes.filter(({ canal }) => canal === 'write-json-file').map(({ args }) => String(args[0]))
  expect(ecrites.filter((chemin) => /salaire/.test(chemin))).toEqual([])

  await userEvent.clear(taux)
  await userEvent.type(taux, '13,20 €{Enter}')
  await waitFor(async () =>
    expect(await hostBridge.readJsonFile(`${bridge.dossier}/${DOSSIER}/salaire.json`)).toMatchObject({
      tauxHoraire: 13.2,
    }),
  )
})

it('says that the guaranteed hours are those of a month, in any period that is none', async () => {
  await ouvrir()
  const phrase = () => screen.queryByText(/^Cette période n’est pas un mois/)
  expect(phrase()).toBeNull()
  await cliquer('Jour')
  expect(phrase()).not.toBeNull()
})

it('opens with a rate of many decimals', async () => {
  await ouvrir({ [`${DOSSIER}/salaire.json`]: { ...creerSalaireParDefaut(), tauxHoraire: 12.345678901234 } })
  expect(screen.getByLabelText<HTMLInputElement>('Taux horaire (€)').value).toBe('12,3456789012')
})

function Champ() {
  const [valeur, setValeur] = useState(0)
  return (
    <>
      <ChampDecimal aria-label="Taux" valeur={valeur} onChange={setValeur} />
      <output aria-label="Valeur">{valeur}</output>
    </>
  )
}

it.each([
  { tape: '12,50', recu: 12.5, montre: '12,50' },
  { tape: '0,05', recu: 0.05, montre: '0,05' },
  { tape: '0.05', recu: 0.05, montre: '0.05' },
  { tape: '13,20 €', recu: 13.2, montre: '13,20 €' },
  { tape: '7h30', recu: 7.5, montre: '7h30' },
  { tape: '9'.repeat(400), recu: 0, montre: '9'.repeat(400) },
])('reads $tape as a decimal number, and leaves it as it was typed', async ({ tape, recu, montre }) => {
  render(<Champ />)
  const champ = screen.getByLabelText<HTMLInputElement>('Taux')
  await (tape.length > 10 ? userEvent.click(champ).then(() => userEvent.paste(tape)) : userEvent.type(champ, tape))
  expect([Number(screen.getByLabelText('Valeur').textContent), champ.value]).toEqual([recu, montre])
})

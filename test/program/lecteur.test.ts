import { once } from 'node:events'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { expect, it, vi } from 'vitest'
import { CarteVirtuelle } from '../card/CarteVirtuelle'
import { carteDeTest } from '../card/carteDeTest'
import { verifierSignatures } from '../card/fichierSigne'
import { demarrerLecteurVirtuel } from '../card/lecteurVirtuel'
import { demarrerProgramme } from '../programme'

const LECTEUR = 'Virtual PCD 00 00'
const attendre = (condition: () => Promise<void>) => vi.waitFor(condition, 15_000)

const lecteur = await demarrerLecteurVirtuel()
// The program's own pages would drive the reader too.
const pages = fileURLToPath(new URL('page', import.meta.url))
const { page, ecran, processus } = await demarrerProgramme({ env: lecteur.env, pages })

it('shows the hidden window when a card is put in, also after the PC/SC service was started again', async () => {
  const cacher = async () => {
    await page.evaluate(() => hostBridge.window.close())
    await attendre(async () => expect(await ecran.fenetres()).toEqual([]))
  }
  const visible = () => attendre(async () => expect(await ecran.fenetres()).toEqual(['Velmora']))

  await cacher()
  await lecteur.inserer(new CarteVirtuelle(carteDeTest()))
  await visible()

  await cacher()
  await lecteur.arreterService()
  await lecteur.demarrerService()
  await lecteur.inserer(new CarteVirtuelle(carteDeTest()))
  await visible()
})

it('reads a card, again after it has been out, and downloads it', async () => {
  const carte = new CarteVirtuelle(carteDeTest({ generation: 2 }))
  const lireIdentification = () =>
    page.evaluate(async (nom) => {
      const { cardReader } = hostBridge
      await cardReader.connect(nom)
      await cardReader.selectDFByAID([0xff, 0x54, 0x41, 0x43, 0x48, 0x4f])
      await cardReader.selectEF(0x0520)
      const { data, complete } = await cardReader.readFileByBlocksVerified(0, 200, 143)
      return complete && new TextDecoder('latin1').decode(data.subarray(1, 17))
    }, LECTEUR)
  const telecharger = () =>
    page.evaluate(async (nom) => {
      await hostBridge.cardReader.connect(nom)
      return hostBridge.ddd.download('FR', nom, () => {})
    }, LECTEUR)

  await lecteur.inserer(carte)
  await attendre(async () => expect(await lireIdentification()).toBe('TEST000000001200'))
  lecteur.retirer()
  await attendre(async () => expect(await page.evaluate(() => hostBridge.cardReader.checkCardPresence())).toBe(false))
  await lecteur.inserer(carte)
  await attendre(async () => expect(await lireIdentification()).toBe('TEST000000001200'))

  carte.pannes = { retraitApres: carte.journal.length + 200 }
  expect(await telecharger()).toEqual({ error: `La carte a été retirée du lecteur ${LECTEUR} pendant l’export.` })

  carte.pannes = {}
  await lecteur.inserer(carte)
  await attendre(async () => expect(await lireIdentification()).toBe('TEST000000001200'))
  const { path = '' } = await telecharger()
  expect(verifierSignatures(await readFile(path))).toBe(24)
  expect(carte.interdites).toEqual([])
})

it('stays at work, and quits, while a card does not answer', async () => {
  const muette = new CarteVirtuelle(carteDeTest())
  await lecteur.inserer(muette, { attente: () => new Promise(() => {}) })
  await attendre(async () => {
    await page.evaluate(async (nom) => {
      await hostBridge.cardReader.connect(nom)
      void hostBridge.cardReader.selectEF(0x0520).catch(() => {})
    }, LECTEUR)
    expect(muette.journal).toHaveLength(1)
  })
  expect(await page.evaluate(() => hostBridge.cardReader.disconnect())).toBe(true)
  const fin = once(processus, 'exit')
  processus.kill()
  expect(await fin).toEqual([0, null])
})

import { beforeEach, expect, it, vi } from 'vitest'
import { CarteVirtuelle } from '../../test/card/CarteVirtuelle'
import { carteDeTest } from '../../test/card/carteDeTest'
import { lecteurDesPages } from '../../test/card/lecteurDesPages'

let connexion: typeof import('./connexion')
let page: typeof import('./etatPage')

const messages = () => page.lireEtat().lignes.map(({ message }) => message)
const materiel = async () => {
  await connexion.suivreLecteurs()
  return page.lireEtatMateriel(page.lireEtat())
}

beforeEach(async () => {
  for (const methode of ['log', 'warn', 'error'] as const) vi.spyOn(console, methode).mockImplementation(() => {})
  // What the page knows of readers lives as long as the program.
  vi.resetModules()
  page = await import('./etatPage')
  connexion = await import('./connexion')
})

it('says what is true of reader and card, and connects to each card once', async () => {
  const { inserer, lecteur, pcsc, requetes } = await lecteurDesPages()
  const connexions = () => requetes.filter(({ canal }) => canal === 'card-reader:connect').length
  await expect.poll(materiel).toBe('sansCarte')
  expect(messages()).toEqual([])

  inserer()
  expect([await materiel(), await materiel(), connexions()]).toEqual(['connecte', 'connecte', 1])
  expect(messages()).toEqual([
    'Carte détectée dans le lecteur',
    'Connexion automatique au lecteur Virtual PCD 00 00...',
    'Connecté automatiquement au lecteur Virtual PCD 00 00',
  ])
  lecteur.retirer()
  expect(await materiel()).toBe('sansCarte')
  inserer()
  expect(await materiel()).toBe('connecte')

  pcsc.debrancherLecteur()
  expect(await materiel()).toBe('sansLecteur')
  pcsc.brancherLecteur()
  expect(await materiel()).toBe('sansCarte')
})

it('finds the driver’s card beside a badge in another reader, and stays with it', async () => {
  const { inserer, pcsc } = await lecteurDesPages()
  const autre = pcsc.brancherLecteur('Virtual PCD 00 01')
  const choisi = async () => `${await materiel()} ${page.lireEtat().lecteurSelectionne}`
  const badge = { refus: { 1: 0x6a82 } }
  inserer({}, badge)
  await expect.poll(choisi).toBe('connecte Virtual PCD 00 00')
  autre.inserer(new CarteVirtuelle(carteDeTest()))
  expect(await choisi()).toBe('connecte Virtual PCD 00 01')
  inserer({}, badge)
  expect([await choisi(), await choisi()]).toEqual(Array(2).fill('connecte Virtual PCD 00 01'))
  autre.avantCommande = () => {
    autre.avantCommande = () => {}
    throw new Error('Card was reset')
  }
  inserer({}, badge)
  expect(await choisi()).toBe('connecte Virtual PCD 00 01')

  await connexion.deconnecter()
  page.modifierEtat({ lecteurSelectionne: 'Virtual PCD 00 00' })
  expect(await choisi()).toBe('attente Virtual PCD 00 00')
})

it('leaves a card alone that the driver has disconnected, until it is put in anew', async () => {
  const { inserer } = await lecteurDesPages()
  inserer()
  await expect.poll(materiel).toBe('connecte')
  await connexion.deconnecter()
  expect(await materiel()).toBe('attente')
  await connexion.connecter()
  expect(await materiel()).toBe('connecte')
  await connexion.deconnecter()
  inserer()
  expect(await materiel()).toBe('connecte')
})

it('tells the driver to turn a card that does not answer', async () => {
  const { inserer, lecteur } = await lecteurDesPages()
  inserer()
  lecteur.avantConnexion = () => {
    throw new Error('Unresponsive card')
  }
  await expect.poll(materiel).toBe('echoue')
  expect(messages().at(-1)).toBe('La carte ne répond pas : vérifiez son sens.')
  lecteur.avantConnexion = () => {}
  inserer()
  expect(await materiel()).toBe('connecte')
})

it('finds readers once their service has started', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { pcsc, inserer } = await lecteurDesPages()
  pcsc.panne = new Error('Service not available')
  inserer()
  await connexion.suivreLecteurs()
  await expect.poll(materiel).toBe('sansLecteur')
  pcsc.panne = undefined
  vi.setSystemTime(Date.now() + 2000)
  await expect.poll(materiel).toBe('connecte')
  vi.useRealTimers()
})

it('asks nothing of the reader while an operation has it', async () => {
  const { inserer, requetes } = await lecteurDesPages()
  inserer()
  let finir = () => {}
  const operation = page.occuper('fichier', () => new Promise((resoudre) => (finir = resoudre)))
  const autre = vi.fn(async () => {})
  await page.occuper('lecture', autre)
  await connexion.suivreLecteurs()
  expect(autre).not.toHaveBeenCalled()
  expect(requetes.filter(({ canal }) => canal.startsWith('card-reader'))).toEqual([])
  finir()
  await operation
  await expect.poll(materiel).toBe('connecte')
})

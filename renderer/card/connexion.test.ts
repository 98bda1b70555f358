import { beforeEach, expect, it, vi } from 'vitest'
import { lecteurDesPages } from '../../test/card/lecteurDesPages'
import { initialiserLecteur, verifierStatutLecteur } from './connexion'
import { lireEtat, lireEtatMateriel, modifierEtat, occuper, reinitialiserPage } from './etatPage'
import { getLecteurCarteService } from './lecteurCarte'

const ouvrirPage = () => {
  reinitialiserPage()
  return initialiserLecteur(new AbortController().signal)
}
const messages = () => lireEtat().lignes.map(({ message }) => message)

beforeEach(async () => {
  for (const methode of ['log', 'warn', 'error'] as const) vi.spyOn(console, methode).mockImplementation(() => {})
  modifierEtat({ operation: null })
})

it('connects to the first reader, and takes the connection over when the page is opened again', async () => {
  const { inserer } = await lecteurDesPages()
  inserer()
  await ouvrirPage()
  expect(lireEtatMateriel(lireEtat())).toBe('connecte')
  expect(messages()).toEqual([
    'Connexion automatique au lecteur Virtual PCD 00 00...',
    'Connecté automatiquement au lecteur Virtual PCD 00 00',
    'Carte détectée dans le lecteur',
  ])
  await ouvrirPage()
  expect([lireEtatMateriel(lireEtat()), messages()]).toEqual(['connecte', []])
})

it('waits for a card that is not there', async () => {
  await lecteurDesPages()
  await ouvrirPage()
  expect(lireEtatMateriel(lireEtat())).toBe('attente')
  expect(messages().at(-1)).toBe('Aucune carte détectée dans le lecteur. Insérez une carte pour continuer.')
})

it('notices that the reader was unplugged', async () => {
  const { inserer, pcsc } = await lecteurDesPages()
  inserer()
  await ouvrirPage()
  pcsc.debrancherLecteur()
  await verifierStatutLecteur()
  expect(lireEtatMateriel(lireEtat())).toBe('sansLecteur')
})

it('lets nothing reach the card while an operation of an earlier page has it', async () => {
  const { inserer, requetes } = await lecteurDesPages()
  inserer()
  let finir = () => {}
  const operation = occuper('fichier', () => new Promise((resoudre) => (finir = resoudre)))
  const autre = vi.fn(async () => {})
  await occuper('lecture', autre)
  expect(autre).not.toHaveBeenCalled()

  const ouverture = ouvrirPage()
  await new Promise((resoudre) => setTimeout(resoudre, 600))
  expect(requetes.filter(({ canal }) => canal === 'card-reader:connect')).toEqual([])
  finir()
  await Promise.all([operation, ouverture])
  expect(getLecteurCarteService().getReaderName()).toBe('Virtual PCD 00 00')
  expect(lireEtatMateriel(lireEtat())).toBe('connecte')
})

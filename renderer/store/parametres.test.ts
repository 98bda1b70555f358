import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CARTE, numeroCarte } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'

let bridge: BridgeDeTest
let parametres: typeof import('./parametres')
let salaire: typeof import('./salaire')

beforeEach(async () => {
  bridge = await installerHostBridge()
  for (const niveau of ['warn', 'error'] as const) vi.spyOn(console, niveau).mockImplementation(() => {})
  // The caches live as long as a page.
  vi.resetModules()
  parametres = await import('./parametres')
  salaire = await import('./salaire')
})

const fichier = (nom: string, carte: string = CARTE) => `${bridge.dossier}/exports/${carte}/${nom}`
const ecrire = (chemin: string, contenu: unknown) => hostBridge.writeJsonFile(chemin, contenu)

describe('settings', () => {
  it('a driver without a file gets the defaults, and no file', async () => {
    await ecrire(`${bridge.dossier}/parametres.json`, { theme: 'Amber' })
    expect(await parametres.chargerParametres(CARTE)).toMatchObject({ theme: 'Dark', regimeTransport: 'marchandises' })
    expect(await hostBridge.checkPathExists(fichier('parametres.json'))).toBe(false)
  })

  it.each(['[]', '{"theme": "Li', ''])('goes on with the defaults when a driver’s file holds %j', async (texte) => {
    const annonces = noterEvenements()
    await hostBridge.writeBinaryFile(fichier('parametres.json'), new TextEncoder().encode(texte))
    expect(await parametres.chargerParametres(CARTE)).toMatchObject({ regimeTransport: 'marchandises' })
    expect(annonces.map(({ nom }) => nom)).toEqual(['velmora:settings-unreadable'])
    await parametres.modifierParametres({ fuseauHoraire: 'Europe/Lisbon' }, CARTE)
    expect(await hostBridge.readJsonFile(fichier('parametres.json'))).toMatchObject({ fuseauHoraire: 'Europe/Lisbon' })
    const [copie] = await hostBridge.listFiles(fichier(''), 'parametres_endommage_*.json')
    expect(new TextDecoder().decode(await hostBridge.readBinaryFile(fichier(copie!)))).toBe(texte)
  })

  it('the damaged settings of the installation refuse changes', async () => {
    await hostBridge.writeBinaryFile(`${bridge.dossier}/parametres.json`, new TextEncoder().encode('[]'))
    await expect(parametres.modifierParametres({ theme: 'Light' })).rejects.toThrow('JSON invalide')
  })

  it('keeps in memory what was asked for last, whichever answer comes first', async () => {
    await ecrire(fichier('parametres.json'), { fuseauHoraire: 'Europe/Lisbon' })
    await ecrire(fichier('parametres.json', 'AUTRE'), { fuseauHoraire: 'Europe/Athens' })
    let liberer = () => {}
    const attente = new Promise<void>((resoudre) => {
      liberer = resoudre
    })
    bridge.avantRequete = (_canal, [chemin]) => (chemin === fichier('parametres.json') ? attente : undefined)
    const premier = parametres.chargerParametres(CARTE)
    await parametres.chargerParametres(numeroCarte('AUTRE'))
    liberer()
    expect(await premier).toMatchObject({ fuseauHoraire: 'Europe/Lisbon' })
    expect(parametres.obtenirFuseauHoraire()).toBe('Europe/Athens')
    expect(await parametres.chargerFuseauHoraire(CARTE)).toBe('Europe/Lisbon')
    expect(parametres.obtenirFuseauHoraire()).toBe('Europe/Athens')
  })

  it('a global setting saved beside the cache survives the next change from it', async () => {
    await ecrire(`${bridge.dossier}/parametres.json`, { iconeVehicule: 'truck', installationUuid: 'abc' })
    await parametres.chargerParametres()
    await parametres.sauvegarderParametresGlobaux({ iconeVehicule: 'bus', installationUuid: '' })
    await parametres.sauvegarderParametres({ ...(await parametres.chargerParametres()), theme: 'Light' })
    expect(await parametres.chargerParametresGlobaux()).toMatchObject({
      iconeVehicule: 'bus',
      theme: 'Light',
      installationUuid: 'abc',
    })
  })
})

describe('pay', () => {
  it('the first load writes the default grid', async () => {
    await salaire.chargerSalaire(CARTE)
    expect(await hostBridge.readJsonFile(fichier('salaire.json'))).toMatchObject({
      heuresBase: 152,
      primeNuitParHeure: 3.1075,
    })
  })

  it('a grid that cannot be read at this moment is neither replaced nor forgotten', async () => {
    await ecrire(fichier('salaire.json'), { tauxHoraire: 14 })
    bridge.echouer('read-json-file', fichier('salaire.json'))
    expect(await salaire.chargerSalaire(CARTE)).toMatchObject({ tauxHoraire: 0 })
    expect(await salaire.chargerSalaire(CARTE)).toEqual({ tauxHoraire: 14 })
    bridge.echouer('read-json-file', fichier('salaire.json'))
    await expect(salaire.reinitialiserSalaire(CARTE)).rejects.toThrow()
    expect(await hostBridge.readJsonFile(fichier('salaire.json'))).toEqual({ tauxHoraire: 14 })
  })

  it.each([
    { etat: 'cut', texte: '{"été":' },
    { etat: 'replaced by his notes', texte: '{"2024-05-21":"Panne"}' },
  ])('saving a profile keeps the others; when they are $etat, the driver is told once', async ({ texte }) => {
    const annonces = noterEvenements()
    const grille = salaire.creerSalaireParDefaut()
    await salaire.sauvegarderProfil('été', grille, CARTE)
    await salaire.sauvegarderProfil('hiver', grille, CARTE)
    await salaire.sauvegarderProfil('été', { ...grille, tauxHoraire: 15 }, CARTE)
    await salaire.supprimerProfil('hiver', CARTE)
    const profils = { été: { ...grille, tauxHoraire: 15 } }
    expect(await salaire.chargerProfilsSalaire(CARTE)).toEqual(profils)

    await hostBridge.writeBinaryFile(fichier('salaire-profiles.json'), new TextEncoder().encode(texte))
    for (let visite = 0; visite < 2; visite++) expect(await salaire.chargerProfilsSalaire(CARTE)).toEqual({})
    expect(annonces).toEqual([{ nom: 'velmora:files-restored', detail: { fichiers: ['salaire-profiles.json'] } }])
    await salaire.sauvegarderProfil('neuf', grille, CARTE)
    expect(await salaire.chargerProfilsSalaire(CARTE)).toEqual({ neuf: grille })
    const [copie] = await hostBridge.listFiles(
      `${bridge.dossier}/exports/${CARTE}`,
      'salaire-profiles_endommage_*.json',
    )
    expect(new TextDecoder().decode(await hostBridge.readBinaryFile(fichier(copie as string)))).toBe(texte)
  })
})

/** The program on a Windows desktop: window, notification area, dialogs, secrets and registry. */
import { once } from 'node:events'
import { mkdir, readFile, rm } from 'node:fs/promises'
import { userInfo } from 'node:os'
import { join } from 'node:path'
import { setTimeout as patienter } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { expect, it, onTestFinished } from 'vitest'
import { ANCIENNE_APPLICATION, ecrireFichiers } from '../installations'
import { demarrerProgramme } from '../programme'
import { wine } from './ordinateur'

const pages = fileURLToPath(new URL('../program/page', import.meta.url))
const [largeur, hauteur] = [1280, 800]
const EXPLORATEUR = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Explorer'
const programme = await demarrerProgramme({ pages, largeur, hauteur })
const { page, dossier, ecran, processus } = programme
const windows = programme.windows!

const fenetre = () => windows.edge.etats.at(-1)!
const attendreFenetre = (etat: Partial<ReturnType<typeof fenetre>>) => expect.poll(fenetre).toMatchObject(etat)
/** Places of the mouse, from the lower right corner of the screen. */
const ICONE = [10, 10]
const MENU = { ouvrir: [130, 101], demarrage: [130, 75], quitter: [130, 32] }
const cliquer = ([x, y]: number[], bouton = '1') =>
  ecran.xdotool('mousemove', String(largeur - x!), String(hauteur - y!), 'sleep', '0.3', 'click', bouton)
async function choisir(ligne: keyof typeof MENU) {
  await cliquer(ICONE, '3')
  await patienter(1000)
  await cliquer(MENU[ligne])
}
/** Presses keys until a dialog has opened and taken them. */
async function repondre<T>(reponse: Promise<T>, ...touches: string[]): Promise<T> {
  await patienter(4000)
  await ecran.xdotool('key', '--delay', '100', ...touches)
  return reponse
}

it('shows its window when the first page is ready, and not before', async () => {
  await attendreFenetre({ visible: true, maximised: true, hasIcon: true })
  const { etats } = windows.edge
  expect(etats.filter(({ maximised }) => !maximised).map(({ left }) => left)).toContain(-30_000)
})

it('keeps its key in the store of Windows', async () => {
  await page.evaluate(() => hostBridge.credentials.set('jeton', 'é'))
  expect(await page.evaluate(() => hostBridge.credentials.get('jeton'))).toBe('é')
  expect(JSON.parse(await readFile(join(dossier, 'credentials.json'), 'utf8')).key).toBe('system')
})

it('finds what the earlier application left, and knows a file in capitals too', async () => {
  const local = join(process.env.WINEPREFIX!, `drive_c/users/${userInfo().username}/AppData/Local`)
  onTestFinished(() => rm(join(local, 'Ostrevane'), { recursive: true }))
  await ecrireFichiers(local, ANCIENNE_APPLICATION)
  expect(await page.evaluate(() => hostBridge.checkWindowsAppData())).toMatch(/\\AppData\\Local\\Ostrevane$/)

  // The consent to statistics is none of the pages' settings, whatever they call the file.
  const lus = await page.evaluate(async () => {
    const dossier = await hostBridge.getAppDataPath()
    await hostBridge.writeJsonFile(`${dossier.toUpperCase()}/PARAMETRES.json`, { accepteStatistiques: true })
    return hostBridge.readJsonFile(`${dossier}\\parametres.json`)
  })
  expect(lus).toEqual({ accepteStatistiques: false })
})

it('prints', async () => {
  const debut = await page.evaluate(async () => {
    const octets = (await hostBridge.generatePdfFromHtml('<h1>Velmora</h1>')) as Uint8Array
    return new TextDecoder('latin1').decode(octets.subarray(0, 5))
  })
  expect(debut).toBe('%PDF-')
})

it('asks where to save, and what to do', async () => {
  // Many keep their documents in the cloud's folder.
  const documents = 'C:\\users\\OneDrive\\Documents'
  await mkdir(join(process.env.WINEPREFIX!, 'drive_c/users/OneDrive/Documents'), { recursive: true })
  await wine(['reg', 'add', `${EXPLORATEUR}\\User Shell Folders`, '/v', 'Personal', '/d', documents, '/f'])
  const fichier = page.evaluate(() =>
    hostBridge.showSaveDialog({ defaultPath: 'a.xlsx', filters: [{ name: 'Excel', extensions: ['xlsx'] }] }),
  )
  expect(await repondre(fichier, 'Return')).toEqual({ canceled: false, filePath: `${documents}\\a.xlsx` })
  const abandon = page.evaluate(() => hostBridge.showOpenDialog({ properties: ['openDirectory'] }))
  await patienter(4000)
  await programme.demarrerEncore() // brings the window forward, and the dialog in front of it
  expect(await repondre(abandon, 'Escape')).toEqual({ canceled: true, filePaths: [] })
  const question = page.evaluate(() =>
    hostBridge.showMessageBox({ message: 'Supprimer ?', buttons: ['Oui', 'Non'], defaultId: 1, cancelId: 1 }),
  )
  expect(await repondre(question, 'Tab', 'Return')).toEqual({ response: 0 })
})

it('grows again when it was made too small, and stays on the screen', async () => {
  await cliquer([26, hauteur - 8]) // back to its normal size
  await attendreFenetre({ left: 40, right: 1240 })
  const tirer = ['mousemove', '42', '400', 'mousedown', '1', 'sleep', '0.2', 'mousemove', '500', '400', 'sleep', '0.2']
  await ecran.xdotool(...tirer, 'mousemove', '900', '400', 'sleep', '0.2', 'mouseup', '1')
  await attendreFenetre({ left: 480, right: 1280 })
  await ecran.xdotool('mousemove', '700', '8', 'click', '--repeat', '2', '1')
  await attendreFenetre({ maximised: true })
})

it('lives on in the notification area, from where its window comes back', async () => {
  const rappels = {
    icone: () => cliquer(ICONE),
    menu: () => choisir('ouvrir'),
    notification: async () => {
      await page.evaluate(() => hostBridge.showSystemNotification({ title: 'Support', body: 'Nouveau message' }))
      await windows.cliquerNotification()
    },
    secondDemarrage: async () => expect(await programme.demarrerEncore()).toBe(0),
  }
  for (const rappeler of Object.values(rappels)) {
    await cliquer([10, hauteur - 8]) // closes the window
    await attendreFenetre({ visible: false })
    await rappeler()
    await attendreFenetre({ visible: true, maximised: true })
  }
})

it('starts at login when its user wants that', async () => {
  const reglages = () => page.evaluate(() => hostBridge.tray.getSettings())
  await choisir('demarrage')
  await expect.poll(reglages).toMatchObject({ autostart: true })
  expect(await windows.lireDemarrage()).toMatch(/Velmora-\w+ +REG_SZ +".*node\.exe" .*start\.js"/)
  await choisir('demarrage')
  await expect.poll(reglages).toMatchObject({ autostart: false })
  expect(await windows.lireDemarrage()).not.toMatch(/Velmora/)
})

it('ends when its user wants that', async () => {
  const fin = once(processus, 'exit')
  await choisir('quitter')
  expect(await fin).toEqual([0, null])
})

import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { mkdir, mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { type Browser, chromium, type Page } from 'playwright-core'
import { type Bureau, demarrerBureau } from './bureau'
import { demarrerEcran, type Ecran } from './ecran'
import { arreterAvecLeTest } from './finDeTest'
import { demarrerWindows, type OrdinateurWindows } from './windows/ordinateur'

export interface OptionsProgramme {
  /** What to start, with its arguments; by default the built program. */
  commande?: readonly [programme: string, ...args: string[]]
  /** User-data folder, to start on prepared data; by default a new one, removed at the end. */
  dossier?: string
  /** Pages to show in place of the program's own: a folder with an index.html. */
  pages?: string
  /** Added to the program's environment, such as `{ LANG: 'de_DE.UTF-8' }`. */
  env?: Record<string, string>
  /** Called right before the program starts. */
  avantDepart?: () => void
  largeur?: number
  hauteur?: number
}

/** The running program on a desktop of its own. */
export interface Programme {
  /** The program's page, loaded and on the screen. */
  page: Page
  /** User-data folder. */
  dossier: string
  /** Home folder of the pretended user, with his downloads. */
  maison: string
  /** Notifications, the tray's menu and the commands that the program called. */
  bureau: Bureau
  /** The whole screen, pointer and keyboard. */
  ecran: Ecran
  /** Only where the tests run the program under Windows. */
  windows: OrdinateurWindows | null
  processus: ChildProcess
  /** All that the program has written to its console. */
  console(): string
  /** Starts the program once more beside the running one; answers the exit code. */
  demarrerEncore(): Promise<number | null>
  /** Does what ends the program and starts it anew; answers its new page. */
  suivre(depart: () => Promise<unknown>): Promise<Page>
  arreter(): Promise<void>
}

const racine = fileURLToPath(new URL('..', import.meta.url))
const START = join(racine, 'out/main/start.js')
const COMMANDE = [process.execPath, '--enable-source-maps', START] as const

/**
 * Starts the built program (`node scripts/build.mjs`) with a screen, a message bus and folders of its own, so that
 * several run side by side. In a test file everything ends by itself: call it in a test, or at the top of the file.
 */
export async function demarrerProgramme(options: OptionsProgramme = {}): Promise<Programme> {
  if (!existsSync(START)) throw new Error('The program is not built: node scripts/build.mjs')
  const maison = await mkdtemp(join(tmpdir(), 'velmora-programme-'))
  const dossier = options.dossier ?? join(maison, 'donnees')
  await mkdir(dossier, { recursive: true })
  const [bureau, ecran] = await Promise.all([demarrerBureau(), demarrerEcran(options)])
  const env = {
    ...process.env,
    LANG: 'fr_FR.UTF-8',
    ...bureau.env,
    ...ecran.env,
    HOME: maison,
    XDG_CONFIG_HOME: join(maison, '.config'),
    VELMORA_USER_DATA: dossier,
    VELMORA_PAGES: options.pages ?? process.env.VELMORA_PAGES ?? '',
    VELMORA_DEBUG_PORT: '0',
    ...options.env,
  }
  const windows = process.env.VELMORA_TEST_WINDOWS ? await demarrerWindows(env, join(maison, 'console')) : null
  const [executable, ...args] = options.commande ?? windows?.commande(START) ?? COMMANDE
  const lancer = () =>
    windows?.lancer(executable, args) ?? spawn(executable, args, { env, stdio: ['ignore', 'pipe', 'pipe'] })

  // A start before this one may have left its own behind.
  await rm(fichierPort(dossier), { force: true })
  options.avantDepart?.()
  const processus = lancer()
  const tuer = () => processus.kill('SIGKILL')
  process.once('exit', tuer)
  let texte = ''
  for (const flux of [processus.stdout, processus.stderr]) flux?.on('data', (ecrit) => (texte += ecrit))

  const lireConsole = () => windows?.console() ?? texte

  let navigateur: Browser | undefined
  const terminer = async () => {
    process.removeListener('exit', tuer)
    if (processus.exitCode === null && processus.signalCode === null) {
      const fin = once(processus, 'exit')
      if (windows) await windows.demanderFin(executable)
      else processus.kill()
      if (!(await Promise.race([fin, attendre(10_000)]))) tuer()
      await fin
    }
    await navigateur?.close().catch(() => {})
    await windows?.arreter()
    await Promise.all([bureau.arreter(), ecran.arreter()])
    await rm(maison, { recursive: true, force: true, maxRetries: 5 })
  }
  let fin: Promise<void> | undefined
  const arreter = () => {
    fin ??= terminer()
    return fin
  }
  await arreterAvecLeTest(arreter)

  const ouvrirPage = async () => {
    navigateur = await rejoindre(dossier, processus)
    const page = await pageDuProgramme(navigateur)
    if (windows) windows.edge.onClose = () => void page.close({ runBeforeUnload: true })
    return page
  }

  try {
    const page = await ouvrirPage()
    while ((await ecran.fenetres()).length === 0) await attendre(10)
    return {
      page,
      dossier,
      maison,
      bureau,
      ecran,
      windows,
      processus,
      console: lireConsole,
      async demarrerEncore() {
        const [code] = await once(lancer(), 'exit')
        return code as number | null
      },
      async suivre(depart) {
        await rm(fichierPort(dossier), { force: true })
        await depart()
        return ouvrirPage()
      },
      arreter,
    }
  } catch (cause) {
    await arreter()
    throw new Error(`The program did not start:\n${lireConsole()}`, { cause })
  }
}

const fichierPort = (dossier: string) => join(dossier, 'chromium', 'DevToolsActivePort')

/** Attaches to the running program over the debugging port of its browser. An installer ends before what it starts. */
async function rejoindre(dossier: string, processus: ChildProcess): Promise<Browser> {
  while (!processus.exitCode) {
    const [port] = (await readFile(fichierPort(dossier), 'utf8').catch(() => '')).split('\n')
    if (port) return chromium.connectOverCDP(`http://127.0.0.1:${port}`, { noDefaults: true })
    await attendre(20)
  }
  throw new Error(`Exit code ${processus.exitCode}`)
}

async function pageDuProgramme(navigateur: Browser): Promise<Page> {
  const [contexte] = navigateur.contexts()
  const page = contexte?.pages()[0]
  if (!page) throw new Error('The program has no page')
  // Without a listener every question of the page would be answered at once, even whether the window may close.
  page.on('dialog', () => {})
  await page.waitForURL((adresse) => adresse.protocol.startsWith('http'))
  await page.waitForLoadState()
  await cesserDeSimulerLeFocus(page)
  return page
}

/**
 * Playwright makes every page believe that it is visible and focused, for as long as its own debugging session lasts.
 * Ours must know better: the program counts on a hidden window being hidden. There is no option for it.
 */
async function cesserDeSimulerLeFocus(page: Page): Promise<void> {
  const { _connection: connexion } = page as unknown as { _connection: { toImpl(page: Page): PageInterne } }
  const session = connexion.toImpl(page).delegate._mainFrameSession._client
  await session.send('Emulation.setFocusEmulationEnabled', { enabled: false })
}

interface PageInterne {
  delegate: { _mainFrameSession: { _client: { send(methode: string, options: object): Promise<void> } } }
}

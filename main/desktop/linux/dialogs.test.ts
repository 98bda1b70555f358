import { afterAll, beforeAll, expect, it } from 'vitest'
import { type Bureau, demarrerBureau } from '../../../test/bureau'
import { demarrerEcran } from '../../../test/ecran'
import { showMessageBox, showOpenDialog, showSaveDialog } from './dialogs'
import { XServer } from './xServer'

let bureau: Bureau
beforeAll(async () => {
  bureau = await demarrerBureau()
})
afterAll(() => bureau.arreter())

const parent = { frameId: 42 }

/** What the driver presses, and what the desktop's dialog then says. */
const ACCEPTING = { code: 0 }
const ESCAPE = { code: 1 }
const other = (label: string) => ({ code: 1, sortie: `${label}\n` })

it.each([
  { buttons: ['Remplacer', 'Annuler'], cancelId: 1, pressed: ACCEPTING, response: 0 },
  { buttons: ['Remplacer', 'Annuler'], cancelId: 1, pressed: ESCAPE, response: 1 },
  { buttons: ['Annuler', 'Remplacer'], cancelId: 0, defaultId: 1, pressed: ACCEPTING, response: 1 },
  { buttons: ['Annuler', 'Remplacer'], cancelId: 0, defaultId: 0, pressed: ESCAPE, response: 0 },
  { buttons: ['Un', 'Deux', 'Trois'], cancelId: 2, defaultId: 1, pressed: ACCEPTING, response: 1 },
  { buttons: ['Un', 'Deux', 'Trois'], cancelId: 2, defaultId: 1, pressed: other('Un'), response: 0 },
  { buttons: ['OK'], pressed: ESCAPE, response: 0 },
])('message box $buttons, cancel $cancelId: $pressed answers $response', async ({ pressed, response, ...options }) => {
  bureau.repondre('zenity', pressed)
  expect(await showMessageBox(parent, { message: 'Importer ?', ...options }, bureau.env)).toEqual({ response })
})

it('asks for files in front of the window, whatever the case of their extension', async () => {
  const filters = [{ name: 'Carte', extensions: ['ddd', 'c1b'] }]
  bureau.repondre('zenity', { sortie: '/home/été/carte.DDD\n' })
  expect(await showOpenDialog(parent, { filters }, bureau.env)).toEqual({
    canceled: false,
    filePaths: ['/home/été/carte.DDD'],
  })
  expect(bureau.commandes.at(-1)!.args).toEqual(
    expect.arrayContaining(['--attach=42', '--file-filter=Carte | *.[dD][dD][dD] *.[cC]1[bB]']),
  )
  expect(await showOpenDialog(parent, {}, bureau.env)).toEqual({ canceled: true, filePaths: [] })
  expect(await showSaveDialog(parent, { defaultPath: 'carte.c1b' }, bureau.env)).toEqual({ canceled: true })
  expect(bureau.commandes.at(-1)!.args).toContain('--filename=/home/été/carte.c1b') // where the last one was found
})

it('attaches the real choice of a file to the window, so that a click beside it does not hide it', async () => {
  const ecran = await demarrerEcran()
  const server = await XServer.open(ecran.env.DISPLAY)
  try {
    const window = server.newId()
    await server.request('CreateWindow', window, server.root, 0, 0, 1200, 800, 0, 0, 0, 0, {})
    await server.request('MapWindow', window)
    const chosen = showOpenDialog({ frameId: window }, { title: 'Choisir' }, { ...process.env, ...ecran.env })
    const attached = async () => {
      const windows = await server.readNumbers(server.root, '_NET_CLIENT_LIST')
      return Promise.all(windows.map((id) => server.readNumbers(id, 'WM_TRANSIENT_FOR')))
    }
    await expect.poll(attached, { timeout: 10_000 }).toEqual([[], [window]])
    await ecran.fermerFenetre('Choisir')
    expect(await chosen).toEqual({ canceled: true, filePaths: [] })
  } finally {
    server.close()
    await ecran.arreter()
  }
})

it('says what is missing when dialogs cannot be shown', async () => {
  await expect(showOpenDialog(parent, {}, { PATH: '/nowhere' })).rejects.toThrow('zenity')
})

import { execFileSync } from 'node:child_process'
import { once } from 'node:events'
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, it } from 'vitest'
import { demarrerProgramme } from '../programme'

const pages = fileURLToPath(new URL('page', import.meta.url))
/** Starting takes a second, and more on a busy computer. */
const attendre = <T>(valeur: () => T) => expect.poll(valeur, { timeout: 10_000 })

it('lives on in the tray, from where its window comes back as it was', async () => {
  const { page, bureau, demarrerEncore } = await demarrerProgramme({ pages })
  const attendreFenetre = (etat: 'visible' | 'hidden') =>
    attendre(() => page.evaluate(() => document.visibilityState)).toBe(etat)
  const compteur = () => page.evaluate(() => Number(document.querySelector('output')?.value))
  await attendreFenetre('visible')

  await page.evaluate(() => hostBridge.setInterfaceLanguage('de'))
  await attendre(() => bureau.zone.menu()).toBe(
    `Velmora öffnen
---
[ ] Automatisch starten
[x] Beim Einstecken einer Karte öffnen
---
Beenden`,
  )

  const avant = await compteur()
  const rappels = {
    icone: () => bureau.zone.cliquer(),
    menu: () => bureau.zone.choisir('Velmora öffnen'),
    notification: async () => {
      await page.evaluate(() => hostBridge.showSystemNotification({ title: 'Support', body: 'Nouveau message' }))
      bureau.notifications.at(-1)?.cliquer()
    },
    secondDemarrage: async () => expect(await demarrerEncore()).toBe(0),
  }
  for (const rappeler of Object.values(rappels)) {
    await page.evaluate(() => hostBridge.window.close())
    await attendreFenetre('hidden')
    await rappeler()
    await attendreFenetre('visible')
  }
  expect(await compteur()).toBeGreaterThan(avant)
})

it('quits for good, and makes room for a start that comes too early', async () => {
  const { bureau, processus, demarrerEncore, maison } = await demarrerProgramme({ pages })
  const attendreIcone = () => attendre(() => bureau.zone.aUneIcone()).toBe(true)
  await attendreIcone()

  const fin = once(processus, 'exit')
  await bureau.zone.choisir('Quitter')
  const suivant = demarrerEncore()
  expect((await fin)[0]).toBe(0)
  await attendreIcone()
  await bureau.zone.choisir('Quitter')
  expect(await suivant).toBe(0)
  expect(() => execFileSync('pgrep', ['-f', maison])).toThrow() // nothing of the program is left
})

it('says that it needs a screen', async () => {
  const demarrage = demarrerProgramme({ pages, env: { DISPLAY: ':977' } })
  await expect(demarrage).rejects.toThrow('Velmora n’a pas trouvé d’écran sur lequel s’afficher.')
})

it('says that it cannot use its folder', async () => {
  const demarrage = demarrerProgramme({ pages, env: { VELMORA_USER_DATA: '/dev/null/donnees' } })
  await expect(demarrage).rejects.toMatchObject({
    message: expect.stringContaining('/dev/null'),
    cause: new Error('Exit code 1'),
  })
})

it('prints what the page has built, opens addresses and asks questions', async () => {
  const { page, bureau, ecran, maison } = await demarrerProgramme({ pages })
  const pdf = await page.evaluate(async () => {
    const image = `data:image/png;base64,${'A'.repeat(1_500_000)}`
    const octets = await hostBridge.generatePdfFromHtml(`<img hidden src="${image}"><p>FIN é €`, { landscape: true })
    return [...octets]
  })
  const fichier = join(maison, 'releve.pdf')
  await writeFile(fichier, Uint8Array.from(pdf))
  expect(execFileSync('pdftotext', [fichier, '-'], { encoding: 'utf8' }).trim()).toBe('FIN é €')

  await page.evaluate(() => hostBridge.openExternalUrl('https://example.org/'))
  expect(bureau.commandes.at(-1)).toEqual({ commande: 'xdg-open', args: ['https://example.org/'] })
  await expect(page.evaluate(() => hostBridge.openExternalUrl('file:///bin/sh'))).rejects.toThrow('file:///bin/sh')

  bureau.repondre('zenity', { code: 0 })
  const question = { message: 'Importer ?', buttons: ['Annuler', 'Importer'], defaultId: 1, cancelId: 0 }
  expect(await page.evaluate((options) => hostBridge.showMessageBox(options), question)).toEqual({ response: 1 })
  // The page took no input behind the question, and takes it again now.
  await ecran.xdotool('key', 'b')
  await attendre(() => page.locator('#journal').textContent()).toMatch(/^b$/m)
})

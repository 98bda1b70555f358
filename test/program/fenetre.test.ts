import { execFileSync } from 'node:child_process'
import { readdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import type { Frame } from 'playwright-core'
import { describe, expect, it } from 'vitest'
import { demarrerProgramme } from '../programme'

const pages = fileURLToPath(new URL('page', import.meta.url))
const { page, ecran, bureau, dossier, maison } = await demarrerProgramme({ pages })

const etat = () => page.evaluate(() => `${document.visibilityState} ${document.hasFocus() ? 'focused' : 'not focused'}`)
const compteur = () => page.evaluate(() => Number(document.querySelector('output')?.value))
const montrer = async () => {
  await expect.poll(() => bureau.zone.aUneIcone()).toBe(true)
  await bureau.zone.cliquer()
  await expect.poll(etat).toBe('visible focused')
}

describe('the bridge', () => {
  it('is all that a page sees of the program, and only a page of its own', async () => {
    const ajouts = await page.evaluate(() => {
      const noms = Object.getOwnPropertyNames(globalThis)
      const ordinaire = document.body.appendChild(document.createElement('iframe')).contentWindow!
      return noms.filter((nom) => !(nom in ordinaire))
    })
    expect(ajouts).toEqual(['hostBridge'])
    expect(await page.evaluate(() => Object.isFrozen(hostBridge) && Object.isFrozen(hostBridge.window))).toBe(true)

    const integrer = (source: string): Promise<Frame> =>
      page
        .evaluateHandle((source) => {
          const cadre = document.createElement('iframe')
          if (source.startsWith('<')) cadre.srcdoc = source
          else cadre.src = source
          return new Promise<HTMLIFrameElement>((charge) => {
            cadre.onload = () => charge(cadre)
            document.body.append(cadre)
          })
        }, source)
        .then(async (cadre) => (await cadre.contentFrame())!)
    for (const etranger of ['<p>Un texte reçu', 'data:text/html,Un autre site']) {
      expect(await (await integrer(etranger)).evaluate(() => typeof hostBridge)).toBe('undefined')
    }
    const cadre = await integrer('/index.html?cadre')
    const refus = cadre.evaluate(() => hostBridge.setStatisticsConsent(true))
    await expect(refus).rejects.toThrow('Réglage de confidentialité non autorisé.')
  })

  it('keeps requests in order, whatever their length', async () => {
    const lus = await page.evaluate(async (fichier) => {
      const lectures: Promise<unknown>[] = []
      for (let tour = 0; tour < 6; tour++) {
        const texte = '🚚é'.repeat([1, 100_000, 300_000][tour % 3]!)
        void hostBridge.writeJsonFile(fichier, { tour, texte })
        lectures.push(hostBridge.readJsonFile(fichier))
      }
      const valeurs = (await Promise.all(lectures)) as { tour: number; texte: string }[]
      return valeurs.map(({ tour, texte }) => [tour, texte.length, texte.replaceAll('🚚é', '')])
    }, `${dossier}/ordre.json`)
    expect(lus).toEqual([3, 300_000, 900_000, 3, 300_000, 900_000].map((longueur, tour) => [tour, longueur, '']))

    await writeFile(`${dossier}/coupe.json`, `["${'é'.repeat(1e6)}"`)
    const coupe = page.evaluate((fichier) => hostBridge.readJsonFile(fichier), `${dossier}/coupe.json`)
    await expect(coupe).rejects.toThrow(`JSON invalide : ${dossier}/coupe.json (2000003 octets)`)
  })

  it('carries bytes both ways', async () => {
    const revenus = await page.evaluate(async (fichier) => {
      await hostBridge.writeBinaryFile(
        fichier,
        Uint8Array.from({ length: 300_000 }, (_, index) => index),
      )
      const octets = await hostBridge.readBinaryFile(fichier)
      return octets instanceof Uint8Array && octets.every((octet, index) => octet === index % 256) && octets.length
    }, `${dossier}/octets.bin`)
    expect(revenus).toBe(300_000)
  })
})

describe('the window', () => {
  it('hides when it is closed; its page knows, goes on and still reaches the program', async () => {
    await expect.poll(etat).toBe('visible focused')
    await ecran.fermerFenetre('Velmora')
    await expect.poll(etat).toBe('hidden not focused')
    expect(await ecran.fenetres()).toEqual([])

    const avant = await compteur()
    await expect.poll(compteur).toBeGreaterThan(avant + 3)
    expect(await page.evaluate(() => hostBridge.window.isMaximized())).toBe(true)
    await montrer()
    await expect.poll(() => page.evaluate(() => innerWidth)).toBe(1600)
  })

  it.each([
    { touches: Array(9).fill('ctrl+plus'), rapport: 3, largeur: 533 },
    { touches: ['ctrl+0'], rapport: 1, largeur: 1600 },
    { touches: Array(3).fill('ctrl+minus'), rapport: 0.5, largeur: 3200 },
    { touches: ['ctrl+KP_0'], rapport: 1, largeur: 1600 },
  ])('zooms the page to $rapport', async ({ touches, rapport, largeur }) => {
    await ecran.xdotool('key', ...touches)
    await expect.poll(() => page.evaluate(() => [devicePixelRatio, innerWidth])).toEqual([rapport, largeur])
  })

  it('leaves a page every key that is not its own', async () => {
    await ecran.xdotool('key', 'ctrl+plus', 'ctrl+0', 'ctrl+alt+plus', 'shift+Escape', 'ctrl+n')
    const journal = () => page.locator('#journal').textContent()
    await expect.poll(journal).toMatch(/\+\n(.*\n)*n\n/)
    expect((await journal())?.match(/^[+0]$/gm)).toEqual(['+'])
    expect(await ecran.fenetres()).toEqual(['Velmora'])
  })

  it('moves by its strip, which maximises it at a double click', async () => {
    const place = () => page.evaluate(() => [screenX, screenY, innerWidth, innerHeight])
    const tirer = ['mousedown', '1', 'sleep', '0.1', 'mousemove', '900', '300', 'sleep', '0.1', 'mouseup', '1']
    await ecran.xdotool('mousemove', '800', '10', ...tirer)
    await expect.poll(place).toEqual([300, 290, 1200, 800])
    await ecran.xdotool('mousemove', '700', '300', 'click', '--repeat', '2', '1')
    await expect.poll(place).toEqual([0, 0, 1600, 1000])
  })
})

describe('a page', () => {
  it('stays when a link leads out of the program, however it is clicked: the system opens it', async () => {
    const clics: Parameters<typeof page.click>[1][] = [{}, { button: 'middle' }, { modifiers: ['Control'] }]
    const ouverture = { commande: 'xdg-open', args: ['https://example.org/carte'] }
    for (const [rang, clic] of clics.entries()) {
      await page.click('#lien', clic)
      await expect.poll(() => bureau.commandes).toEqual(Array(rang + 1).fill(ouverture))
    }
    expect(await ecran.fenetres()).toEqual(['Velmora'])
    expect(page.url()).toBe('https://velmora/')
    expect(await compteur()).toBeGreaterThan(0)
  })

  it('has the browser’s menu for texts only, also where the page keeps the event to itself', async () => {
    const menus = await page.evaluate(() => {
      const place = document.createElement('p')
      place.innerHTML = '<input><input readonly><textarea></textarea><input type="radio"><a href="#">+</a>'
      place.addEventListener('contextmenu', (event) => event.stopPropagation())
      document.body.append(place)
      const click = { bubbles: true, cancelable: true }
      const isShown = [...place.children].map((child) => child.dispatchEvent(new MouseEvent('contextmenu', click)))
      place.remove()
      return isShown
    })
    expect(menus).toEqual([true, true, true, false, false])
  })

  it('hands texts over as downloads', async () => {
    await page.click('#telechargement')
    await page.click('#telechargement')
    const telechargements = () => readdir(join(maison, 'Downloads')).catch(() => [])
    await expect.poll(telechargements).toEqual(['releve (1).csv', 'releve.csv'])
  })

  it('waits for the user to answer its alert', async () => {
    const reponse = page.evaluate(() => alert('Numéro de carte invalide'))
    const tropTot = new Promise((resolve) => setTimeout(resolve, 500, 'waiting'))
    expect(await Promise.race([reponse, tropTot])).toBe('waiting')
    await ecran.xdotool('key', 'Return')
    await reponse
  })

  it('may reload, and finds the bridge again', async () => {
    await page.reload()
    expect(await page.evaluate(() => hostBridge.getAppDataPath())).toBe(dossier)
  })
})

it('has a new window after a crash of its Chromium', async () => {
  const options = ['--oldest', '--full', '--', `--user-data-dir=${join(dossier, 'chromium')}`]
  process.kill(Number(execFileSync('pgrep', options, { encoding: 'utf8' })), 'SIGKILL')
  await expect.poll(ecran.fenetres).toEqual([])
  await bureau.zone.choisir('Ouvrir Velmora')
  await expect.poll(ecran.fenetres, { timeout: 10_000 }).toEqual(['Velmora'])
})

it('comes back as bright as before when it was closed while minimised', async () => {
  // The crash has ended Playwright's session, too: it slows Chromium down enough to hide the fault.
  const champ = () => {
    const pixel = ['-window', 'root', '-crop', '1x1+100+197', '-depth', '8', 'rgb:-']
    return execFileSync('import', pixel, { env: { ...process.env, ...ecran.env } }).toString('hex')
  }
  // A crash can bring an older zoom back, which moves the field.
  await expect
    .poll(async () => {
      await ecran.xdotool('key', 'ctrl+0')
      return champ()
    })
    .toBe('ffffff')
  for (let fois = 0; fois < 7; fois++) {
    await bureau.zone.cliquer()
    await expect.poll(champ).toBe('ffffff')
    await ecran.minimiserFenetre('Velmora')
    await expect.poll(champ).toBe('000000')
    await ecran.fermerFenetre('Velmora')
    await expect.poll(ecran.fenetres).toEqual([])
    await attendre(300) // nobody wants it back sooner
  }
})

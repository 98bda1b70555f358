import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as attendre } from 'node:timers/promises'
import { CarteVirtuelle } from '../test/card/CarteVirtuelle'
import { carteDeTest, decalageJusquHier } from '../test/card/carteDeTest'
import { demarrerLecteurVirtuel } from '../test/card/lecteurVirtuel'
import { demarrerProgramme } from '../test/programme'
import { demarrerService } from '../test/service/ServiceVelmora'

const lecteur = await demarrerLecteurVirtuel()
const service = await demarrerService()
const carte = new CarteVirtuelle(carteDeTest({ generation: 2, decalage: decalageJusquHier(new Date()) }))
const env = { ...lecteur.env, ...service.env }

await (process.env.DISPLAY ? laisserEssayer() : montrer())
await lecteur.arreter()
process.exit()

/** The window belongs to whoever tries it; the Enter key takes the card out and puts it in again. */
async function laisserEssayer() {
  const donnees = mkdtempSync(join(tmpdir(), 'velmora-demo-'))
  const programme = spawn(process.execPath, ['--enable-source-maps', 'out/main/start.js'], {
    env: { ...process.env, ...env, VELMORA_USER_DATA: donnees },
    stdio: ['ignore', 'inherit', 'inherit'],
  })
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => programme.kill(signal))
  await lecteur.inserer(carte)
  console.log('The test card is in the reader. Press Enter to take it out, and again to put it back.')
  let inseree = true
  createInterface({ input: process.stdin }).on('line', () => {
    inseree = !inseree
    if (inseree) void lecteur.inserer(carte)
    else lecteur.retirer()
    console.log(inseree ? 'The card is in the reader.' : 'The card is out.')
  })
  await once(programme, 'exit')
  rmSync(donnees, { recursive: true, force: true })
}

/** Without a display it does what a driver would do, and leaves pictures of it. */
async function montrer() {
  const images = 'out/demo'
  rmSync(images, { recursive: true, force: true })
  mkdirSync(images, { recursive: true })
  const { page, ecran, arreter } = await demarrerProgramme({ env })
  let numero = 0
  const photographier = async (titre: string) => {
    await attendre(700) // until everything stands still
    const fichier = join(images, `${++numero} ${titre}.png`)
    await ecran.photographier(fichier)
    console.log(fichier)
  }

  const bouton = (nom: RegExp) => page.getByRole('button', { name: nom })

  await page.getByRole('heading', { name: 'Bienvenue' }).waitFor()
  await photographier('first start')
  await page.getByRole('combobox').first().selectOption({ index: 1 })
  await page.getByRole('combobox').last().selectOption({ index: 1 })
  await bouton(/^Valider/).click()
  await photographier('reader without card')
  await lecteur.inserer(carte)
  await bouton(/^Lire/).waitFor()
  await photographier('card noticed')
  await bouton(/^Lire/).click()
  await page.getByText('terminée').first().waitFor()
  await photographier('card read')
  for (const titre of ['Tableau de bord', 'Activités', 'Infractions']) {
    await page.getByRole('link', { name: titre }).click()
    await photographier(titre)
  }
  await arreter()
}

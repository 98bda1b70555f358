/**
 * Installs the package, starts it as an ordinary user, reads a card with it, and removes it again. For throw-away machines
 * and root only: node scripts/run.mjs scripts/package-check.ts [PACKAGE]
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chownSync, cpSync, existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { version } from '../package.json'
import { CarteVirtuelle } from '../test/card/CarteVirtuelle'
import { carteDeTest } from '../test/card/carteDeTest'
import { demarrerLecteurVirtuel } from '../test/card/lecteurVirtuel'
import { demarrerEcran } from '../test/ecran'
import { ecrireFichiers, installation } from '../test/installations'
import { demarrerProgramme } from '../test/programme'
import { apt } from './installation.mjs'

/** Nobody's number: a user without a login, groups or rights of any kind. */
const UTILISATEUR = 65534
const DELAI_MS = 60_000
const INSTALLATION = '/usr/lib/velmora-desktop'

const architecture = process.arch === 'x64' ? 'amd64' : process.arch
const [, , paquet = `out/velmora-desktop_${version}_${architecture}.deb`] = process.argv
const options = ['--assume-yes', '--no-install-recommends']

apt('update') // when it fails, what the package needs may be there already
if (apt('install', ...options, resolve(paquet)) !== 0) throw new Error('The package could not be installed')
try {
  verifierLicences()
  console.log('✓ the installed package has its licences')
  await demarrerCommeUtilisateur()
  console.log('✓ the installed package starts')
  await lireUneCarte()
  console.log('✓ the installed package reads a card')
} finally {
  if (apt('remove', ...options, 'velmora-desktop') !== 0) process.exitCode = 1
}
process.exit()

/** Of Node.js, the pages, their worker, the main process and its modules. */
function verifierLicences() {
  const licences = readFileSync('/usr/share/doc/velmora-desktop/copyright', 'utf8')
  for (const nom of ['Node.js', 'react-dom', 'exceljs', '@cantoo/pdf-lib', 'koffi']) {
    if (!licences.includes(nom)) throw new Error(`The installed package has no licence of ${nom}`)
  }
}

async function demarrerCommeUtilisateur() {
  const maison = mkdtempSync(join(tmpdir(), 'velmora-installe-'))
  chownSync(maison, UTILISATEUR, UTILISATEUR)
  const ecran = await demarrerEcran()
  const programme = spawn('velmora', [], {
    uid: UTILISATEUR,
    gid: UTILISATEUR,
    cwd: maison,
    env: { PATH: process.env.PATH, LANG: 'fr_FR.UTF-8', HOME: maison, ...ecran.env },
    stdio: 'inherit',
  })
  const fin = once(programme, 'exit')
  try {
    const reglages = join(maison, '.config/Velmora/parametres.json')
    const limite = Date.now() + DELAI_MS
    while (!existsSync(reglages) || !(await ecran.fenetres()).includes('Velmora')) {
      if (programme.exitCode !== null) throw new Error(`The installed program ended with code ${programme.exitCode}`)
      if (Date.now() > limite) throw new Error('The installed program shows no page')
      await attendre(100)
    }
  } finally {
    programme.kill()
    await fin
    await ecran.arreter()
    rmSync(maison, { recursive: true, force: true, maxRetries: 5 })
  }
}

/** With a copy of what was installed: in its own folder the program lets nobody drive its pages. */
async function lireUneCarte() {
  const dossier = mkdtempSync(join(tmpdir(), 'velmora-installe-'))
  const copie = join(dossier, 'copie')
  cpSync(`${INSTALLATION}/resources/app`, copie, { recursive: true })
  await ecrireFichiers(dossier, installation())
  const lecteur = await demarrerLecteurVirtuel()
  await lecteur.inserer(new CarteVirtuelle(carteDeTest()))
  const { page, arreter } = await demarrerProgramme({
    commande: [`${INSTALLATION}/velmora`, join(copie, 'out/main/start.js')],
    dossier,
    env: lecteur.env,
  })
  try {
    await page.getByRole('main').getByRole('button', { name: 'Lire la carte', exact: true }).click()
    await page.getByText('Vos activités sont à jour.').waitFor()
  } finally {
    await arreter()
    await lecteur.arreter()
    rmSync(dossier, { recursive: true, force: true, maxRetries: 5 })
  }
}

/**
 * Packs the built program for Debian and Ubuntu, with a Node.js of its own.
 *
 * Writes out/velmora-desktop_VERSION_ARCHITECTURE.deb, and adds it to out/site/, the folder that the update site serves.
 */
import { execFileSync } from 'node:child_process'
import { chmodSync, copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import manifeste from '../package.json'
import { chercherNode, copierProgramme, rassemblerLicences, type Systeme } from './package-program'
import { publier } from './package-site'

const ARCHITECTURES: Record<string, string | undefined> = { x64: 'amd64', arm64: 'arm64' }
const DOSSIER = 'usr/lib/velmora-desktop'
/** The program knows by the name of this folder that it is installed. */
const APPLICATION = `${DOSSIER}/resources/app`
const EXECUTABLE = `${DOSSIER}/velmora`
const MENU = `[Desktop Entry]
Type=Application
Name=Velmora
Comment=Read your driver card and check your driving and rest times
Comment[fr]=Lire sa carte conducteur et vérifier ses temps de conduite et de repos
Comment[de]=Fahrerkarte auslesen, Lenk- und Ruhezeiten prüfen
Comment[pl]=Odczyt karty kierowcy i kontrola czasu jazdy i odpoczynku
Comment[pt]=Ler o cartão de condutor e verificar os tempos de condução e repouso
Comment[es]=Leer la tarjeta de conductor y comprobar los tiempos de conducción y descanso
Exec=velmora
Icon=velmora-desktop
Terminal=false
Categories=Office;
StartupWMClass=Velmora
`

const { version, description } = manifeste
const architecture = ARCHITECTURES[process.arch]
if (!architecture) throw new Error(`There is no package for this processor: ${process.arch}`)
const systeme = `linux-${process.arch}` as Systeme

const racine = mkdtempSync(join(tmpdir(), 'velmora-paquet-'))
try {
  copierFichiers()
  const tailleKo = Number(execFileSync('du', ['-sk', racine], { encoding: 'utf8' }).split('\t')[0])
  ecrire('DEBIAN/control', fiche(chercherDependances(), tailleKo))
  const paquet = `out/velmora-desktop_${version}_${architecture}.deb`
  execFileSync('chmod', ['-R', 'u=rwX,go=rX', racine])
  execFileSync('dpkg-deb', ['--root-owner-group', '--build', racine, paquet], {
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  await publier({ fichier: paquet, platform: 'linux', arch: process.arch }, 'out/site')
  console.log(resolve(paquet))
} finally {
  rmSync(racine, { recursive: true, force: true })
}

function copierFichiers(): void {
  copierProgramme(join(racine, APPLICATION), systeme)
  copier(join(chercherNode(systeme), 'bin/node'), EXECUTABLE)
  ecrire('usr/share/doc/velmora-desktop/copyright', rassemblerLicences())
  copier('build/icon.png', 'usr/share/icons/hicolor/512x512/apps/velmora-desktop.png')
  ecrire('usr/share/applications/velmora-desktop.desktop', MENU)
  ecrire('usr/bin/velmora', `#!/bin/sh\nexec /${EXECUTABLE} /${APPLICATION}/out/main/start.js "$@"\n`)
  chmodSync(join(racine, 'usr/bin/velmora'), 0o755)
}

function copier(source: string, destination: string): void {
  mkdirSync(dirname(join(racine, destination)), { recursive: true })
  copyFileSync(source, join(racine, destination))
}

function ecrire(chemin: string, texte: string): void {
  mkdirSync(dirname(join(racine, chemin)), { recursive: true })
  writeFileSync(join(racine, chemin), texte)
}

/** The system's libraries that the executable calls. */
function chercherDependances(): string[] {
  const travail = mkdtempSync(join(tmpdir(), 'velmora-dependances-'))
  try {
    mkdirSync(join(travail, 'debian'))
    writeFileSync(join(travail, 'debian/control'), 'Source: velmora-desktop\n')
    const reponse = execFileSync('dpkg-shlibdeps', ['-O', join(racine, EXECUTABLE)], {
      cwd: travail,
      encoding: 'utf8',
      stdio: ['ignore', 'pipe', 'ignore'],
    })
    return reponse.trim().replace('shlibs:Depends=', '').split(', ')
  } finally {
    rmSync(travail, { recursive: true, force: true })
  }
}

/** The browser is only recommended: Ubuntu offers none that Velmora can use, and would refuse the whole package. */
function fiche(bibliotheques: readonly string[], tailleKo: number): string {
  return `Package: velmora-desktop
Version: ${version}
Architecture: ${architecture}
Maintainer: Velmora <contact@velmora.example>
Installed-Size: ${tailleKo}
Depends: ${[...bibliotheques, 'libpcsclite1', 'pcscd', 'zenity', 'xdg-utils', 'pkexec | policykit-1'].join(', ')}
Recommends: chromium | google-chrome-stable | microsoft-edge-stable, chromium-sandbox, chromium-l10n, fonts-noto-color-emoji
Section: misc
Priority: optional
Homepage: https://velmora.example
Description: ${description}
`
}

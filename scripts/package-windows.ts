/**
 * Packs the built program for Windows: out/Velmora-VERSION.exe, an installer, and its entry in out/site/, the folder that
 * the update site serves.
 */
import { resolve } from 'node:path'
import { version } from '../package.json'
import { VERSION_NODE } from './package-program'
import { publier } from './package-site'
import { ecrireInstallateur } from './windowsInstaller'

const installateur = `out/Velmora-${version}.exe`
const hotUpdate = `out/Velmora-${version}.pack`
await ecrireInstallateur({ installateur, hotUpdate, version })
await publier({ fichier: installateur, platform: 'win32', arch: 'x64', hotUpdate, node: VERSION_NODE }, 'out/site')
console.log(resolve(installateur))

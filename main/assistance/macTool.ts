/*
 * Brings the tool into the user's own Applications folder on macOS. When its executable is
 * missing, the pinned disk image is fetched and mounted, and the bundle is copied under a pending
 * name, checked, marked and only then renamed. Both ways then go through the signature check and
 * the relay options before the executable's path is answered.
 */
import { mkdir, rename, rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { statPath } from '../files/folders'
import { type AssistanceHost, execute } from './host'
import { configure } from './optionsFile'
import { providePinnedFile } from './pinnedFile'

/**
 * From the processor name the host gives to the one in the asset's name; one not listed is
 * refused.
 */
const ARCHITECTURES: Partial<Record<string, string>> = { x64: 'x86_64', arm64: 'aarch64' }

/** Installs the tool for this user, checks its signature and leads it to our relay; answers its executable. */
export async function prepareMacAssistance(host: AssistanceHost): Promise<string> {
  const architecture = ARCHITECTURES[host.facts.arch]
  if (!architecture) throw new Error('Architecture macOS non prise en charge.')
  const bundle = join(host.facts.home, 'Applications/Velmora Assistance/RustDesk.app')
  const executable = join(bundle, 'Contents/MacOS/RustDesk')
  // An existing executable skips the image and its digest, so the signature check below has to run
  // each time.
  if (!(await statPath(executable))) await install(host, architecture, bundle)
  await verifySignature(host, bundle)
  await configure(host)
  return executable
}

async function install(host: AssistanceHost, architecture: string, bundle: string): Promise<void> {
  const { settings, facts } = host
  const image = join(facts.userData, 'assistance', settings.version, architecture, 'RustDesk.dmg')
  await providePinnedFile(
    {
      asset: `rustdesk-${settings.version}-${architecture}.dmg`,
      file: image,
      unavailable: 'Téléchargement de RustDesk pour macOS impossible. Réessayez.',
      refused: 'Le fichier d’assistance macOS n’a pas pu être vérifié.',
    },
    settings,
  )

  const mount = join(dirname(image), 'mount')
  await mkdir(mount, { recursive: true })
  await mkdir(dirname(bundle), { recursive: true })
  // Outside the try block: when attaching fails, there is nothing to detach.
  await execute(host, '/usr/bin/hdiutil', ['attach', image, '-readonly', '-nobrowse', '-mountpoint', mount], 60_000)
  // Beside the final bundle, so the rename is a move within one folder.
  const staged = join(dirname(bundle), 'RustDesk.pending.app')
  try {
    await execute(host, '/usr/bin/ditto', [join(mount, 'RustDesk.app'), staged], 60_000)
    await verifySignature(host, staged)
    // As for anything from the network, macOS asks the driver before the tool first runs.
    const quarantine = `0083;${Math.floor(Date.now() / 1000).toString(16)};Velmora;`
    // Set before the rename, so the final name never shows an unmarked bundle. The second field is
    // the time in hexadecimal seconds: 1716388205 gives 664e016d.
    await execute(host, '/usr/bin/xattr', ['-w', 'com.apple.quarantine', quarantine, staged], 5000)
    await rename(staged, bundle)
  } catch (failure) {
    await rm(staged, { recursive: true, force: true })
    throw failure
  } finally {
    // A failed detach is only logged; thrown from here, it would hide the first failure or spoil a
    // finished installation.
    await execute(host, '/usr/bin/hdiutil', ['detach', mount], 30_000).catch((failure) => {
      console.warn('The assistance image stays mounted:', failure)
    })
  }
}

const verifySignature = (host: AssistanceHost, bundle: string) =>
  execute(host, '/usr/bin/codesign', ['--verify', '--deep', '--strict', bundle], 30_000)

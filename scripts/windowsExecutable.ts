/** Makes a program of its own out of Windows' Node.js: with a script inside, its own name and icon, and no console. */
import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, dirname, join } from 'node:path'
import { Data, NtExecutable, NtExecutableResource, Resource } from 'resedit'
import { toIconFile } from '../main/desktop/windows/icon'

const WITHOUT_CONSOLE = 2
const LANGUAGE = { lang: 1033, codepage: 1200 }
/** Types of resources. */
const [ICON, RAW, ICON_GROUP, VERSION, MANIFEST] = [3, 10, 14, 16, 24]
/** Node.js runs the script inside when a 1 follows. */
const FUSE = 'NODE_SEA_FUSE_fce680ab2cc467b6e072b8b5df1996b2:'

/** The newer look of Windows' dialogs, sharp on every screen, and paths of any length. */
const SETTINGS = `<?xml version="1.0" encoding="UTF-8" standalone="yes"?>
<assembly xmlns="urn:schemas-microsoft-com:asm.v1" manifestVersion="1.0">
  <trustInfo xmlns="urn:schemas-microsoft-com:asm.v3"><security><requestedPrivileges>
    <requestedExecutionLevel level="asInvoker" uiAccess="false"/>
  </requestedPrivileges></security></trustInfo>
  <compatibility xmlns="urn:schemas-microsoft-com:compatibility.v1"><application>
    <supportedOS Id="{8e0f7a12-bfb3-4fe8-b9a5-48fd50a15a9a}"/>
  </application></compatibility>
  <application xmlns="urn:schemas-microsoft-com:asm.v3"><windowsSettings>
    <dpiAwareness xmlns="http://schemas.microsoft.com/SMI/2016/WindowsSettings">PerMonitorV2</dpiAwareness>
    <longPathAware xmlns="http://schemas.microsoft.com/SMI/2016/WindowsSettings">true</longPathAware>
  </windowsSettings></application>
  <dependency><dependentAssembly><assemblyIdentity type="win32" name="Microsoft.Windows.Common-Controls"
    version="6.0.0.0" processorArchitecture="*" publicKeyToken="6595b64144ccf1df" language="*"/></dependentAssembly></dependency>
</assembly>`

export interface WindowsProgram {
  /** Node.js for Windows, and one of the same version for this computer. */
  node: string
  builder: string
  /** File of the CommonJS script that runs in place of what the arguments name. */
  script: string
  name: string
  version: string
  /** A PNG file. */
  icon: string
}

export function writeWindowsExecutable(file: string, program: WindowsProgram): void {
  const executable = NtExecutable.from(readFileSync(program.node), { ignoreCert: true })
  const resources = NtExecutableResource.from(executable)
  resources.entries = resources.entries.filter(
    ({ type }) => ![ICON, ICON_GROUP, VERSION, MANIFEST].includes(type as number),
  )
  const add = (type: number, id: string | number, bytes: Uint8Array) =>
    resources.entries.push({ ...LANGUAGE, type, id, bin: new Uint8Array(bytes).buffer })

  add(RAW, 'NODE_SEA_BLOB', prepare(program))
  add(MANIFEST, 1, Buffer.from(SETTINGS))
  const images = Data.IconFile.from(toIconFile(program.icon)).icons.map(({ data }) => data)
  Resource.IconGroupEntry.replaceIconsForResource(resources.entries, 1, LANGUAGE.lang, images)
  const about = Resource.VersionInfo.createEmpty()
  about.setFileVersion(program.version)
  about.setProductVersion(program.version)
  about.setStringValues(LANGUAGE, { FileDescription: program.name, ProductName: program.name })
  about.outputToResourceEntries(resources.entries)

  resources.outputResource(executable)
  executable.newHeader.optionalHeader.subsystem = WITHOUT_CONSOLE
  const bytes = Buffer.from(executable.generate())
  const fuse = bytes.indexOf(`${FUSE}0`)
  if (fuse < 0) throw new Error(`${program.node} cannot carry a script`)
  bytes.write('1', fuse + FUSE.length)
  writeFileSync(file, bytes)
}

/** The script in the form in which Node.js looks for it inside its own executable. */
function prepare({ builder, script }: WindowsProgram): Buffer {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-executable-'))
  try {
    const [output, settings] = [join(folder, 'blob'), join(folder, 'settings.json')]
    // The executable keeps the script's name as it stands here: from its own folder, that tells nobody where it was built.
    writeFileSync(settings, JSON.stringify({ main: basename(script), output, disableExperimentalSEAWarning: true }))
    execFileSync(builder, ['--experimental-sea-config', settings], { cwd: dirname(script), stdio: 'ignore' })
    return readFileSync(output)
  } finally {
    rmSync(folder, { recursive: true, force: true })
  }
}

/** Packages that npm refuses to install on this computer, such as Node.js for Windows. */
import { execFileSync } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { extract } from 'tar'

/** They stay there for the next time. */
export const packedModules = fileURLToPath(new URL('../node_modules/.cache/velmora', import.meta.url))

/**
 * Folder with the files of the package, which lie below `packedModules` as if they were installed there. One with another
 * digest is refused.
 */
export function fetchPackedModule(name: string, version: string, digest: string): string {
  const folder = join(packedModules, name)
  if (readVersion(folder) === version) return folder
  mkdirSync(dirname(folder), { recursive: true })
  const work = mkdtempSync(join(packedModules, 'new-'))
  try {
    const args = ['pack', `${name}@${version}`, '--json', `--pack-destination=${work}`]
    const [{ filename, integrity }] = JSON.parse(
      execFileSync('npm', args, { encoding: 'utf8', stdio: ['ignore', 'pipe', 'inherit'] }),
    )
    if (integrity !== digest) throw new Error(`${name} ${version} is not the package that it was`)
    const content = join(work, 'content')
    mkdirSync(content)
    extract({ file: join(work, filename), cwd: content, strip: 1, sync: true })
    rmSync(folder, { recursive: true, force: true })
    renameSync(content, folder)
  } finally {
    rmSync(work, { recursive: true })
  }
  return folder
}

function readVersion(folder: string): string | null {
  const manifest = join(folder, 'package.json')
  return existsSync(manifest) ? JSON.parse(readFileSync(manifest, 'utf8')).version : null
}

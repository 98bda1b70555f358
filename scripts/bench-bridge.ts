import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { createChromiumWindow } from '../main/desktop/chromium/window'
import { readFacts } from '../main/desktop/linux/facts'
import { openFrameCatcher } from '../main/desktop/linux/frame'
import { historiqueVille } from '../test/demo/historiqueVille'
import { demarrerEcran } from '../test/ecran'

/** Prints how long messages of three sizes take over the bridge, beside what `JSON.parse` takes of the same text. */
const RECORDS = Object.values(historiqueVille(4)).flat()
const TAILLES: Record<string, unknown> = {
  '1 kB': prendre(1e3),
  '1 MB': prendre(1e6),
  '20 MB': prendre(20e6),
}

/** Reads each value and writes it back; the check after the reading tells the main process that the value has come. */
const PAGE = `<script type="module">
  for (const taille of ${JSON.stringify(Object.keys(TAILLES).flatMap((taille) => Array(5).fill(taille)))}) {
    const valeur = await hostBridge.readJsonFile(taille)
    void hostBridge.checkPathExists(taille)
    await hostBridge.writeJsonFile(taille, valeur)
  }
  hostBridge.window.close()
</script>`

const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
await writeFile(join(dossier, 'index.html'), PAGE)
const ecran = await demarrerEcran()
const programFolder = fileURLToPath(new URL('../out/main', import.meta.url))
const facts = { ...readFacts({ ...process.env, ...ecran.env, VELMORA_USER_DATA: dossier }), programFolder }

const mesures: { taille: string; versPage: number; versPrincipal: number }[] = []
let depart = 0
let arrivee = 0
let terminer = () => {}
const fin = new Promise<void>((resolve) => {
  terminer = resolve
})
const request = async (channel: string, args: unknown[]) => {
  const taille = args[0] as string
  if (channel === 'read-json-file') {
    depart = performance.now()
    return TAILLES[taille]
  }
  if (channel === 'check-path-exists') arrivee = performance.now()
  if (channel === 'write-json-file') {
    mesures.push({ taille, versPage: arrivee - depart, versPrincipal: performance.now() - arrivee })
  }
  if (channel === 'window:close') terminer()
  return true
}
const { platform, arch, versions } = facts
const window = await createChromiumWindow(
  {
    title: 'Velmora',
    width: 1200,
    height: 800,
    minWidth: 800,
    minHeight: 600,
    icon: fileURLToPath(new URL('../build/icon.png', import.meta.url)),
    frame: 'none',
    bridge: { constants: { platform, arch, versions }, request, message: () => {} },
    pages: { folder: dossier },
  },
  {
    facts,
    openFrameCatcher: () => openFrameCatcher(facts.environment.DISPLAY),
    openAddress: async () => {},
    displayLost: () => {},
    whileStarting: () => {},
  },
)
await window.loadPages()
await fin

for (const [taille, valeur] of Object.entries(TAILLES)) {
  const texte = JSON.stringify(valeur)
  const analyses = Array.from({ length: 5 }, () => {
    const debut = performance.now()
    JSON.parse(texte)
    return performance.now() - debut
  })
  const siennes = mesures.filter((mesure) => mesure.taille === taille)
  const [versPage, versPrincipal, analyse] = [
    mediane(siennes.map((mesure) => mesure.versPage)),
    mediane(siennes.map((mesure) => mesure.versPrincipal)),
    mediane(analyses),
  ]
  console.log(`${taille}: to the page ${versPage} ms, from the page ${versPrincipal} ms, JSON.parse ${analyse} ms`)
}

await window.close()
await ecran.arreter()
await rm(dossier, { recursive: true, force: true })

/** As many records of a busy driver as fill that many characters. */
function prendre(caracteres: number): unknown[] {
  const parRecord = JSON.stringify(RECORDS).length / RECORDS.length
  return RECORDS.slice(0, Math.ceil(caracteres / parRecord))
}

function mediane(valeurs: number[]): string {
  const milieu = valeurs.toSorted((a, b) => a - b)[Math.floor(valeurs.length / 2)] ?? Number.NaN
  return milieu.toFixed(milieu < 10 ? 1 : 0)
}

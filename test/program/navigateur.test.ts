import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../dossier'
import { demarrerProgramme } from '../programme'

const pages = fileURLToPath(new URL('page', import.meta.url))

/** What a real browser does under each of the two policies with which a company forbids to drive it. */
const INTERDITS = {
  'google-chrome': `#!/bin/sh
echo 'DevTools remote debugging is disallowed by the system admin.' >&2
exec /bin/sleep 60
`,
  'microsoft-edge': `#!${process.execPath}
const { createReadStream, writeSync } = require('node:fs')
const reponses = {
  'Browser.getVersion': { result: { product: 'Edg/156.0' } },
  'Target.getTargets': { result: { targetInfos: [{ type: 'page', targetId: '1' }] } },
  'Target.attachToTarget': { error: { message: 'Not allowed' } },
}
createReadStream(null, { fd: 3 }).on('data', (messages) => {
  for (const message of String(messages).split('\\0').filter(Boolean)) {
    const { id, method } = JSON.parse(message)
    writeSync(4, JSON.stringify({ id, ...reponses[method] }) + '\\0')
  }
})
`,
}

async function installerInterdits(): Promise<string> {
  const dossier = join(await creerDossierTest(), 'bin')
  await mkdir(dossier)
  for (const [nom, script] of Object.entries(INTERDITS)) await writeFile(join(dossier, nom), script, { mode: 0o755 })
  return dossier
}

it('takes the next browser when a company forbids to drive one, for the reports too', async () => {
  const PATH = `${await installerInterdits()}:${process.env.PATH}`
  const { page } = await demarrerProgramme({ pages, env: { PATH, VELMORA_CHROMIUM: '' } })
  const pdf = await page.evaluate(() => hostBridge.generatePdfFromHtml('<p>Relevé'))
  expect(Buffer.from(Object.values(pdf)).toString('latin1')).toMatch(/^%PDF/)
})

it('says in the driver’s language that his company forbids all of them', async () => {
  const env = { PATH: await installerInterdits(), VELMORA_CHROMIUM: '', LANG: 'pl_PL.UTF-8' }
  // Without the program for dialogs the text stands in the console.
  await expect(demarrerProgramme({ pages, env })).rejects.toMatchObject({
    message: expect.stringContaining('Twoja firma nie pozwala programom sterować zainstalowaną przeglądarką'),
    cause: new Error('Exit code 1'),
  })
})

import { execFileSync } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { readFacts } from '../linux/facts'
import { Printer } from './print'

let folder: string
let printer: Printer

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'velmora-test-'))
  printer = new Printer({ ...readFacts(process.env), temporary: folder })
})
afterAll(async () => {
  await printer.close()
  await rm(folder, { recursive: true })
})

/** The printed document as its readers see it: paper, text, and colour of the middle of the first page. */
async function print(html: string, landscape = false) {
  const file = join(folder, `${landscape}-${html.length}.pdf`)
  await writeFile(file, await printer.print(html, { landscape }))
  const run = (program: string, ...args: string[]) => execFileSync(program, args, { encoding: 'utf8' })
  const [, width, height, paper] = /Page size:\s+([\d.]+) x ([\d.]+) pts \((.*)\)/.exec(run('pdfinfo', file))!
  run('pdftoppm', '-png', '-singlefile', '-r', '20', file, file)
  return {
    paper: `${paper} ${Number(width) > Number(height) ? 'landscape' : 'portrait'}`,
    text: run('pdftotext', file, '-').trim(),
    colour: run(
      'convert',
      `${file}.png`,
      '-gravity',
      'center',
      '-crop',
      '1x1+0+0',
      '-format',
      '%[hex:u.p{0,0}]',
      'info:',
    ),
  }
}

/** Mostly one embedded picture, as the reports with a logo are. */
const report = (size: number) => `<!doctype html>
  <body style="margin: 0; background: #2E5FA3">
    <img hidden src="data:image/png;base64,${'A'.repeat(size)}">
    <p>FIN é €`

it('prints large documents whole, with their colours, several at once', { timeout: 20_000 }, async () => {
  const [portrait, landscape] = await Promise.all([print(report(2_500_000)), print(report(10), true)])
  expect(portrait).toEqual({ paper: 'A4 portrait', text: 'FIN é €', colour: '2E5FA3' })
  expect(landscape).toEqual({ paper: 'A4 landscape', text: 'FIN é €', colour: '2E5FA3' })
})

it('fails when the page is lost, and prints the next document', { timeout: 20_000 }, async () => {
  const leaving = '<script>window.close()</script><p>Parti</p>'
  await expect(printer.print(leaving, { landscape: false })).rejects.toThrow()
  expect(await print('<p>Suivant')).toMatchObject({ text: 'Suivant' })
})

it('prints a document that asks something', { timeout: 20_000 }, async () => {
  const asking = '<body><script>alert("?"); document.body.append(confirm("?") ? "Oui" : "Non")</script>'
  expect(await print(asking)).toMatchObject({ text: 'Oui' })
})

it('starts again after its Chromium ended, and leaves nothing behind', { timeout: 20_000 }, async () => {
  await printer.close()
  expect(await print('<p>Encore')).toMatchObject({ text: 'Encore' })
  await printer.close()
  expect(readdirSync(folder).filter((name) => name.startsWith('velmora-print-'))).toEqual([])
})

import { execFileSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { COUPURE } from '../../../shared/coupure'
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
  const facts = run('pdfinfo', file)
  const [, width, height, paper] = /Page size:\s+([\d.]+) x ([\d.]+) pts \((.*)\)/.exec(facts)!
  run('pdftoppm', '-png', '-singlefile', '-r', '20', file, file)
  return {
    paper: `${paper} ${Number(width) > Number(height) ? 'landscape' : 'portrait'}`,
    title: /Title: +(.*)/.exec(facts)?.[1],
    tagged: /Tagged: +(.*)/.exec(facts)?.[1],
    faces: [...new Set(run('pdffonts', file).match(/(?<=^\w+\+)\S+/gm))],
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

it('prints large documents whole, with their colours, several at once', async () => {
  const [portrait, landscape] = await Promise.all([print(report(2_500_000)), print(report(10), true)])
  expect(portrait).toMatchObject({ paper: 'A4 portrait', text: 'FIN é €', colour: '2E5FA3' })
  expect(landscape).toMatchObject({ paper: 'A4 landscape', text: 'FIN é €', colour: '2E5FA3' })
})

it('fails when the page is lost, and prints the next document', async () => {
  const leaving = '<script>window.close()</script><p>Parti</p>'
  await expect(printer.print(leaving, { landscape: false })).rejects.toThrow()
  expect(await print('<p>Suivant')).toMatchObject({ text: 'Suivant' })
})

const ANTA = readFileSync('node_modules/@fontsource/anta/files/anta-latin-400-normal.woff2', 'base64')

/** Months that show on paper only, in a face of their own, each with a comment that makes it as long as asked. */
const list = (months: readonly string[], size: number) => `<!doctype html>
  <title>Liste</title>
  <style>
    @font-face { font-family: Anta; src: url(data:font/woff2;base64,${ANTA}) }
    p { font-family: Anta; break-before: page }
    @media screen { p { display: none } }
  </style>
  <body class="liste">${months.map((month) => `<p>${month}</p><!--${'-'.repeat(size)}-->`).join(COUPURE)}`

it('prints a long document part by part, each in its place, and two at once', async () => {
  const months = Array.from({ length: 10 }, (_, i) => `mois ${i}`)
  const later = months.map((month) => `${month} bis`)
  const printed = await Promise.all([print(list(months, 300_000)), print(list(later, 300_001), true)])
  expect(printed.map(({ text }) => text.split(/\s*\f/))).toEqual([months, later])
  for (const { title, tagged, faces } of printed) {
    expect([title, tagged, faces]).toEqual(['Liste', 'no', ['Anta-Regular']])
  }
  expect(await print(list(months, 3))).toMatchObject({ title: 'Liste', tagged: 'yes', text: printed[0]!.text })
})

it('fails as a whole when a part is lost', async () => {
  const months = ['mai', 'juin<script>window.close()</script>', 'juillet', 'août', 'septembre']
  await expect(printer.print(list(months, 500_000), { landscape: false })).rejects.toThrow()
  expect(await print('<p>Suivant')).toMatchObject({ text: 'Suivant' })
})

it('prints a document that asks something', async () => {
  const asking = '<body><script>alert("?"); document.body.append(confirm("?") ? "Oui" : "Non")</script>'
  expect(await print(asking)).toMatchObject({ text: 'Oui' })
})

it('starts again after its Chromium ended, and leaves nothing behind', async () => {
  await printer.close()
  expect(await print('<p>Encore')).toMatchObject({ text: 'Encore' })
  await printer.close()
  expect(readdirSync(folder).filter((name) => name.startsWith('velmora-print-'))).toEqual([])
})

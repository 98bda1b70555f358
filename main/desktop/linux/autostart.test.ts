import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { setLoginItem } from './autostart'
import { readFacts } from './facts'

it('starts the program at login exactly as it runs now, until it is switched off', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'velmora-login-'))
  const argv = process.argv
  onTestFinished(async () => {
    process.argv = argv
    await rm(folder, { recursive: true })
  })
  // A program that notes how it was started, in a folder whose name means something to shells and desktop files.
  const userData = join(folder, 'l’été 100 %f "x" $HOME `id` \\n')
  const program = join(folder, 'program.js')
  const noted = join(folder, 'noted')
  await writeFile(program, `require('fs').writeFileSync(process.argv[2], process.env.VELMORA_USER_DATA)`)
  process.argv = [process.execPath, program, noted]

  const facts = readFacts({ XDG_CONFIG_HOME: folder, VELMORA_USER_DATA: userData })
  const item = { name: 'Velmora', openAsHidden: true }
  await setLoginItem({ ...item, openAtLogin: true }, facts)
  const [file] = execFileSync('find', [join(folder, 'autostart'), '-name', '*.desktop'], { encoding: 'utf8' }).split(
    '\n',
  )
  execFileSync('gio', ['launch', file!])
  await expect.poll(() => existsSync(noted) && readFileSync(noted, 'utf8')).toBe(userData)

  await setLoginItem({ ...item, openAtLogin: false }, facts)
  expect(existsSync(file!)).toBe(false)
})

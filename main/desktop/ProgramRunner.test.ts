import { expect, it } from 'vitest'
import { programRunner } from './ProgramRunner'

it.each([
  {
    fin: 'success',
    code: 'process.stdout.write(process.argv[1])',
    attendu: { status: 0, output: '$HOME "a b"', errors: '' },
  },
  {
    fin: 'refusal',
    code: 'console.error("non"); process.exit(126)',
    attendu: { status: 126, output: '', errors: 'non\n' },
  },
])('tells how a program ended: $fin', async ({ code, attendu }) => {
  expect(await programRunner.run(process.execPath, ['-e', code, '$HOME "a b"'])).toEqual(attendu)
})

it('fails for a program that is missing or never ends', async () => {
  await expect(programRunner.run('/nowhere/program', [])).rejects.toThrow('ENOENT')
  await expect(programRunner.start('/nowhere/program', [])).rejects.toThrow('ENOENT')
  const endless = ['-e', 'setInterval(() => {}, 1000)']
  await expect(programRunner.run(process.execPath, endless, { timeoutMs: 300 })).rejects.toThrow()
})

/**
 * `npm test`: sets the machine up, then types, lint, unit tests and the tests of the running program.
 *
 * With `--package` also the installable package is built, installed, started and removed again, on a machine for tests.
 * Everything runs even after a failure; the last line counts the checks and tests that passed and failed.
 */
import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { installer, racine } from './installation.mjs'

installer({ tests: true })
// Debian keeps the card service and what `dpkg` needs where an ordinary user's PATH does not look.
process.env.PATH += ':/usr/sbin'

const bilan = { passed: 0, failed: 0 }
const node = (...args) =>
  new Promise((resoudre) => {
    spawn(process.execPath, args, { cwd: racine, stdio: ['ignore', 'inherit', 'inherit'] }).on('exit', resoudre)
  })

async function verifier(nom, ...args) {
  const reussi = (await node(...args)) === 0
  bilan[reussi ? 'passed' : 'failed']++
  console.log(`${reussi ? '✓' : '✗'} ${nom}`)
}

async function tester(projet) {
  const rapport = join(racine, 'out', `tests-${projet}.json`)
  rmSync(rapport, { force: true })
  const vitest = join(racine, 'node_modules/vitest/vitest.mjs')
  const code = await node(
    vitest,
    'run',
    `--project=${projet}*`,
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${rapport}`,
  )
  const { passed, failed } = compter(rapport)
  bilan.passed += passed
  // A file that does not load, or an error outside every test, fails the run without failing a test.
  bilan.failed += failed || (code === 0 ? 0 : 1)
}

function compter(rapport) {
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(rapport, 'utf8'))
    return { passed: numPassedTests, failed: numFailedTests }
  } catch {
    return { passed: 0, failed: 1 }
  }
}

mkdirSync(join(racine, 'out'), { recursive: true })
await verifier('types', 'scripts/types.mjs')
await verifier('lint', 'node_modules/@biomejs/biome/bin/biome', 'check', '--error-on-warnings')
await verifier('forgotten awaits', 'node_modules/oxlint/bin/oxlint')
await tester('unit')
construireSiBesoin()
await tester('program')
// Installs a package on the machine: only where somebody asks for it.
if (process.argv.includes('--package')) {
  await verifier('package', 'scripts/package.mjs')
  await verifier('installed package', 'scripts/run.mjs', 'scripts/package-check.ts')
}

console.log(`${bilan.passed} passed, ${bilan.failed} failed`)
process.exit(bilan.failed ? 1 : 0)

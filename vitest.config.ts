import react from '@vitejs/plugin-react'
import { defineConfig } from 'vitest/config'
import { define } from './vite.config.ts'

/** Newer versions of Node.js have a `localStorage` of their own, which would hide that of the tests' page. */
const execArgv = process.allowedNodeEnvironmentFlags.has('--webstorage') ? ['--no-webstorage'] : []

const unit = {
  exclude: ['test/{program,windows}/**', 'node_modules/**'],
  // A busy machine is slow; a test that hangs still ends.
  testTimeout: 60_000,
  hookTimeout: 30_000,
  expect: { poll: { timeout: 20_000 } },
}

/**
 * `unit`: beside the code, in Node.js (a page's test asks for jsdom in its first line). `unit-martinique`: what counts
 * hours, once more on a computer in another zone than the driver's. `program`: the running program. `windows`: the same
 * under Windows, which wine imitates; `npm test` leaves it out.
 */
export default defineConfig({
  define,
  plugins: [react()],
  test: {
    execArgv,
    projects: [
      {
        extends: true,
        test: {
          ...unit,
          name: 'unit',
          include: ['{shared,main,renderer,test,scripts}/**/*.test.{ts,tsx}'],
          env: { TZ: 'Europe/Paris', LANG: 'fr_FR.UTF-8' },
        },
      },
      {
        extends: true,
        test: {
          ...unit,
          name: 'unit-martinique',
          include: ['renderer/{duties,exports,home,timeline}/**/*.test.{ts,tsx}'],
          env: { TZ: 'America/Martinique', LANG: 'fr_FR.UTF-8' },
        },
      },
      {
        extends: true,
        test: {
          name: 'program',
          include: ['test/program/**/*.test.ts'],
          env: { TZ: 'Europe/Paris' },
          testTimeout: 120_000,
          hookTimeout: 60_000,
          // A busy machine is slow, and a condition that never comes true still ends the test.
          expect: { poll: { timeout: 20_000 } },
          maxWorkers: 3,
          // After the unit tests: together they would slow each other down.
          sequence: { groupOrder: 1 },
        },
      },
      {
        extends: true,
        test: {
          name: 'windows',
          include: ['test/windows/**/*.test.ts', 'test/program/accueil.test.ts'],
          globalSetup: 'test/windows/preparation.ts',
          env: { TZ: 'Europe/Paris', VELMORA_TEST_WINDOWS: '1' },
          testTimeout: 300_000,
          hookTimeout: 300_000,
          expect: { poll: { timeout: 60_000 } },
          // There is one desktop.
          fileParallelism: false,
          sequence: { groupOrder: 2 },
        },
      },
    ],
  },
})

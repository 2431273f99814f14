import { defineConfig } from 'vitest/config'
import { LongFilesFirst } from './tests/order.ts'

// Unit tests share a process, and its clock. Where there is summer time, more can go wrong.
process.env['TZ'] = 'Europe/Berlin'

export default defineConfig({
  oxc: { jsx: { runtime: 'automatic', importSource: 'preact' } },
  test: {
    reporters: ['./tests/reporter.ts'],
    sequence: { sequencer: LongFilesFirst },
    // Long enough for a busy machine: a test waits for the thing, not for a second.
    expect: { poll: { timeout: 30_000, interval: 25 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['**/*.test.ts'],
          exclude: ['**/*.browser.test.ts', 'node_modules/**', 'dist/**'],
          setupFiles: ['tests/console.ts'],
          isolate: false,
          // Starts sooner than processes do.
          pool: 'threads',
          // The client looks up `fetch` only once, so each file needs its own.
          server: { deps: { inline: [/@sentry/] } },
          testTimeout: 20_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['**/*.browser.test.ts'],
          exclude: ['node_modules/**', 'dist/**'],
          globalSetup: ['tests/testPages.ts'],
          setupFiles: ['tests/browser.ts'],
          env: { ASK_AGAIN: 'true', WITHOUT_REPORTS: 'true', TZ: 'UTC' },
          isolate: false,
          testTimeout: 60_000,
          hookTimeout: 60_000,
          // A starved browser may upset a try, and on a busy machine the next one, too. A fault fails all.
          retry: 2,
        },
      },
    ],
  },
})

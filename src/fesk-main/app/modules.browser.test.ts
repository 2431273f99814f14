// Checks that external modules are loaded in a real browser.
import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../../tests/browser'

const page = inPage<typeof import('./modules.testPage')>('src/fesk-main/app/modules.testPage.ts')

test('external modules are loaded by address, and a failure is passed on', async () => {
  expect(await page.loadOutsideModule()).toMatchObject({
    has: [true, true, true],
    failure: expect.stringContaining('missing.js'),
    own: ['own', 'own'],
    // Without this attribute the browser would hide the module's errors from us.
    crossOrigin: 'anonymous',
  })
  expect(takeConsole().join()).toContain('404')
})

test('an unknown package is empty, and the console says so once', async () => {
  expect(await page.loadUnknownPackage()).toEqual([{}, {}])
  expect(takeConsole()).toEqual([expect.stringContaining('"constructor"')])
})

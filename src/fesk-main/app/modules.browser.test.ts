import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../../tests/browser'

const page = inPage<typeof import('./modules.testPage')>('src/fesk-main/app/modules.testPage.ts')

test('modules from outside come by address, and tell when they fail', async () => {
  expect(await page.loadOutsideModule()).toMatchObject({
    has: [true, true, true],
    failure: expect.stringContaining('missing.js'),
    own: ['own', 'own'],
    // Else its errors would be hidden from us.
    crossOrigin: 'anonymous',
  })
  expect(takeConsole().join()).toContain('404')
})

test('a package that nobody provides is empty, and the console tells once', async () => {
  expect(await page.loadUnknownPackage()).toEqual([{}, {}])
  expect(takeConsole()).toEqual([expect.stringContaining('"constructor"')])
})

// Checks that texts can still change after the browser has translated the page.
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./translatedTexts.testPage')>(
  'src/model-runtime/binding/translatedTexts.testPage.ts',
)

test.each([false, true])(
  'on a page that the browser has translated, a changed label shows its new text (%s)',
  async inSteps => {
    expect(await page.changeLabels(inSteps)).toEqual([
      '[Play][!] [Buy][!] [Close][!]',
      'Pause[!] [Buy][!] [!]',
      'Play[[!]] [Buy][!] Open[!]',
    ])
  },
)

test('what a component draws beside a field that another script has wrapped finds its place', async () => {
  expect(await page.wrapField()).toEqual(['name fault mail send', 'name mail other send', 'send name mail'])
})

/*
 * Changes labels on a translated page through a test page module and compares the texts they show,
 * once for each value of `inSteps`.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./translatedTexts.testPage')>('src/model-runtime/translatedTexts.testPage.ts')

test.each([false, true])(
  'a label that changes on a translated page shows its new text, the others stay (%s)',
  async inSteps => {
    expect(await page.changeLabels(inSteps)).toEqual([
      '[Play][!] [Buy][!] [Close][!]', 'Pause[!] [Buy][!] [!]', 'Play[[!]] [Buy][!] Open[!]',
    ])
  },
)

import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./translatedTexts.testPage')>('src/model-runtime/translatedTexts.testPage.ts')

test.each([false, true])('on a translated page a label that changes shows its new text, and the others stay translated (%s)', async inSteps => {
  expect(await page.changeLabels(inSteps)).toEqual(['[Play][!] [Buy][!] [Close][!]', 'Pause[!] [Buy][!] [!]', 'Play[[!]] [Buy][!] Open[!]'])
})

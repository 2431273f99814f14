// Checks that texts can still change after the browser has translated the page.
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./translatedTexts.testPage')>(
  'src/model-runtime/binding/translatedTexts.testPage.ts',
)

test.each(['at once', 'in two steps', 'as Safari does'] as const)(
  'on a page that the browser has translated, a changed label shows its new text (%s)',
  async way => {
    expect(await page.changeLabels(way)).toEqual([
      '[Play\nit][!] [Buy][!] [Close][!]',
      'Pause[!] [Buy][!] [!]',
      'Play[[!]] [Buy][!] Open[!]',
    ])
  },
)

test.each(['at once', 'piece by piece'] as const)(
  'a text in which an extension has marked a word (%s) shows its new words alone',
  async way => {
    expect(await page.changeMarkedText(way)).toBe('<p>Costs 15 now<i>!</i></p>')
  },
)

test('a translated entry of a menu that closes at a click still has its link', async () => {
  expect(await page.closeMenu()).toBe(true)
})

test('what a component draws beside a field that another script has wrapped finds its place', async () => {
  expect(await page.wrapField()).toEqual(['name fault mail send', 'name mail other send', 'send name mail'])
})

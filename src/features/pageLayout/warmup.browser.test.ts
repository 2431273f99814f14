/*
 * Measures the server's markup in a real browser before the viewer takes over, which
 * `ssrWarmupOnly=true` allows by stopping at a "Standby" badge. Both tests first make the last
 * answer much longer than the others. One then lets the viewer start and compares the heights
 * before and after, the other looks for text that overflows its card.
 */
import { expect, test } from 'vitest'
import { exampleSite } from '../../../dev-host'
import { androidPhone, openPage, serve } from '../../../tests/browser'

const LONG = `<p class="font_8">${'A longer answer than anybody has designed. '.repeat(8)}</p>`

test.each([
  ['desktops', undefined],
  ['phones', androidPhone],
])('on %s, uneven cards and slides keep their heights until the viewer is there', async (_, device) => {
  const site = exampleSite()
  const answers = Object.keys(site.pages['shelf']!.data['document_data']!).filter(id => id.endsWith('__order'))
  site.pages['shelf']!.data['document_data']![answers.at(-1)!]!['text'] = LONG
  const host = await serve({ site, rendersPages: true })
  const page = await openPage(device)
  await page.goto(`${host.address}/shelf?ssrWarmupOnly=true`)
  const badge = page.locator('#warmup-indicator').getByText('Standby')
  await badge.waitFor()
  const heights = () =>
    page
      .locator('#shelf-questions, #shelf-questions [role=listitem], #shelf-slides, #shelf-states, #SITE_PAGES')
      .evaluateAll(elements => elements.map(element => [element.id, (element as HTMLElement).offsetHeight]))
  const early = await heights()
  // Without at least three different heights among these, equal lists at the end would say nothing
  // about uneven cards. The first element in the document's order doesn't count.
  expect(new Set(early.slice(1).map(([, height]) => height)).size).toBeGreaterThan(2)
  await badge.click()
  // Sooner, the server's markup would only be compared with itself.
  await page.waitForFunction('window.APP_LOADED && window.feskInstance.$model.LayoutAspect.layoutCounter > 0')
  expect(await heights()).toEqual(early)
})

test('before the viewer is there, no text sticks out of its card, also in letters that the server does not know', async () => {
  const site = exampleSite()
  const items = site.pages['shelf']!.data['document_data']!
  const answer = Object.keys(items).filter(id => id.endsWith('__order'))
  items[answer.at(-1)!]!['text'] = LONG.replace('<p', '<p style="font-family:verdana"')
  const host = await serve({ site, rendersPages: true })
  const page = await openPage()
  await page.goto(`${host.address}/shelf?ssrWarmupOnly=true`)
  await page.locator('#warmup-indicator').getByText('Standby').waitFor()
  const card = page.locator('#shelf-question__order')
  // Close to the allowance of `isTooLow` in `warmup.ts`, which still accepts 12.
  expect(await card.evaluate(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight)).toBeLessThan(12)
})

// Checks that components whose code comes after the first render keep what the server drew, and hear what has changed since.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, type Part, pageLink, siteOf, startHost, text, words } from '../../../dev-host'
import { linkBar } from '../../../dev-host/site/parts'
import { hold, holdCode, openPage, serve, takeConsole } from '../../../tests/browser'

let host: Host
beforeAll(async () => {
  const icons = (id: string, y: number, more?: object): Part => {
    const links = ['Bowls', 'Cups'].map((name): [string, string, ReturnType<typeof pageLink>] => [
      'cups.jpg',
      name,
      pageLink('home'),
    ])
    const bar = linkBar(32, 12, links, [20, y, 120, 32], [20, y, 120, 32])
    return { ...bar, id, properties: { ...bar.properties!, ...more } }
  }
  const languages: Part = {
    id: 'languages',
    style: 'languages',
    box: [20, 20, 100, 24],
    mobile: undefined,
    data: { type: 'LanguageSelector', label: 'Language' },
  }
  const state = { ...text(words('bodyM', 'new'), [20, 300, 200, 30]), id: 'state' }
  const site = siteOf({
    home: [],
    order: [languages, icons('icons', 60), icons('later', 120, { isHidden: true }), state],
  })
  host = await startHost({ site: { ...site, records: exampleSite().records! }, rendersPages: true })
})
afterAll(() => host.close())

/** Opens a page whose components get their own code only after the page's code has run. */
async function openWith(script: string): Promise<Page> {
  const page = await openPage()
  const body = `${script}; find('state').text = 'changed'`
  await page.route('**/pages/order.js', route => route.fulfill({ body, contentType: 'text/javascript' }))
  const letCome = await hold(page, /languageMenu|linkBar/)
  await page.goto(`${host.address}/order`)
  await page.getByText('changed').waitFor()
  letCome()
  await page.waitForFunction(() =>
    ['languages', 'icons', 'later'].every(id => window.feskInstance.$model.ComponentsRenderAspect.compRefs[id]),
  )
  return page
}
const menu = (page: Page) => page.getByRole('combobox', { name: 'Language' })
const names = (id: string) => (page: Page) =>
  page
    .locator(`#${id}`)
    .getByRole('link')
    .evaluateAll(all => all.map(link => link.querySelector('img')!.alt))

test.each([
  ['hides the menu of languages', `find('languages').hide()`, (page: Page) => menu(page).isVisible(), false],
  ['collapses it', `find('languages').collapse()`, (page: Page) => menu(page).isVisible(), false],
  ['hides a bar of links', `find('icons').hide()`, names('icons'), []],
  ['shows a hidden one', `find('later').show()`, names('later'), ['Bowls', 'Cups']],
  ['takes a link away', `find('icons').data = { items: [find('icons').data.items[1]] }`, names('icons'), ['Cups']],
] as const)('code that %s at its start is heard', async (_, script, look, expected) => {
  const page = await openWith(script)
  await expect.poll(() => look(page)).toEqual(expected)
})

test('who is led to his language at the start finds it in the menu, and can go back to the other', async () => {
  const page = await openWith(`if (!site.kept('led')) {
    site.keep('led', true)
    site.tell('mlSetLanguageCode', { languageCode: 'pt' })
  }`)
  await expect.poll(() => menu(page).inputValue()).toBe('pt')
  const address = () => page.locator('#icons a').first().getAttribute('href')
  expect(await address()).toContain('lang=pt')
  await menu(page).selectOption('en')
  await expect.poll(address).not.toContain('lang=pt')
})

test('a repeater whose code comes very late keeps its cards', async () => {
  const site = siteOf({ home: [], ...pick(exampleSite().pages, ['shelf']) })
  const { address } = await serve({ site, rendersPages: true })
  const page = await openPage()
  // The page waits for ten seconds, and then goes on without it. Here that takes half a second.
  await page.addInitScript(() => {
    const { setTimeout } = window
    const short = (run: TimerHandler, pause = 0, ...given: unknown[]) =>
      setTimeout(run, pause === 10_000 ? 500 : pause, ...given)
    Object.assign(window, { setTimeout: short })
  })
  const letCome = await holdCode(page, 'Repeater')
  await page.goto(`${address}/shelf`)
  const card = await page.waitForSelector('[id^="shelf-question__"]')
  await page.waitForFunction('window.APP_LOADED')
  letCome()
  await page.waitForFunction(() =>
    Object.entries(window.feskInstance.$model.ComponentsRenderAspect.compRefs).some(
      ([id, component]) => id.startsWith('shelf-question__') && component,
    ),
  )
  expect(await card.evaluate(element => element.isConnected)).toBe(true)
  // The page has told that it starts without this code.
  takeConsole()
})

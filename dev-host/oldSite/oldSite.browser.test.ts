// Opens a site that has been edited for years, with what the hosting server writes for it.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { PageDocument } from '../../src/page/records'
import { openPage, phone, serve, takeConsole } from '../../tests/browser'
import type { DeepPartial, Site } from '../siteFolder'
import { documentCases, languageCase, masterPage, pageCases, routerCases, siteMapCase, siteRecord } from './records'

/**
 * The list of pages is taken out because openSite makes the documents from it.
 */
const { pageList, ...rendererModel } = siteRecord
/**
 * An empty page, just enough for the site to go there.
 */
const pageOf = ({ pageId }: { pageId: string }) => [
  pageId,
  { structure: { id: pageId, type: 'Page', componentType: 'mobile.core.components.Page' }, data: {} },
]

async function openSite(home: object = pageCases[0]!.sends, more: object = {}): Promise<string> {
  // The order matters: the home page given by the test replaces the empty one made from the list.
  const pages = { masterPage, ...Object.fromEntries(pageList.pages.map(pageOf)), home }
  const site = {
    folder: import.meta.dirname,
    // As it is sent: absent fields leave no trace.
    pages: JSON.parse(JSON.stringify(pages)) as Record<string, PageDocument>,
    records: {
      rendererModel: { ...rendererModel, sitePropertiesInfo: { multilingualInfo: languageCase.sends }, ...more },
    },
  } as unknown as Site & { records: DeepPartial<Site['records']> }
  const host = await serve({ site, rendersPages: true })
  return host.address
}

const textsOf = (page: Page) => page.locator('#SITE_PAGES p').allInnerTexts()
/** The id of the page that stands there, once the visitor can go on. */
const shownPage = (page: Page) =>
  page.evaluate(() => {
    // Gives false while a navigation is under way and undefined while the page isn't in the
    // document. A poll for an id therefore goes on until both are settled.
    const { navigationInfos, NavigationBaseAspect } = window.feskInstance.$model
    const id = navigationInfos.primaryPage?.pageId ?? ''
    return !NavigationBaseAspect.navigationInteractedStarted && document.querySelector(`#SITE_PAGES > #${id}`)?.id
  })
const goTo = (page: Page, path: string) =>
  page.evaluate(path => void window.feskInstance.$call('navigateTo', { href: location.origin + path }), path)

test.each(pageCases)('$claim', async ({ sends, expects, phone: isPhone, language }) => {
  const address = await openSite(sends)
  const page = await openPage(isPhone ? phone : {})
  await page.goto(address + (language ? `/?lang=${language}` : ''))
  await page.waitForFunction('window.APP_LOADED', undefined, { timeout: 10_000 })
  expect(await textsOf(page)).toEqual(expects)
})

type Answers = readonly { status: number; body: string }[]
/** Answers the requests in their order. The last answer also goes to all that follow. */
const inOrder = (answers: Answers) => {
  // Counts across requests. With two answers, the first request gets number 0, and the second,
  // third and later ones get number 1.
  let count = 0
  return () => ({
    ...answers[Math.min(count++, answers.length - 1)]!,
    headers: { 'Access-Control-Allow-Origin': '*', 'Access-Control-Allow-Headers': '*' },
  })
}

test.each(routerCases)('$claim', async ({ sends, expects, site }) => {
  const page = await openPage()
  // Made once, outside the handler, or each request would start again at the first answer.
  const answer = inOrder(sends)
  await page.route('https://apps.example/**', route => route.fulfill(answer()))
  await page.goto(await openSite(undefined, site))
  await page.waitForFunction('window.APP_LOADED', undefined, { timeout: 10_000 })
  await goTo(page, '/recipes/cake')
  // A case that expects no page wants the visitor to be still at home.
  await expect.poll(() => shownPage(page), { timeout: 8000 }).toBe(expects ?? 'home')
  takeConsole()
})

test(siteMapCase.claim, async () => {
  const page = await openPage()
  await page.route('https://apps.example/**', route => route.fulfill(inOrder([siteMapCase.sends])()))
  await page.goto(await openSite())
  await page.waitForFunction('window.APP_LOADED', undefined, { timeout: 10_000 })
  const found = page.evaluate(
    () =>
      new Promise((resolve, reject) => {
        const { feskInstance: site } = window
        const navInfo = site.$call('parseUrl', `${location.origin}/recipes`)!
        // The site reports through the two callbacks, so the promise settles when one of them is
        // called.
        site.$call('hostApi_setQuerySiteMap', 'recipes', { navInfo, resolve, reject })
      }),
  )
  expect(await found).toMatchObject({ result: siteMapCase.expects })
})

test.each(documentCases)('$claim', async ({ sends, expects }) => {
  const page = await openPage()
  await page.goto(await openSite())
  await page.waitForFunction('window.APP_LOADED', undefined, { timeout: 10_000 })
  // Matched by position with the answers of a case: the first goes to the first place, and so on.
  // The routes are set after the start, so the home page has loaded without them.
  const places = ['**/site-assets/**', '**/storage/**', '**/storage-origin/**']
  await page.route('**/page-service/**', route => route.fulfill({ status: 404 }))
  for (const [index, place] of places.entries()) await page.route(place, route => route.fulfill(sends[index]!))
  await goTo(page, '/rooms')
  // Without expected texts, every source has failed: an alert must appear, and the visitor stays
  // at home.
  if (expects) await expect.poll(() => textsOf(page), { timeout: 8000 }).toEqual(expects)
  else await page.getByRole('alert').waitFor()
  await expect.poll(() => shownPage(page), { timeout: 8000 }).toBe(expects ? 'rooms' : 'home')
  // Only this first place answers normally again. The next step shows that a failed page doesn't
  // block later navigations. The path is "/café" in its encoded form, and its page has the id
  // "cafe".
  await page.unroute('**/site-assets/**')
  await goTo(page, '/caf%C3%A9')
  await expect.poll(() => shownPage(page), { timeout: 8000 }).toBe('cafe')
  takeConsole()
})

// Opens the example site in a browser while services of the host fail.
import type { BrowserContextOptions } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { type Host, startHost } from '../../../dev-host/host'
import { siteOf } from '../../../dev-host/site/example'
import { text, words } from '../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, takeConsole } from '../../../tests/browser'
import { showInEditor } from '../../../tests/editorsAdapter'

let host: Host
beforeAll(async () => void (host = await startHost({ hasReports: true })))
beforeEach(() => host.restore())
afterAll(() => host.close())

async function visit(path: string, options?: BrowserContextOptions) {
  const page = await openPage(options)
  await page.goto(host.address + path)
  await page.waitForFunction('window.APP_LOADED || document.querySelector("#SITE_CONTAINER > p")')
  return page
}

test.each([
  ['prepared page documents', '/site-assets/'],
  ['stored page documents', '/storage'],
  ['the dynamic model', '/dynamicmodel'],
  ['beats and reports', '/bi/'],
  ['fonts', '/fonts/'],
  ['pictures', '/media/'],
])('the page is shown without %s', async (_, pattern) => {
  host.fail(pattern)
  const page = await visit('/pots')
  expect(
    await page.evaluate(
      '[window.APP_LOADED, hostInstance.missingConditions, feskInstance.$model.navigationInfos.primaryPage.pageId]',
    ),
  ).toEqual([true, [], 'pots'])
  takeConsole()
})

test('while a file of code fails, the page asks for its neighbours now and then, not for each of its parts', async () => {
  host.fail('-notices.js')
  const page = await openPage()
  // Under its other name, the browser has none of the files yet.
  await page.goto(`${host.address.replace('127.0.0.1', 'localhost')}/workshop`)
  await page.waitForFunction('window.APP_LOADED')
  await page.waitForTimeout(3000)
  expect(host.received('-notices.js').length).toBeGreaterThan(1)
  expect(host.received('-answers.js').length).toBeLessThan(20)
  takeConsole()
})

test('a phone gets its own text sizes without prepared page documents', async () => {
  const own = await serve({ site: siteOf([text(words('title', 'Made slowly'), [0, 0, 680, 80], [20, 0, 280, 80])]) })
  const sizeOfTitle = async () => {
    const page = await openLive(own.address, phone)
    return page.evaluate(() => getComputedStyle(document.querySelector('h1')!).fontSize)
  }
  const usual = await sizeOfTitle()
  own.fail('/site-assets/')
  expect(await sizeOfTitle()).toBe(usual)
  takeConsole()
})

test('without any page document, the visitor sees a button to try again', async () => {
  host.fail(/site-assets|storage|page-service/)
  const page = await visit('/pots')
  expect(await page.textContent('#SITE_CONTAINER')).toContain('Try again')
  expect(takeConsole().join()).toContain('Fetch failed. Status: 500')
})

test('a link opens the next page, and "back" the one before, without a reload', async () => {
  const page = await visit('/')
  const shownPage = () => page.evaluate('[location.pathname, feskInstance.$model.navigationInfos.primaryPage.pageId]')
  await page.click('text=See the pots')
  await expect.poll(shownPage).toEqual(['/pots', 'pots'])
  await page.goBack()
  await expect.poll(shownPage).toEqual(['/', 'home'])
  expect(host.received(/^\/(pots)?$/)).toHaveLength(1)
  takeConsole()
})

test('a welcome screen closes, though its function stands at the end of a page that the server has drawn', async () => {
  const html = `<p id="welcome">Welcome</p><script>
    function requestCloseWelcomeScreen() { document.getElementById('welcome').hidden = true }
  </script>`
  const welcome = {
    id: 'welcome',
    position: 'bodyEnd',
    embedType: 'custom',
    loadOnce: true,
    content: { html },
  } as const
  const site = siteOf([])
  site.records = { publicModel: { htmlEmbeds: [welcome] } }
  const own = await serve({ site, rendersPages: true })
  const page = await openLive(own.address)
  expect(await page.locator('#welcome').isVisible()).toBe(false)
})

test('a reload keeps the scroll position', async () => {
  const page = await visit('/pots')
  await page.evaluate(() => scrollTo(0, 600))
  await page.waitForFunction('history.state?.latestScrollY === 600')
  await page.reload()
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.evaluate(() => scrollY)).toBe(600)
  takeConsole()
})

test("a page that needs no translations doesn't wait for them", async () => {
  host.delay('dorvo_viewer_fr', 20_000)
  const page = await visit('/pots', { locale: 'fr' })
  expect(await page.evaluate('Object.keys(feskInstance.$model.TranslationsLoaderAspect.translations)')).toEqual(['en'])
  expect(host.received('dorvo_viewer_')).toHaveLength(1)
})

test('a page is first drawn when it can be laid out: with the data of components whose code came last', async () => {
  const data = { type: 'LoginSocialBar', language: 'en' }
  const other = await serve({
    site: siteOf([{ style: 'loginBar', id: 'bar', box: [0, 0, 300, 40], mobile: undefined, data }]),
  })
  other.delay('default-avatar', 600)
  const page = await openPage()
  await page.goto(other.address)
  const isReady = await page.waitForFunction('document.querySelector("#bar") && [feskInstance.dataRequirementsState]')
  expect(await isReady.jsonValue()).toEqual([true])
})

test('inside the editor the pages come from its adapter, and it gets hold of the viewer', async () => {
  const page = await openPage()
  await showInEditor(page, host.address, `${host.address}/html/editor/web/renderer/render/document/7?ds=true`)
  expect(await page.evaluate('services')).toContain('viewerManager')
  await page.click('text=See the pots')
  await page.getByText('What stands on the shelf today').waitFor()
  expect(host.received('/site-assets/')).toEqual([])
  // The development host has no editor, whose other files are missing here.
  takeConsole()
})

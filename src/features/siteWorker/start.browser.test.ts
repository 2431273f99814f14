// A page's code is told once, at its start, which components there are. What comes later than the page must be among them.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { type Host, type Site, siteOf } from '../../../dev-host'
import type { Box, Part } from '../../../dev-host/site/document'
import { firingWidget, kilnWatch } from '../../../dev-host/site/firing'
import { button, container, popupBox, sharedBlock, text } from '../../../dev-host/site/parts'
import { documentFile } from '../../../dev-host/siteFolder'
import { hold, openPage, serve, takeConsole } from '../../../tests/browser'

/** The service for documents gets their names without the ending. */
const documentOf = (id: string): string => documentFile(id).replace('.json', '')

const box = (y: number, height = 40): Box => [0, y, 280, height]
const block = (id: string, ...parts: Part[]): Part => ({ ...container('card', box(0, 200), box(0, 200), parts), id })
const answering = block(
  'block',
  { ...button('Press', undefined, box(0), box(0)), code: 'press' },
  { ...text('<p>Not yet</p>', box(60), box(60)), code: 'answer' },
)
/** Shows a block of another page, which comes later than the page itself. */
const shown = (y: number, pageId = 'pots', rootCompId = 'block'): Part =>
  sharedBlock(pageId, rootCompId, box(y, 200), box(y, 200))
/**
 * The home page shows a block, too. So the code for that is there, and the next page is shown before its own blocks are
 * asked for.
 */
const home = [shown(20, 'learn', 'first')]
const learn = [block('first', text('<p>First</p>', box(0)))]
const popup = popupBox([280, 300], [280, 300], [shown(0)])

const answers = `find('press').on('click', () => { find('answer').text = 'Pressed' }); find('answer').text = 'Ready'`
/** Opens a page with code. Further code starts at once then. */
async function openSite(site: Site, script = answers): Promise<{ page: Page; host: Host }> {
  const codeOn = (ids: string[]) => Object.fromEntries(ids.map(id => [id, ['quv-code']]))
  const clientSpecMap = { 9: { ...kilnWatch, permissions: { revoked: false } } }
  site.records = { rendererModel: { clientSpecMap, pagesPlatformApplications: codeOn(['home', 'evenings']) } } as object
  const host = await serve({ site })
  const page = await openPage()
  const bodies: Record<string, string> = { order: script, evenings: script }
  await page.route('**/pages/*.js', route => {
    const [, id = ''] = /(\w+)\.js/.exec(route.request().url())!
    return route.fulfill({ body: bodies[id] ?? '', contentType: 'text/javascript' })
  })
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  return { page, host }
}
/** As links do it: to the top of the page, so that nobody waits for what is below the window. */
const go = (page: Page, to: object) =>
  page.evaluate(`feskInstance.$call('navigateTo', ${JSON.stringify({ anchorData: 'SCROLL_TO_TOP', ...to })})`)

test.each([
  ['in the window', { order: [shown(20)], pots: [answering] }, {}],
  ['below the window', { order: [shown(1500)], pots: [answering] }, {}],
  [
    'in another block',
    { order: [shown(20, 'place', 'outer')], place: [block('outer', shown(0))], pots: [answering] },
    {},
  ],
  ['in a popup', { evenings: [popup], pots: [answering] }, { pageId: 'evenings', isPopup: true }],
])('code finds the button in a shared block %s', async (_, pages, to) => {
  const { page, host } = await openSite(siteOf({ home, learn, order: [], ...pages }))
  host.delay(documentOf('pots'), 400)
  await go(page, { pageId: 'order', ...to })
  const answer = page.locator('.font_8, p').filter({ hasText: /Not yet|Ready|Pressed/ })
  await expect.poll(() => answer.textContent(), { timeout: 5000 }).toBe('Ready')
  await page.getByRole('button', { name: 'Press' }).click()
  await expect.poll(() => answer.textContent()).toBe('Pressed')
})

const controller = {
  componentType: 'platform.components.AppController',
  skin: '',
  layout: box(0),
  dataQuery: '#program',
}
const widget = {
  structure: {
    id: 'calm',
    componentType: 'mobile.core.components.Container',
    skin: 'skins.core.InlineSkin',
    layout: {},
    components: [{ id: 'control', ...controller }],
  },
  data: { document_data: { program: { id: 'program', type: 'AppController', applicationId: 'kiln-watch' } } },
}
test.each([
  ['in the window', 20],
  ['below the window', 1500],
])('the program of a widget from a studio starts with its page, also %s', async (_, y) => {
  const { page } = await openSite(siteOf({ home: [], order: [firingWidget(box(y), box(y))] }), '')
  await page.route('**/remoteWidgetStructureBuilder**', route => route.fulfill({ json: widget }))
  await page.route('**/packages-bin/controller/**', route => route.abort())
  await page.evaluate(() => {
    const { postMessage } = Worker.prototype
    Worker.prototype.postMessage = function (this: Worker, ...message: [any]) {
      if (message[0].type === 'quv_code_worker_init') Object.assign(window, { told: Object.keys(message[0].apps) })
      postMessage.apply(this, message)
    }
  })
  await go(page, { pageId: 'order' })
  await expect.poll(() => page.evaluate('window.told')).toEqual(['quv-code', 'kiln-watch'])
  takeConsole()
})

const own = (y: number): Part[] => [answering, shown(y, 'pots', 'lost')]
const lost = [block('lost')]
test('a block that never comes holds no code back for long, and the page comes with its code', async () => {
  const { page } = await openSite(siteOf({ home, learn, order: own(1500), pots: lost }))
  await hold(page, `**/*${documentOf('pots')}*`)
  await go(page, { pageId: 'order' })
  await page.getByRole('button', { name: 'Press' }).click({ timeout: 4000 })
  await page.getByText('Pressed').waitFor({ timeout: 1000 })
})

test('code that waits for a block in the window has not failed', async () => {
  const { page, host } = await openSite(siteOf({ home, learn, order: own(250), pots: lost }))
  host.delay(documentOf('pots'), 3500)
  await go(page, { pageId: 'order' })
  // If it were reported, the console would say so.
  await page.getByText('Ready').waitFor({ timeout: 8000 })
})

// Checks pages that are laid out by CSS grids. Components have the same places as with anchors, and make room by
// themselves.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, siteOf, startHost } from '../dev-host'
import type { ComponentLayout, DocumentStructure } from '../src/page/records'
import { hold, openPage, phone, serve, shared, takeConsole } from './browser'
import { showInEditor } from './editorsAdapter'

/** The example site with moved, rotated and pinned components. */
function richSite() {
  const site = structuredClone(exampleSite())
  const { masterPage, home } = site.pages
  const childrenOf = (node: DocumentStructure) =>
    [node.children, node.components, node.mobileComponents].flatMap(list => list ?? [])
  const change = (node: DocumentStructure, id: string, layout: Partial<ComponentLayout>): void => {
    if (node.id === id) node.layout = { ...node.layout, ...layout }
    childrenOf(node).forEach(child => change(child, id, layout))
  }
  change(masterPage!.structure, 'SITE_HEADER', { fixedPosition: true })
  change(home!.structure, 'home-12', { rotationInDegrees: 30 })
  change(home!.structure, 'home-14', { rotationInDegrees: -10 })
  for (const list of [masterPage!.structure.children, masterPage!.structure.mobileComponents]) {
    const copy = (id: string, layout: ComponentLayout) => ({
      ...list!.flatMap(childrenOf).find(({ id }) => id === 'masterPage-3')!,
      id,
      layout: { width: 150, height: 42, ...layout },
    })
    const pinned = { x: 0, y: 0, fixedPosition: true }
    list!.unshift(copy('on-all-pages', { x: 100, y: 700 }))
    list!.unshift(copy('first', { ...pinned, docked: { left: { px: 20 }, bottom: { px: 30 } } }))
    list!.push(
      copy('corner', { ...pinned, docked: { right: { px: 20 }, bottom: { px: 30 } } }),
      copy('middle', { ...pinned, docked: { left: { px: 5 }, vCenter: { px: -40 } } }),
      copy('column', { ...pinned, docked: { left: { px: 5 }, top: { pct: 10 }, bottom: { px: 60 } } }),
    )
  }
  return site
}

let host: Host
beforeAll(async () => void (host = await startHost({ site: richSite(), rendersPages: true })))
afterAll(() => host.close())

async function visit(address: string, options: object, lostCode?: string) {
  const page = await openPage(options)
  if (lostCode) {
    await page.route('**/assets/*.js', async route => {
      const response = await route.fetch()
      return (await response.text()).includes(lostCode) ? route.abort() : route.fulfill({ response })
    })
  }
  await page.goto(host.address + address)
  await page.waitForFunction(() => {
    const { APP_LOADED, feskInstance } = window
    return APP_LOADED && feskInstance.$model.LayoutAspect.layoutCounter > 0 && document.fonts.status === 'loaded'
  })
  return page
}
/** For tests that only look at the page, or put back what they change. */
const sharedVisit = shared(visit)

const placesOn = (page: Page): Promise<Record<string, number[]>> =>
  page.evaluate(() =>
    Object.fromEntries(
      Object.keys(window.feskInstance.structure).flatMap(id => {
        const { left, top, width, height } = document.getElementById(id)?.getBoundingClientRect() ?? {}
        return width && height ? [[id, [left, top, width, height].map(length => Math.round(length!))]] : []
      }),
    ),
  )

/** Makes a text longer. What it returns takes that back. */
async function lengthen(page: Page, item: string): Promise<() => Promise<void>> {
  const own = await page.evaluate(item => {
    const site = window.feskInstance
    const own = site.$model.data.document_data[item]!['text'] as string
    site.updateDataItemField(item, 'text', own.repeat(6))
    return own
  }, item)
  return () =>
    page.evaluate(([item, own]) => window.feskInstance.updateDataItemField(item, 'text', own), [item, own] as const)
}

test.each([
  ['drawn by the server', '/?', {}],
  ['drawn by the browser', '/?clientSideRender=true&', {}],
  ['on a phone', '/?clientSideRender=true&', phone],
  ['with what the frame shows on this page only', '/glazes?', {}],
  ['worked out before the page is drawn', '/?experiments=bv_meshDataServer&', {}],
])('a grid puts everything where anchors do: %s', async (_, address, options) => {
  const [anchors, mesh] = await Promise.all(
    ['anchors', 'mesh'].map(async name => placesOn(await sharedVisit(`${address}layoutMechanism=${name}`, options))),
  )
  expect(Object.keys(anchors!).length).toBeGreaterThan(40)
  // In a grid, a short text keeps its designed height, so one that is aligned at the bottom begins higher.
  const isNear = (id: string, [left, top, width, height]: number[]): boolean => {
    const [x, y, w, h] = mesh![id] ?? []
    const differences = [left! - x!, width! - w!, Math.min(Math.abs(top! - y!), Math.abs(top! + height! - y! - h!))]
    return differences.every(difference => Math.abs(difference) <= 2)
  }
  const moved = Object.entries(anchors!).filter(([id, place]) => !isNear(id, place))
  expect(moved.map(([id, place]) => `${id}: ${place} became ${mesh![id]}`)).toEqual([])
})

test.each(['/?', '/?clientSideRender=true&'])(
  'without the code for grids, anchors do their work: %s',
  async address => {
    const [anchors, others] = await Promise.all([
      sharedVisit(`${address}layoutMechanism=anchors`, {}),
      visit(`${address}layoutMechanism=mesh`, {}, '-gridWrapper'),
    ])
    expect(await placesOn(others)).toEqual(await placesOn(anchors))
    expect(takeConsole().join()).toContain('without the feature "meshLayout"')
  },
)

test('the host works out the grids of a page for the viewer', async () => {
  const page = await visit('/?experiments=bv_meshDataServer', {})
  const grids = await page.evaluate(() => Object.keys(window.feskInstance.meshResults))
  expect(grids).toEqual(expect.arrayContaining(['masterPage', 'home']))
})

test('who has the focus in a fixed header keeps it when the page becomes live, also beside a layer of pinned parts', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/assets/*.js')
  await page.goto(`${host.address}/?layoutMechanism=mesh&experiments=bv_pinnedRoot`, { waitUntil: 'commit' })
  await page.locator('#site-menu a').first().focus()
  letCome()
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.locator('#site-menu a:focus').count()).toBe(1)
})

test("in the editor's preview for phones, what is pinned keeps its distance from the page's edge", async () => {
  const page = await openPage({ viewport: { width: 800, height: 600 } })
  const options = 'showMobileView=true&layoutMechanism=mesh'
  const editor = `${host.address}/html/editor/web/renderer/render/document/7?ds=true&${options}`
  await showInEditor(page, `${host.address}/?clientSideRender=true&${options}`, editor)
  const { x, width } = (await page.locator('#corner').boundingBox())!
  // The page is in the middle, and 320 pixels wide.
  expect(x + width).toBe(560 - 20)
  // The development host has no editor, whose files are missing here.
  takeConsole()
})

test('before a page is live, the room of its fixed footer is as high as the footer', async () => {
  const site = siteOf([])
  const footer = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_FOOTER')!
  footer.layout!.fixedPosition = true
  const { address } = await serve({ site, rendersPages: true })
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(`${address}/?layoutMechanism=mesh`)
  expect(await page.locator('#SITE_FOOTER-placeholder').boundingBox()).toMatchObject({ height: footer.layout!.height })
})

test('a longer text pushes what lies below it', async () => {
  const page = await sharedVisit('/?layoutMechanism=mesh', {})
  const before = await placesOn(page)
  const shorten = await lengthen(page, 'home-3-data')
  await expect.poll(async () => (await placesOn(page))['home-3']![3]).toBeGreaterThan(before['home-3']![3]! + 200)
  const after = await placesOn(page)
  const grown = after['home-3']![3]! - before['home-3']![3]!
  const movedBy = (id: string): number => after[id]![1]! - before[id]![1]!
  expect(movedBy('home-4')).toBe(grown)
  // Large gaps get smaller before components move.
  expect(movedBy('home-8')).toBeGreaterThan(grown - 130)
  expect([movedBy('SITE_FOOTER'), movedBy('SITE_HEADER')]).toEqual([movedBy('home-8'), 0])
  await shorten()
  await expect.poll(() => placesOn(page)).toEqual(before)
})

test('a text above the window that becomes longer moves nobody who reads below it', async () => {
  const page = await sharedVisit('/?clientSideRender=true&layoutMechanism=mesh', phone)
  const before = await placesOn(page)
  const places = () =>
    page.evaluate(() => [scrollY, document.getElementById('visit')!.getBoundingClientRect().top].map(Math.round))
  await page.evaluate(() => document.getElementById('visit')!.scrollIntoView({ behavior: 'instant' }))
  await page.waitForTimeout(200)
  const [scrolled, top] = await places()
  const shorten = await lengthen(page, 'home-2-data')
  await expect.poll(async () => (await places())[0]).toBeGreaterThan(scrolled! + 20)
  expect((await places())[1]).toBe(top)
  await shorten()
  await expect.poll(async () => (await places())[0]).toBe(scrolled)
  await page.evaluate(() => scrollTo({ top: 0, behavior: 'instant' }))
  await expect.poll(() => placesOn(page)).toEqual(before)
})

test('the next page comes in where the last one stood', async () => {
  const page = await visit('/?layoutMechanism=mesh', {})
  const tops = await page.evaluate(async () => {
    const seen = new Set<number>()
    window.feskInstance.$call('navigateTo', { pageId: 'pots' })
    const [shown, height] = ['pots', 'home'].map(id => () => document.getElementById(id)?.offsetHeight)
    while (!shown!() || height!()) {
      if (shown!()) seen.add(document.getElementById('pots')!.offsetTop)
      await new Promise(requestAnimationFrame)
    }
    return [...seen]
  })
  expect(tops).toEqual([0])
})

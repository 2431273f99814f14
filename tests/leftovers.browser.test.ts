// Goes through all pages twice. What a page has asked for must end with it, or each visit would leave something behind.
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Host, startHost } from '../dev-host'
import { openPage } from './browser'

let host: Host
beforeAll(async () => void (host = await startHost({ hasReports: true })))
afterAll(() => host.close())

/** With galleries, players, applications, lists and site code. The last one has none of them. */
const pages = 'pots shelf films evenings wheel learn stranger ask courses journal order firings place workshop'

async function visitAll(page: Page): Promise<void> {
  for (const id of pages.split(' ')) {
    await page.evaluate(`feskInstance.$call('navigateTo', { pageId: '${id}' })`)
    await page.waitForFunction(
      `document.getElementById('${id}')?.clientHeight && !feskInstance.$model.NavigationBaseAspect.isduringTransition`,
    )
    if (id === 'pots') await closeUp(page)
    // Applications and scripts ask for things a little later.
    await page.waitForTimeout(400)
    await page.evaluate(() => {
      const seen = ((window as any).seenComponents ??= new Set<string>())
      for (const compId of Object.keys((window as any).feskInstance.structure)) seen.add(compId)
    })
  }
}
async function closeUp(page: Page): Promise<void> {
  // What waited for the next press of the mouse would stay for who uses only the keyboard.
  await page.locator('a[href*=lightbox]').first().press('Enter')
  await page.locator('[role=dialog] img').first().waitFor()
  await page.keyboard.press('Escape')
  await page.locator('[role=dialog]').waitFor({ state: 'detached' })
}

/** Who listens to the window and the document, and how many workers run. */
async function registered(page: Page): Promise<string[]> {
  const devtools = await page.context().newCDPSession(page)
  const all: string[] = page.workers().map(() => 'worker')
  for (const expression of ['window', 'document']) {
    const { result } = await devtools.send('Runtime.evaluate', { expression })
    const { listeners } = await devtools.send('DOMDebugger.getEventListeners', { objectId: result.objectId! })
    all.push(...listeners.map(({ type }) => `${expression} ${type}`))
  }
  await devtools.detach()
  return all.sort()
}

/** Where the viewer's features still hold something for components that aren't there any more. */
const heldForLeftPages = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const { feskInstance: site, seenComponents: seen } = window as any
    const held: string[] = []
    const search = (value: unknown, path: string, depth: number): void => {
      if (typeof value !== 'object' || ![Object.prototype, Array.prototype].includes(Object.getPrototypeOf(value ?? 0)))
        return
      for (const [name, item] of Object.entries(value ?? {})) {
        if (item !== undefined && seen.has(name) && !site.structure[name]) held.push(`${path}/${name}`)
        else if (depth) search(item, `${path}/${name}`, depth - 1)
      }
    }
    for (const [name, state] of Object.entries(site.$model)) if (/Aspect$|^[A-Z]/.test(name)) search(state, name, 3)
    return held
  })

/** Lists in `watchedSizes` whose sizes are observed. */
function noteObserved(): void {
  const watched = ((window as any).watchedSizes = new Map<ResizeObserver, Set<Element>>())
  window.ResizeObserver = class extends ResizeObserver {
    override observe(element: Element): void {
      watched.set(this, (watched.get(this) ?? new Set()).add(element))
      super.observe(element)
    }
    override unobserve(element: Element): void {
      watched.get(this)?.delete(element)
      super.unobserve(element)
    }
    override disconnect(): void {
      watched.delete(this)
      super.disconnect()
    }
  }
}
/** WebKit ends the page's process when it is about to report the size of an element that memory was cleared of. */
const observedThoughGone = (page: Page): Promise<string[]> =>
  page.evaluate(() =>
    [...(window as any).watchedSizes.values()].flatMap((elements: Set<Element>) =>
      [...elements].flatMap(element => (element.isConnected ? [] : element.id || element.tagName)),
    ),
  )

test('pages that were left leave no listeners, workers, registrations or observers behind', async () => {
  const page = await openPage({ reducedMotion: 'reduce' })
  await page.addInitScript(noteObserved)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  await visitAll(page)
  const before = await registered(page)
  await visitAll(page)
  expect(await registered(page)).toEqual(before)
  expect(await heldForLeftPages(page)).toEqual([])
  expect(await observedThoughGone(page)).toEqual([])
})

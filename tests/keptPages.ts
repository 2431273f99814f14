// Gives tests their pages, each as if it were new. A page that an earlier test has used opens a site with less than half
// the work, because its process knows the code already. So it is emptied and kept.
import type { BrowserContext, BrowserContextOptions, Page } from 'playwright-core'
import { browser, hasWindows, startPainter, startWithScrollBars } from './startBrowser'

export interface PageOptions extends BrowserContextOptions {
  /** The test takes pictures. Other pages may lack pieces of what they draw. */
  isPainted?: boolean
  hasScrollBars?: boolean
  /** The browser knows no code yet, so a test can let that fail. `page.route` needs no such page. */
  isFirstVisit?: boolean
  /** The test waits for "networkidle". Who only listens to requests, or answers them, needs no such page. */
  isHeard?: boolean
}

interface Kept {
  page: Page
  /** The options of its context, but for the size of the window. */
  kind: string
  devtools: Devtools
  /** Where it has been. Sites keep something at their origin. */
  origins: Set<string>
  /** Ends what a test has added to the page. */
  undo: (() => Promise<unknown>)[]
  /** A test has changed something that can't be taken back. */
  isSpent: boolean
}

/** Each takes some 150 MB. */
const MOST = 3
const resting: Kept[] = []
const inUse = new Map<Page, Kept>()

export async function takePage({ viewport = null, isFirstVisit, ...options }: PageOptions): Promise<Page> {
  const kind = JSON.stringify(options)
  const found = isFirstVisit ? -1 : resting.findIndex(kept => kept.kind === kind)
  const [kept = await newPage(options, kind)] = found < 0 ? [] : resting.splice(found, 1)
  inUse.set(kept.page, kept)
  if (viewport) await kept.page.setViewportSize(viewport)
  return kept.page
}

async function newPage({ isPainted, hasScrollBars, isHeard, ...options }: PageOptions, kind: string): Promise<Kept> {
  const owner = isPainted ? startPainter() : hasScrollBars ? startWithScrollBars() : browser
  const context = await (await owner).newContext(options)
  const page = await context.newPage()
  const { frameManager, delegate } = (page as unknown as Driven)._connection.toImpl(page)
  shareScript(frameManager)
  if (!isPainted && !hasWindows) await shrinkWindow(delegate._mainFrameSession)
  const { _client: devtools } = delegate._mainFrameSession
  const kept: Kept = { page, kind, devtools, origins: new Set(), undo: [], isSpent: false }
  if (!isHeard) await hearOnDemand(kept)
  page.on('framenavigated', frame => {
    if (frame.url().startsWith('http')) kept.origins.add(new URL(frame.url()).origin)
  })
  after(page, 'addInitScript', script => kept.undo.push(() => script.dispose()))
  after(context, 'newCDPSession', session => kept.undo.push(() => session.detach().catch(() => {})))
  const spend = () => (kept.isSpent = true)
  for (const name of ['emulateMedia', 'exposeFunction', 'routeWebSocket'] as const) after(page, name, spend)
  for (const name of ['newPage', 'routeWebSocket', 'setOffline'] as const) after(context, name, spend)
  for (const name of ['install', 'setFixedTime'] as const) after(page.clock, name, spend)
  return kept
}

/** What is used here of the driver's insides. */
interface Devtools {
  send(command: string, given?: object): Promise<unknown>
}
interface Session {
  setWindowBounds(size: { width: number; height: number }): Promise<unknown>
  _client: Devtools
}
interface Driven {
  _connection: { toImpl(page: Page): { frameManager: object; delegate: { _mainFrameSession: Session } } }
}

/**
 * The driver brings a large script to each page, with a number that only its own snapshots need. Without the number, the
 * browser knows the script from the last page, and needn't compile it again.
 */
const shareScript = (frameManager: object): unknown => Object.assign(frameManager, { _allocateFrameSeq: () => 0 })

/** The browser draws what its window shows. For the page, its window has the size that the test wants. */
async function shrinkWindow(session: Session): Promise<void> {
  await session.setWindowBounds({ width: 1, height: 1 })
  session.setWindowBounds = async () => {}
}

/**
 * An eighth of the work of opening a page is to tell the driver of each file. So the browser only does that from when the
 * test listens to requests, or answers them.
 */
async function hearOnDemand({ page, devtools, undo }: Kept): Promise<void> {
  let isHeard = false
  const hear = async () => {
    if (isHeard) return
    isHeard = true
    undo.push(() => {
      isHeard = false
      return devtools.send('Network.disable')
    })
    await devtools.send('Network.enable')
  }
  // A request that is stopped before the driver has heard of it would wait for ever.
  for (const owner of [page, page.context()]) before(owner, 'route', hear)
  for (const name of ['waitForRequest', 'waitForResponse'] as const) before(page, name, () => void hear())
  before(page, 'on', event => void (/^(request|response)/.test(event) && hear()))
  before(page.context(), 'setOffline', () => void hear())
  await devtools.send('Network.disable')
}

/** Does something before each call of a method, and lets the call wait if it gives a promise. */
function before<T extends object, N extends keyof T>(
  owner: T,
  name: N,
  act: (...given: T[N] extends (...given: infer G) => unknown ? G : never) => unknown,
): void {
  const method = owner[name] as (...given: unknown[]) => unknown
  Object.assign(owner, {
    [name](...given: never) {
      const wait = act(...given)
      return wait instanceof Promise ? wait.then(() => method.apply(owner, given)) : method.apply(owner, given)
    },
  })
}

/** Hears of each call of a method, and what it gave. */
function after<T extends object, N extends keyof T>(
  owner: T,
  name: N,
  hear: (result: T[N] extends (...given: never) => Promise<infer R> ? R : never) => unknown,
): void {
  const method = owner[name] as (...given: unknown[]) => Promise<never>
  Object.assign(owner, {
    async [name](...given: unknown[]) {
      const result = await method.apply(owner, given)
      hear(result)
      return result
    },
  })
}

/** Ends what the test has opened. After a fault, the next test gets a new page. */
export async function returnPage(page: Page, isSound: boolean): Promise<void> {
  const kept = inUse.get(page)
  inUse.delete(page)
  const context = page.context()
  const isLasting = isSound && kept && !kept.isSpent && !page.isClosed() && context.pages().length === 1
  if (isLasting && (await empty(kept).catch(() => false))) resting.unshift(kept)
  else await close(context)
  await Promise.all(resting.splice(MOST).map(({ page }) => close(page.context())))
}

/** A file that a test holds up may still be on its way. */
async function close(context: BrowserContext): Promise<void> {
  await Promise.all(context.pages().map(page => page.unrouteAll({ behavior: 'ignoreErrors' })))
  await context.close()
}

async function empty({ page, devtools, origins, undo }: Kept): Promise<true> {
  const context = page.context()
  for (const type of ['request', 'response', 'console', 'pageerror', 'popup'] as const) page.removeAllListeners(type)
  await Promise.all([page, context].map(owner => owner.unrouteAll({ behavior: 'ignoreErrors' })))
  await page.goto('about:blank')
  await Promise.all([
    page.mouse.move(-9, -9),
    context.clearCookies(),
    devtools.send('Page.resetNavigationHistory'),
    ...[...origins].map(origin => devtools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' })),
  ])
  origins.clear()
  await Promise.all(undo.splice(0).map(end => end()))
  await forgetSession(page)
  return true
}

/** What a site keeps for one tab can only be removed by its own pages. So the next ones begin with that. */
const forgetSession = (page: Page): Promise<unknown> =>
  page.addInitScript(mark => {
    try {
      if (sessionStorage.getItem('test') === mark) return
      sessionStorage.clear()
      sessionStorage.setItem('test', mark)
      if (window === top) window.name = ''
    } catch {
      // Some frames have no storage.
    }
  }, String(performance.now()))

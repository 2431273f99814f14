// Opens pages for browser tests. An unexpected warning or error in a page's console fails the test.
//
// What runs in the page stands in a file of its own beside the test:
//
//   const page = inPage<typeof import('./menu.testPage')>('src/components/menu.testPage.ts')
//   test('opens on hover', async () => expect(await page.hoverFirstItem()).toBe('open'))
//
// Tests of whole sites say which, and begin with a live page:
//
//   const { address } = await serve({ site: siteOf([button('ask', [0, 0, 200, 40], 'Ask')]) })
//   const page = await openLive(address, phone)
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, afterEach, expect, inject, onTestFailed, onTestFinished } from 'vitest'
import { type Host, type HostOptions, startHost } from '../dev-host'
import { type PageOptions, returnPage, takePage } from './keptPages'
import { freePorts, pages, sharedPages, written } from './opened'

export type { PageOptions }

afterEach(async ({ task }) => {
  const messages = takeConsole()
  const isSound = !messages.length && !task.result?.errors?.length
  const own = pages.splice(0).filter(page => !sharedPages.has(page))
  await Promise.all(own.map(page => returnPage(page, isSound)))
  // What pages write while they close doesn't count for the next test.
  takeConsole()
  expect(messages, 'What the page wrote to its console. A test that expects it takes it with takeConsole().').toEqual(
    [],
  )
})

afterAll(async () => {
  await Promise.all([...sharedPages].map(page => returnPage(page, true)))
  sharedPages.clear()
  takeConsole()
})

export const safari = (device: string): string =>
  `Mozilla/5.0 (${device} like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.0 Safari/604.1`
export const phone: BrowserContextOptions = {
  viewport: { width: 390, height: 800 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent: `${safari('iPhone; CPU iPhone OS 17_0')} Mobile/15E148`,
}

/**
 * A phone with the browser that runs the tests. Where heights before and after the viewer's arrival are compared, no
 * other will do: the server foresees lines as the browser of each device draws them.
 */
export const androidPhone: BrowserContextOptions = {
  ...phone,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0.0.0 Mobile Safari/537.36',
}

export const takeConsole = (): string[] => written.splice(0)

/** Opens a new page with its own storage. */
export async function openPage(options: PageOptions = {}): Promise<Page> {
  const page = await takePage({ viewport: { width: 1280, height: 800 }, ...options })
  pages.push(page)
  page.on('console', message => {
    const text = message.text()
    // On a busy machine, this warning doesn't mean a fault.
    const isSlow = text.startsWith('This page is still loading')
    // This one comes from browsers without a graphics card.
    const isDriver = text.includes('GL Driver Message')
    if (['warning', 'error'].includes(message.type()) && !isSlow && !isDriver) written.push(text)
  })
  page.on('pageerror', error => written.push(String(error)))
  return page
}

interface Visit extends PageOptions {
  /** What must be true besides, as an expression of the page. */
  until?: string
}
/** Opens a page of a site, and waits until it is live. */
export async function openLive(address: string, { until = 'true', ...options }: Visit = {}): Promise<Page> {
  const page = await openPage(options)
  await page.goto(address)
  await page.waitForFunction(`window.APP_LOADED && ${until}`)
  return page
}

/**
 * One page for several tests of a file, which only look at it, or put back what they change. It is opened once for each
 * address and device. After a fault, the next test gets a new one.
 *
 *   const shown = shared((path: string, device: BrowserContextOptions) => openLive(host.address + path, device))
 */
export function shared<A extends unknown[]>(open: (...given: A) => Promise<Page>): (...given: A) => Promise<Page> {
  const opened = new Map<string, Page>()
  return async (...given) => {
    const key = JSON.stringify(given)
    const page = opened.get(key) ?? (await open(...given))
    opened.set(key, page)
    sharedPages.add(page)
    onTestFailed(() => {
      opened.delete(key)
      sharedPages.delete(page)
      return returnPage(page, false)
    })
    return page
  }
}

/** Serves a site until the test ends. */
export async function serve(options?: HostOptions): Promise<Host> {
  const port = freePorts.pop() ?? 0
  // By now, another program may have the port.
  const host = await startHost({ port, ...options }).catch(() => startHost(options))
  onTestFinished(async () => {
    await host.close()
    freePorts.push(Number(new URL(host.address).port))
  })
  return host
}

/**
 * Holds files back, until the test lets them come. So a test can see what doesn't wait for them, however slow the machine
 * is.
 */
export async function hold(page: Page, files: string | RegExp): Promise<() => void> {
  let letCome = () => {}
  const isWanted = new Promise<void>(resolve => (letCome = resolve))
  await page.route(files, route => isWanted.then(() => route.continue()))
  return letCome
}

/** The same for the code of a component that few pages need. The names of such files tell nothing. */
export async function holdCode(page: Page, component: string): Promise<() => void> {
  let letCome = () => {}
  const isWanted = new Promise<void>(resolve => (letCome = resolve))
  await page.route(/-late\d*\.js/, async route => {
    const response = await route.fetch()
    if ((await response.text()).includes(`displayName: "${component}"`)) await isWanted
    await route.fulfill({ response })
  })
  return letCome
}

/** From now on, no time limit of the page ends. What waits for a file that a test holds back does so for ever. */
export const stopLimits = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const { setTimeout } = window
    const short = (run: TimerHandler, pause = 0, ...given: unknown[]) =>
      pause < 2500 ? setTimeout(run, pause, ...given) : 0
    Object.assign(window, { setTimeout: short })
  })

/** Pages that this one will open get each touch from a pen, one that can't hover. */
export const touchByPen = (page: Page): Promise<unknown> =>
  page.addInitScript(() => {
    const { get } = Object.getOwnPropertyDescriptor(PointerEvent.prototype, 'pointerType')!
    Object.defineProperty(PointerEvent.prototype, 'pointerType', {
      get() {
        const type = get!.call(this)
        return type === 'touch' ? 'pen' : type
      },
    })
  })

/** Moves a finger sideways. The events have their own times, so the swipe counts as quick even on a busy machine. */
export async function swipe(page: Page, y: number, ...places: number[]): Promise<void> {
  const devtools = await page.context().newCDPSession(page)
  const start = Date.now() / 1000
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at: number, x?: number) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: x === undefined ? [] : [{ x, y }],
      timestamp: start + at * 0.02,
    })
  for (const [at, x] of places.entries()) await touch(at ? 'touchMove' : 'touchStart', at, x)
  await touch('touchEnd', places.length)
  await devtools.detach()
}

type Remote<M> = {
  [N in keyof M]: M[N] extends (...args: infer A) => infer R ? (...args: A) => Promise<Awaited<R>> : never
}

/** The exported functions of a module. Each call runs in a new blank page. Arguments and results are passed as JSON. */
export const inPage = <M>(path: string, options?: BrowserContextOptions): Remote<M> =>
  new Proxy({} as Remote<M>, {
    get:
      (_, name) =>
      async (...args: unknown[]) => {
        const page = await openPage(options)
        await page.goto(`${inject('modulesAddress')}/blank`)
        return page.evaluate(
          `import('/${path}').then(module => module[${JSON.stringify(name)}](...${JSON.stringify(args)}))`,
        )
      },
  })

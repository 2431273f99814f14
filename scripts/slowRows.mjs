// Compares the example site with the same pages as plain HTML, on a slowed phone and line. The pages take turns, and
// tasks are measured by the thread's own clock, since other programs disturb the one on the wall.
import { createServer } from 'node:http'
import { join } from 'node:path'
import { brotliCompressSync, constants } from 'node:zlib'
import { devices } from 'playwright-core'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const ROUNDS = 5
/** How much slower the phone is than this machine. */
const SLOWER = 4
/** In milliseconds and bytes a second. */
const line = { offline: false, latency: 150, downloadThroughput: 200 * 1024, uploadThroughput: 90 * 1024 }
/** A task that takes longer, in milliseconds, keeps the visitor waiting. */
const LONG = 50
const pages = [
  // Of these, 40 go to the frame of an application that works unseen: the browser creates a frame in one go.
  { path: '/', name: 'home page', mostBlocked: 160 },
  { path: '/workshop', name: 'large page', mostBlocked: 200 },
]
const LARGE = pages[1].path

const median = list => list.sort((a, b) => a - b)[list.length >> 1]

/** Serves what the visitor sees, without any script. */
async function startPlainSite(browser, address) {
  const files = {}
  const page = await browser.newPage(devices['Pixel 7'])
  for (const { path } of pages) {
    await page.goto(address + path)
    await page.waitForFunction('window.APP_LOADED')
    await page.waitForTimeout(1000)
    const html = (await page.content())
      .replace(/<script\b[^]*?<\/script>|<link[^>]*preload[^>]*>/g, '')
      .replaceAll(`href="${address}`, 'href="')
    files[path] = brotliCompressSync(html, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } })
  }
  await page.close()
  const server = createServer(({ url }, response) => {
    response.writeHead(files[url] ? 200 : 404, { 'content-type': 'text/html;charset=utf-8', 'content-encoding': 'br' })
    response.end(files[url])
  })
  await new Promise(resolve => server.listen(0, '127.0.0.1', resolve))
  return { address: `http://127.0.0.1:${server.address().port}`, close: () => server.close() }
}

/**
 * Runs in each page. Keeps when the largest picture or text was drawn, when the finger came down, and how long the large
 * page took from then on.
 */
function watch(id) {
  new PerformanceObserver(list => {
    window.largest = list.getEntries().at(-1).startTime
  }).observe({ type: 'largest-contentful-paint', buffered: true })
  addEventListener('pointerdown', ({ timeStamp }) => {
    sessionStorage.touched = performance.timeOrigin + timeStamp
  })
  const look = () => {
    const page = document.getElementById(id)
    if (!sessionStorage.touched || !page || page.offsetHeight < 500) return requestAnimationFrame(look)
    // This is called in the same frame, between layout and painting. A task after it would come behind others.
    const observer = new ResizeObserver(() => {
      window.drawn ??= performance.timeOrigin + performance.now() - sessionStorage.touched
    })
    observer.observe(page)
  }
  requestAnimationFrame(look)
}

async function open(browser, isSlow) {
  const page = await browser.newPage(devices['Pixel 7'])
  const devtools = await page.context().newCDPSession(page)
  if (isSlow) {
    await devtools.send('Network.enable')
    await devtools.send('Network.emulateNetworkConditions', line)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  }
  await page.addInitScript(watch, LARGE.slice(1))
  return { page, devtools }
}

/** Plain pages are done when they have loaded. Before that, ours hasn't all its markup, and would look plain. */
const settled = page =>
  page
    .waitForFunction(
      'document.readyState === "complete" && (!document.getElementById("quv-first-paint") || window.APP_LOADED)',
    )
    .then(() => page.waitForTimeout(1500))

async function drawTimes(browser, address) {
  const { page } = await open(browser, true)
  await page.goto(address, { waitUntil: 'commit' })
  await settled(page)
  const largest = await page.evaluate('largest')
  await page.locator(`a[href$="${LARGE}"]`).first().click({ delay: 100, noWaitAfter: true })
  const tapped = await (await page.waitForFunction('window.drawn')).jsonValue()
  await page.close()
  return { largest, tapped }
}

/**
 * The tasks of the page's main thread from the first paint on, when the visitor may want to touch something, in
 * milliseconds of the slowed phone.
 */
async function tasksOf(browser, address) {
  const { page, devtools } = await open(browser, false)
  const events = []
  devtools.on('Tracing.dataCollected', ({ value }) => events.push(...value))
  const includedCategories = ['toplevel', 'devtools.timeline']
  await devtools.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig: { includedCategories } })
  await page.goto(address, { waitUntil: 'commit' })
  // Whoever asks the page something puts a large script into it first, which would count as a task of its own.
  await new Promise(resolve => setTimeout(resolve, 3000))
  const isComplete = new Promise(resolve => devtools.once('Tracing.tracingComplete', resolve))
  await devtools.send('Tracing.end')
  await isComplete
  await page.close()
  const threadOf = ({ pid, tid }) => `${pid} ${tid}`
  const parsed = events.filter(({ name }) => name === 'ParseHTML').map(threadOf)
  const main = parsed.sort((a, b) => parsed.filter(one => one === b).length - parsed.filter(one => one === a).length)[0]
  const painted = Math.max(...events.filter(({ name }) => name === 'firstContentfulPaint').map(({ ts }) => ts))
  return events
    .filter(event => event.name.endsWith('RunTask') && event.tdur && threadOf(event) === main)
    .filter(({ ts, dur }) => ts + dur > painted)
    .map(({ tdur }) => (tdur / 1000) * SLOWER)
}
const blocked = tasks => tasks.reduce((sum, task) => sum + Math.max(0, task - LONG), 0)

export async function slowRows(browser) {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const host = await module.startHost({ build: true, rendersPages: true })
  const plain = await startPlainSite(browser, host.address)
  const sites = { ours: host.address, plain: plain.address }
  const times = { ours: [], plain: [] }
  const tasks = pages.map(() => ({ ours: [], plain: [] }))
  for (let round = 0; round < ROUNDS; round++) {
    for (const [site, address] of Object.entries(sites)) {
      times[site].push(await drawTimes(browser, address + pages[0].path))
      for (const [index, { path }] of pages.entries()) tasks[index][site].push(await tasksOf(browser, address + path))
    }
  }
  plain.close()
  await host.close()
  const ratio = name => median(times.ours.map(one => one[name])) / median(times.plain.map(one => one[name]))
  const against = (index, read) => `${Math.round(median(tasks[index].plain.map(read)))} ms as plain HTML`
  const longest = list => Math.max(...list)
  return [
    {
      what: 'largest picture of the home page, against the same in plain HTML',
      value: ratio('largest'),
      unit: '×',
      limit: 1,
    },
    {
      what: 'from a tap to a large page, against a new one in plain HTML',
      value: ratio('tapped'),
      unit: '×',
      // Plain HTML is drawn while it arrives. Our page needs its whole document first, so that nothing moves afterwards.
      limit: 1.45,
    },
    ...pages.flatMap(({ name, mostBlocked }, index) => [
      {
        what: `in which the thread is blocked, ${name}, ${against(index, blocked)}`,
        value: median(tasks[index].ours.map(blocked)),
        unit: 'ms',
        limit: mostBlocked,
      },
      {
        what: `longest task, ${name}, ${against(index, longest)}`,
        value: median(tasks[index].ours.map(longest)),
        unit: 'ms',
      },
    ]),
  ]
}

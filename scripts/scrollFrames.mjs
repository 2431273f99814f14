// Counts the frames that are missed while a page with scroll effects is scrolled, with the CPU slowed down four times.
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const COUNT = 30
const HEIGHT = 440
const ROUNDS = 5
/** The speed of scrolling, in pixels per second. */
const SPEED = 4000
const FRAME = 1000 / 60
/** After this time the reports of the page's start have been sent. In milliseconds. */
const REPORTS = 2000

const load = async (...path) =>
  (await runnerImport(join(root, 'dev-host', ...path), { root, logLevel: 'error' })).module

/** A page of strips with parallax pictures and texts that fade in, and the same page without movements. */
async function sites() {
  const [{ siteOf }, { background, columnsStrip, text }] = await Promise.all([
    load('site', 'example.ts'),
    load('site', 'parts.ts'),
  ])
  const siteWith = isMoving => {
    const moving = entrance => isMoving && { entrance: { duration: 1, ...entrance } }
    return siteOf(
      Array.from({ length: COUNT }, (_, at) => {
        const words = {
          ...text(`<p>Strip ${at + 1}</p>`, [20, 200, 400, 40], [20, 200, 280, 40]),
          ...moving({ name: 'FadeIn' }),
        }
        const back = { ...background('umber', 'jug.jpg'), scrollType: 'scroll' }
        const strip = columnsStrip([at * HEIGHT, HEIGHT], at * HEIGHT, back, [
          { width: 980, mobileHeight: HEIGHT, parts: [words] },
        ])
        return { ...strip, ...moving({ action: 'bgScrub', name: 'BgParallax' }) }
      }),
    )
  }
  return { moving: siteWith(true), still: siteWith(false) }
}

async function visit(context, { address }) {
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForFunction('window.APP_LOADED')
  // Late parts of the viewer are loaded once the network is idle.
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(REPORTS)
  return page
}

/** Runs in the page: the same movements, written by hand for this page alone. */
function moveByHand() {
  for (const layer of document.querySelectorAll('quv-bg-media')) {
    const subject = document.getElementById(layer.dataset.containerId)
    layer.animate(
      { translate: [`0 ${innerHeight * 0.2}px`, `0 ${subject.offsetHeight * -0.2}px`] },
      { timeline: new ViewTimeline({ subject }), rangeStart: 'cover 0%', rangeEnd: 'cover 100%', fill: 'both' },
    )
  }
  const observer = new IntersectionObserver(entries => {
    for (const { isIntersecting, target } of entries) {
      if (!isIntersecting) continue
      observer.unobserve(target)
      target.style.opacity = ''
      target.animate({ opacity: [0, 1] }, 1000)
    }
  })
  for (const { parentElement: words } of document.querySelectorAll('#home p')) {
    words.style.opacity = 0
    observer.observe(words)
  }
}

/**
 * Scrolls to the bottom once. Entrances play only once, so each run needs a new page. `work` is the main thread's time
 * in seconds.
 */
async function scrollDown(page) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  const workSoFar = async () =>
    (await devtools.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration').value
  await page.evaluate(() => {
    window.frameTimes = []
    const count = time => window.frameTimes.push(time) && requestAnimationFrame(count)
    requestAnimationFrame(count)
  })
  const before = await workSoFar()
  const yDistance = 400 - COUNT * HEIGHT
  await devtools.send('Input.synthesizeScrollGesture', {
    x: 300,
    y: 200,
    yDistance,
    speed: SPEED,
    gestureSourceType: 'mouse',
  })
  const work = (await workSoFar()) - before
  const times = await page.evaluate(() => window.frameTimes)
  return { work, missed: Math.max(0, Math.round((times.at(-1) - times[0]) / FRAME) + 1 - times.length) }
}

/** Opens the markup that the viewer made, without its scripts: the browser draws the same, and no other script runs. */
async function openByHand(context, { address }, markup) {
  const page = await context.newPage()
  await page.route('**/by-hand', route => route.fulfill({ contentType: 'text/html', body: markup }))
  await page.goto(`${address}/by-hand`)
  await page.evaluate(moveByHand)
  await page.waitForLoadState('networkidle')
  return page
}

export async function scrollRows(browser) {
  const [{ startHost }, { moving, still }] = await Promise.all([load('index.ts'), sites()])
  const hosts = await Promise.all([moving, still].map(site => startHost({ site, build: true })))
  const context = await browser.newContext({ viewport: { width: 640, height: 400 } })
  const model = await visit(context, hosts[0])
  const markup = (await model.content()).replace(/<script\b[^]*?<\/script>/g, '')
  await model.close()
  const rivals = [
    () => visit(context, hosts[0]),
    () => visit(context, hosts[1]),
    () => openByHand(context, hosts[0], markup),
  ]
  const runs = rivals.map(() => [])
  for (let round = 0; round < ROUNDS; round++) {
    for (const [at, open] of rivals.entries()) {
      const page = await open()
      runs[at].push(await scrollDown(page))
      await page.close()
    }
  }
  await context.close()
  await Promise.all(hosts.map(host => host.close()))
  // Other programs cost frames in most rounds, so the best round counts. The main thread's own clock doesn't include
  // them.
  const fewest = runs.map(own => Math.min(...own.map(({ missed }) => missed)))
  const [work, , workByHand] = runs.map(own => own.map(run => run.work).sort((a, b) => a - b)[ROUNDS >> 1])
  const ways = [
    `with ${COUNT} scroll effects and entrances`,
    'the same page without them',
    'the same movements by hand',
  ]
  return [
    ...ways.map((way, at) => ({
      what: `missed while a page is scrolled for ${Math.round((COUNT * HEIGHT) / SPEED)} seconds, browser slowed four times: ${way}`,
      value: fewest[at],
      unit: 'frames',
    })),
    {
      what: 'work of the page for these movements, against the same by hand',
      value: work / workByHand,
      unit: '×',
      limit: 1.5,
    },
  ]
}

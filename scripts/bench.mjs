// npm run bench: builds each "bench/*.bench.ts", runs it in Chromium and prints the results. Words after the command
// choose files.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { requireChromium } from './chromium.mjs'
import { installPackages, root } from './prepare.mjs'

// This has to run before Vite and Playwright are loaded. They are imported with `await import`
// because static imports would be resolved before this line, and fail where the packages are still
// absent.
installPackages()
const executablePath = requireChromium()
const { runnerImport } = await import('vite')
const { chromium } = await import('playwright-core')
const { benchPages } = await import('./benchPages.mjs')
const { coldRows } = await import('./coldRows.mjs')
const { costOfFrames } = await import('./costOfFrames.mjs')
const { costOfReports } = await import('./costOfReports.mjs')
const { costOfSiteCode } = await import('./costOfSiteCode.mjs')
const { motionCodeOfStillPage } = await import('./motionCode.mjs')
const { scrollRows } = await import('./scrollFrames.mjs')
const { slowRows } = await import('./slowRows.mjs')

const words = process.argv.slice(2)
/**
 * A part of a name is enough: "re" chooses "reports" and each bench file with "re" in its name.
 * Without words, everything runs.
 */
const isChosen = name => !words.length || words.some(word => name.includes(word))

/**
 * Compares the exact value but prints a rounded one: 151.4 against a limit of 151 appears as 151
 * and is still too much. A limit of 0 counts as a limit, since only undefined means none.
 */
function print({ what, value, unit, limit }) {
  const isOver = limit !== undefined && value > limit
  const number = value.toFixed(value < 10 ? 2 : 0).padStart(8)
  console.log(
    `${number} ${unit.padEnd(8)}${what}${limit === undefined ? '' : ` (at most ${limit}${isOver ? ': too much' : ''})`}`,
  )
}

/**
 * The flag gives pages a `gc` function, with which a measurement can clear the memory first.
 */
const browser = await chromium.launch({ executablePath, args: ['--js-flags=--expose-gc'] })
const pages = await benchPages(browser)
for (const file of readdirSync(join(root, 'bench')).filter(name => name.endsWith('.bench.ts') && isChosen(name))) {
  await pages.add(file)
  const page = await pages.open()
  // The text runs in the page, where the import finds the file that `pages.add` has put at this
  // address. The rows come back as plain data.
  const rows = await page.evaluate(`import('/${file}.js').then(bench => bench.measure())`)
  rows.forEach(print)
  await page.close()
}
if (isChosen('cold')) (await coldRows(pages)).forEach(print)
await pages.close()
if (isChosen('size'))
  print({
    what: 'all code before the first render, compressed',
    value: (await sizeBeforeFirstRender()) / 1024,
    unit: 'KB',
    limit: 151,
  })
if (isChosen('chat'))
  print({ what: "the chat's button, compressed", value: (await sizeOfChatButton()) / 1024, unit: 'KB', limit: 40 })
if (isChosen('trips'))
  print({ what: 'in a row until the first render', value: await answersInARow(), unit: 'answers', limit: 3.2 })
if (isChosen('reports'))
  print({
    what: 'until the first render with all reports, against none',
    value: await costOfReports(browser),
    unit: '×',
    limit: 1.05,
  })
if (isChosen('frames'))
  print({
    what: 'until the largest picture of a page with ten applications, against the same page without them',
    value: await costOfFrames(browser),
    unit: '×',
    limit: 1.05,
  })
if (isChosen('script'))
  print({
    what: 'until the largest picture of a page with a script that changes nothing, against none',
    value: await costOfSiteCode(browser),
    unit: '×',
    limit: 1.05,
  })
if (isChosen('motion'))
  print({
    what: 'code that a page without motion loads for it',
    value: (await motionCodeOfStillPage(browser)) / 1024,
    unit: 'KB',
    limit: 0,
  })
if (isChosen('scroll')) (await scrollRows(browser)).forEach(print)
if (isChosen('slow')) (await slowRows(browser)).forEach(print)
await browser.close()

/** Opens the example site, and reads something once the first page is complete. */
async function visitExample(delay, read) {
  // Loads the host's TypeScript without a build step of its own.
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const host = await module.startHost({ build: true })
  // The first request builds the viewer.
  await fetch(host.address)
  // Delays come after the request above, so neither the build nor its wait is part of what the
  // page measures. The pattern fits any address.
  host.delay(/./, delay)
  const page = await browser.newPage()
  // Returns as soon as the answer begins; the wait for the mark below decides when the page is
  // ready.
  await page.goto(host.address, { waitUntil: 'commit' })
  await page.waitForFunction(() => performance.getEntriesByType('mark').some(mark => / complete$/.test(mark.name)))
  const result = await page.evaluate(read)
  await page.close()
  await host.close()
  return result
}

/**
 * The compressed size of all scripts that a visitor's browser loads before the first render, including those in the
 * page.
 */
async function sizeBeforeFirstRender() {
  const code = await visitExample(0, async () => {
    // Scripts requested after this mark belong to later work and are left out.
    const { startTime } = performance.getEntriesByType('mark').find(mark => / complete$/.test(mark.name))
    const files = performance
      .getEntriesByType('resource')
      .filter(file => /\.js$/.test(file.name) && file.startTime < startTime)
    const fetched = files.map(file => fetch(file.name).then(answer => answer.text()))
    // JSON blocks are data, not code, and scripts with an address are already among the files.
    const inline = [...document.scripts]
      .filter(script => !script.src && script.type !== 'application/json')
      .map(script => script.text)
    return [...inline, ...(await Promise.all(fetched))]
  })
  // Each script is compressed by itself, as separate answers are, so likenesses between files save
  // nothing.
  return code.reduce((sum, text) => sum + brotliCompressSync(text).length, 0)
}

/** All that the chat's frame loads before its button is there. The rest comes when it is needed. */
async function sizeOfChatButton() {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const host = await module.startHost({ build: true, site: module.exampleSite({ hasChat: true }) })
  const page = await browser.newPage()
  await page.goto(`${host.address}/with-chat`)
  const frame = page.frameLocator('#chat-widget iframe')
  await frame.locator('[data-hook=expand-button]').waitFor()
  const code = await frame.locator('body').evaluate(async () => {
    // Inline scripts have no address; `flatMap` drops the empty list that stands for them.
    const addresses = [...document.scripts].flatMap(({ src }) => src || [])
    const fetched = addresses.map(address => fetch(address).then(answer => answer.text()))
    return [...document.scripts].map(script => script.text).concat(await Promise.all(fetched))
  })
  await page.close()
  await host.close()
  return code.reduce((sum, text) => sum + brotliCompressSync(text).length, 0)
}

/**
 * The number of requests that wait for each other. Each one delays the page by a second if all answers are a second
 * slower.
 */
async function answersInARow() {
  // Runs inside the page, so it can't use anything from this module.
  const timeOfRender = () => performance.getEntriesByType('mark').find(mark => / complete$/.test(mark.name)).startTime
  const renderedAfter = async delay => {
    const times = []
    // Disturbances only make a visit longer, so the shortest of three is the nearest to the truth.
    while (times.length < 3) times.push(await visitExample(delay, timeOfRender))
    return Math.min(...times)
  }
  // What doesn't depend on the delay cancels out. With three requests in a row and 600 ms of other
  // work, the times are 5100 and 2100 ms, and the difference of 3000 gives 3.
  return ((await renderedAfter(1500)) - (await renderedAfter(500))) / 1000
}

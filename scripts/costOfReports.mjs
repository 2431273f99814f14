// Measures how much all reports delay the first page: ours and those to the owner's services.
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const ROUNDS = 21

/**
 * Visits with and without reports take turns, so that a busy machine slows down both. The median of each kind counts.
 */
export async function costOfReports(browser) {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const host = await module.startHost({ build: true })
  // The first request builds the viewer.
  await fetch(host.address)
  const times = { '/': [], '/?suppressbi=true': [] }
  for (let round = 0; round < ROUNDS; round++) {
    for (const [path, own] of Object.entries(times))
      own.push(await threadTimeUntil(browser, host.address + path, untilRender))
  }
  await host.close()
  const [all, none] = Object.values(times).map(own => own.sort((one, other) => one - other)[ROUNDS >> 1])
  return all / none
}

const untilRender = {
  category: 'blink.user_timing',
  isEnd: name => / complete$/.test(name),
  isDone: () => performance.getEntriesByType('mark').some(mark => / complete$/.test(mark.name)),
}

/**
 * The main thread's time until an event of the page, on its own clock, so that other programs don't disturb it. The last
 * such event counts.
 */
export async function threadTimeUntil(browser, address, { category, isEnd, isDone }) {
  const page = await browser.newPage()
  await browser.startTracing(page, { categories: [category, 'devtools.timeline'] })
  await page.goto(address, { waitUntil: 'commit' })
  await page.waitForFunction(isDone)
  const { traceEvents } = JSON.parse(await browser.stopTracing())
  await page.close()
  const end = traceEvents.findLast(({ cat, name }) => cat.includes(category) && isEnd(name))
  // Paints don't bear the thread's time, so that of the event before them counts.
  const before = traceEvents.filter(
    ({ tid, pid, ts, tts }) => tid === end.tid && pid === end.pid && tts && ts <= end.ts,
  )
  const starts = before.filter(({ name, args }) => name === 'ParseHTML' && args.beginData?.url === address)
  return Math.max(...before.map(({ tts }) => tts)) - Math.min(...starts.map(({ tts }) => tts))
}

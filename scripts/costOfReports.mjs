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
    for (const [path, own] of Object.entries(times)) own.push(await timeUntilRender(browser, host.address + path))
  }
  await host.close()
  const [all, none] = Object.values(times).map(own => own.sort((one, other) => one - other)[ROUNDS >> 1])
  return all / none
}

/** The main thread's time until the first render, on its own clock, so that other programs don't disturb it. */
async function timeUntilRender(browser, address) {
  const page = await browser.newPage()
  await browser.startTracing(page, { categories: ['blink.user_timing', 'devtools.timeline'] })
  await page.goto(address, { waitUntil: 'commit' })
  await page.waitForFunction(() => performance.getEntriesByType('mark').some(mark => / complete$/.test(mark.name)))
  const { traceEvents } = JSON.parse(await browser.stopTracing())
  await page.close()
  const render = traceEvents.find(({ cat, name }) => cat === 'blink.user_timing' && / complete$/.test(name))
  const isStart = ({ tid, pid, name, args }) =>
    tid === render.tid && pid === render.pid && name === 'ParseHTML' && args.beginData?.url === address
  return render.tts - Math.min(...traceEvents.filter(isStart).map(({ tts }) => tts))
}

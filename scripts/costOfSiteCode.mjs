// Measures how much a script that changes nothing delays its page, until the largest picture stands.
import { cpSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const ROUNDS = 25

/** The same page with its script and without takes turns, so that a busy machine slows down both. */
export async function costOfSiteCode(browser) {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const site = module.exampleSite()
  const folder = mkdtempSync(join(tmpdir(), 'plain-site-'))
  for (const part of ['media', 'fonts']) cpSync(join(site.folder, part), join(folder, part), { recursive: true })
  const hosts = await Promise.all(
    [site, { ...site, folder }].map(one => module.startHost({ site: one, build: true, rendersPages: true })),
  )
  // The first request builds the viewer and draws the page.
  for (const host of hosts) await fetch(`${host.address}/order`)
  const times = hosts.map(() => [])
  for (let round = 0; round < ROUNDS; round++) {
    for (const [index, host] of hosts.entries()) times[index].push(await timeOfLargestPicture(browser, host.address))
  }
  await Promise.all(hosts.map(host => host.close()))
  rmSync(folder, { recursive: true })
  const [scripted, plain] = times.map(own => own.sort((one, other) => one - other)[ROUNDS >> 2])
  return scripted / plain
}

async function timeOfLargestPicture(browser, address) {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } })
  await page.route('**/pages/order.js', route => route.fulfill({ body: '', contentType: 'text/javascript' }))
  await page.addInitScript(() => {
    const observer = new PerformanceObserver(list =>
      Object.assign(window, { largest: list.getEntries().at(-1).startTime }),
    )
    observer.observe({ type: 'largest-contentful-paint', buffered: true })
  })
  await page.goto(`${address}/order`)
  await page.waitForFunction('window.APP_LOADED && window.largest')
  const time = await page.evaluate('largest')
  await page.close()
  return time
}

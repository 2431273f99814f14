// Measures how much ten applications in frames delay the page that they are on.
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { threadTimeUntil } from './costOfReports.mjs'
import { root } from './prepare.mjs'

const ROUNDS = 15

const widget = (_, index) => ({
  id: `frame-${index}`,
  style: 'application',
  box: [700, 100 + index * 70, 280, 62],
  mobile: [20, 100 + index * 70, 280, 62],
  data: { type: 'TPAWidget', applicationId: '10', widgetId: 'seat', referenceId: `frame-${index}` },
})

/** The example site with so many frames at the top of its first page. */
function siteWith({ exampleSite, siteOf }, count) {
  const site = exampleSite()
  const home = structuredClone(site.pages.home)
  const more = siteOf(Array.from({ length: count }, widget)).pages.home
  home.structure.components.push(...more.structure.components)
  for (const [name, items] of Object.entries(more.data)) home.data[name] = { ...items, ...home.data[name] }
  return { ...site, pages: { ...site.pages, home } }
}

/** Visits with and without frames take turns, so that a busy machine slows down both. A fast one of each kind counts. */
export async function costOfFrames(browser) {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const kinds = []
  for (const count of [10, 0]) {
    const host = await module.startHost({ build: true, rendersPages: true, site: siteWith(module, count) })
    // The first request builds the viewer, and the second one gets the drawn page.
    await fetch(host.address)
    kinds.push({ host, times: [] })
  }
  for (let round = 0; round < ROUNDS; round++) {
    for (const { host, times } of kinds) times.push(await threadTimeUntil(browser, `${host.address}/`, untilPicture))
  }
  await Promise.all(kinds.map(({ host }) => host.close()))
  const [framed, plain] = kinds.map(({ times }) => times.sort((one, other) => one - other)[ROUNDS >> 2])
  return framed / plain
}

const untilPicture = {
  category: 'loading',
  isEnd: name => name === 'largestContentfulPaint::Candidate',
  // All frames have started by then.
  isDone: () => window.APP_LOADED && [...document.querySelectorAll('iframe')].every(frame => frame.src),
}

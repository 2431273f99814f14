// Measures how much ten applications in frames delay the page that they are on.
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { threadTimeUntil } from './costOfReports.mjs'
import { root } from './prepare.mjs'

const ROUNDS = 21
const load = file =>
  runnerImport(join(root, 'dev-host', file), { root, logLevel: 'error' }).then(({ module }) => module)

/** Visits with and without frames take turns, so that a busy machine slows down both. A fast one of each kind counts. */
export async function costOfFrames(browser) {
  const { startHost } = await load('index.ts')
  const { siteOf } = await load('site/example.ts')
  const { photo } = await load('site/parts.ts')
  const widget = (_, index) => ({
    style: 'application',
    box: [(index % 2) * 500, 460 + Math.floor(index / 2) * 70, 480, 62],
    mobile: [20, 300 + index * 70, 280, 62],
    data: { type: 'TPAWidget', applicationId: '10', widgetId: 'seat', referenceId: `seat-${index}` },
  })
  const hostWith = count => {
    const picture = photo('wheel.jpg', 'A wet bowl', [0, 20, 980, 420], [20, 20, 280, 260])
    const site = siteOf([picture, ...Array.from({ length: count }, widget)])
    // A site with members has applications too.
    return startHost({ build: true, rendersPages: true, site: { ...site, guards: { none: 'members' } } })
  }
  const kinds = []
  for (const count of [10, 0]) {
    const host = await hostWith(count)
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

// Measures the first page of a visit, for which the browser must compile all code.
import { join } from 'node:path'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const COUNT = 1000
const ROUNDS = 15

/**
 * The time that scripts take, in milliseconds. It is measured on the thread's own clock, so other programs don't
 * disturb it.
 */
async function timeOf(page, file, content) {
  await page.evaluate(({ documents, places, markup }) => {
    Object.assign(window, { documents, places })
    // The server's markup has been laid out before the code arrives.
    document.body.innerHTML = `<div id="page"${markup ? '' : ' style="display: none"'}>${markup}</div>`
    void document.body.offsetHeight
  }, content)
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  const scriptTime = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'ScriptDuration').value * 1000
  }
  const before = await scriptTime()
  await page.addScriptTag({ type: 'module', url: `/${file}.js` })
  return (await scriptTime()) - before
}

export async function coldRows(pages) {
  const { module } = await runnerImport(join(root, 'bench', 'documents.ts'), { root, logLevel: 'error' })
  const content = { documents: module.documentsOf(COUNT), places: module.placesOf(COUNT), markup: '' }
  const times = { site: [[], []], hand: [[], []] }
  const markup = {}
  for (const file of Object.keys(times)) await pages.add(`cold/${file}.ts`)
  for (let round = 0; round < ROUNDS; round++) {
    for (const [file, [fromScratch, adopted]] of Object.entries(times)) {
      for (const [kind, own] of [
        [fromScratch, ''],
        [adopted, markup[file]],
      ]) {
        const page = await pages.open()
        kind.push(await timeOf(page, `cold/${file}.ts`, { ...content, markup: own }))
        markup[file] = await page.evaluate(() => document.getElementById('page').innerHTML)
        await page.close()
      }
    }
  }
  // The shortest times are luck: one in ten of the page by hand takes a third less than usual.
  const median = list => list.sort((a, b) => a - b)[ROUNDS >> 1]
  return [
    ['from scratch', 3],
    ['over its server markup, the first task', 1.5],
  ].map(([how, limit], index) => ({
    what: `first page of a visit, ${COUNT} components ${how}, against the same by hand`,
    value: median(times.site[index]) / median(times.hand[index]),
    unit: '×',
    limit,
  }))
}

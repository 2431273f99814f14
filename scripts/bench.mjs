// npm run bench: builds each "bench/*.bench.ts", runs it in Chromium and prints what it measured. Words behind it choose files.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { requireChromium } from './chromium.mjs'
import { installPackages, root } from './prepare.mjs'

installPackages()
const executablePath = requireChromium()
const { build, runnerImport } = await import('vite')
const { chromium } = await import('playwright-core')

/** As a visitor's browser gets it: small, and without the checks that only help us. */
async function bundle(file) {
  const result = await build({
    root,
    configFile: false,
    logLevel: 'error',
    define: { 'import.meta.env.DEV': 'false', 'import.meta.env.PROD': 'true', 'process.env.NODE_ENV': '"production"' },
    build: { write: false, minify: true, lib: { entry: join(root, 'bench', file), formats: ['iife'], name: 'bench' } },
  })
  return [result].flat()[0].output[0].code
}

const words = process.argv.slice(2)
const isChosen = name => !words.length || words.some(word => name.includes(word))

function print({ what, value, unit, limit }) {
  const isOver = limit !== undefined && value > limit
  const number = value.toFixed(value < 10 ? 2 : 0).padStart(8)
  console.log(`${number} ${unit.padEnd(8)}${what}${limit === undefined ? '' : ` (at most ${limit}${isOver ? ': too much' : ''})`}`)
}

const browser = await chromium.launch({ executablePath, args: ['--js-flags=--expose-gc'] })
for (const file of readdirSync(join(root, 'bench')).filter(name => name.endsWith('.bench.ts') && isChosen(name))) {
  const page = await browser.newPage()
  page.on('pageerror', error => console.error(error))
  page.on('console', message => message.type() === 'error' && console.error(message.text()))
  await page.setContent('<!doctype html><body></body>')
  await page.addScriptTag({ content: await bundle(file) })
  const rows = await page.evaluate('bench.measure()')
  rows.forEach(print)
  await page.close()
}
if (isChosen('size')) print({ what: 'all code before the first render, compressed', value: (await sizeBeforeFirstRender()) / 1024, unit: 'KB', limit: 150 })
await browser.close()

/** What a visitor's browser asked for until the example site's first page was there, and the scripts that came with the page. */
async function sizeBeforeFirstRender() {
  const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
  const host = await module.startHost({ build: true })
  const page = await browser.newPage()
  await page.goto(host.address)
  await page.waitForFunction(() => performance.getEntriesByType('mark').some(mark => / complete$/.test(mark.name)))
  const code = await page.evaluate(async () => {
    const { startTime } = performance.getEntriesByType('mark').find(mark => / complete$/.test(mark.name))
    const files = performance.getEntriesByType('resource').filter(file => /\.js$/.test(file.name) && file.startTime < startTime)
    const fetched = files.map(file => fetch(file.name).then(answer => answer.text()))
    const inline = [...document.scripts].filter(script => !script.src && script.type !== 'application/json').map(script => script.text)
    return [...inline, ...(await Promise.all(fetched))]
  })
  await page.close()
  await host.close()
  return code.reduce((sum, text) => sum + brotliCompressSync(text).length, 0)
}

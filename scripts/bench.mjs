// npm run bench: builds each "bench/*.bench.ts", runs it in Chromium and prints what it measured. Words behind it choose files.
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { requireChromium } from './chromium.mjs'
import { installPackages, root } from './prepare.mjs'

installPackages()
const executablePath = requireChromium()
const { build } = await import('vite')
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
await browser.close()

if (isChosen('size')) {
  const { buildViewer } = await import('./build.mjs')
  const folder = mkdtempSync(join(tmpdir(), 'viewer-'))
  await buildViewer(folder, true)
  const size = sizeBeforeFirstRender(folder)
  if (size === undefined) console.log('The size of the code before the first render cannot be measured yet: there is no main entry.')
  else print({ what: 'all code before the first render, compressed', value: size / 1024, unit: 'KB', limit: 150 })
  rmSync(folder, { recursive: true })
}

/** The entry and what it imports at once. What is loaded on demand does not count. */
function sizeBeforeFirstRender(folder) {
  if (!readdirSync(folder).includes('manifest.json')) return undefined
  const manifest = JSON.parse(readFileSync(join(folder, 'manifest.json'), 'utf8'))
  const entry = Object.keys(manifest).find(key => manifest[key].isEntry)
  const needed = new Set([entry])
  for (const key of needed) manifest[key].imports?.forEach(other => needed.add(other))
  return [...needed].reduce((sum, key) => sum + brotliCompressSync(readFileSync(join(folder, manifest[key].file))).length, 0)
}

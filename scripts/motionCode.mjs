// Measures how much code for animations a page without any loads.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const load = async (...path) =>
  (await runnerImport(join(root, 'dev-host', ...path), { root, logLevel: 'error' })).module

/** The viewer's files that only animations need. */
async function filesOfMotion() {
  const { folder } = await (await load('code.ts')).builtCode(true)
  const entries = Object.entries(JSON.parse(readFileSync(join(folder, 'manifest.json'), 'utf8')))
  const files = entries.flatMap(([source, { file }]) => (source.includes('features/animations/') ? [file] : []))
  if (!files.length) throw new Error('No file of the viewer holds the movements any more: measure another way.')
  return new Map(files.map(file => [file, brotliCompressSync(readFileSync(join(folder, file))).length]))
}

/** The compressed size of these files, in bytes, that a page with a single text loads. */
export async function motionCodeOfStillPage(browser) {
  const [{ startHost }, { siteOf }, { text }] = await Promise.all([
    load('index.ts'),
    load('site', 'example.ts'),
    load('site', 'parts.ts'),
  ])
  const site = siteOf([text('<p>Nothing moves here.</p>', [20, 20, 400, 40])])
  for (const properties of Object.values(site.pages.masterPage.data.component_properties)) delete properties.transition
  const host = await startHost({ site, build: true })
  const page = await browser.newPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  // Once the network is idle, all late code has loaded.
  await page.waitForLoadState('networkidle')
  await page.close()
  const sizes = [...(await filesOfMotion())].map(([file, size]) => (host.received(file).length ? size : 0))
  await host.close()
  return sizes.reduce((sum, size) => sum + size, 0)
}

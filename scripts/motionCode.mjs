// Measures how much code for animations a page without any loads.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { brotliCompressSync } from 'node:zlib'
import { runnerImport } from 'vite'
import { root } from './prepare.mjs'

const load = async (...path) =>
  (await runnerImport(join(root, 'dev-host', ...path), { root, logLevel: 'error' })).module

/** The viewer's file that only animations need. The build puts them into one of this name. */
async function fileOfMotion() {
  const { folder } = await (await load('code.ts')).builtCode(true)
  const chunks = Object.values(JSON.parse(readFileSync(join(folder, 'manifest.json'), 'utf8')))
  const file = chunks.find(({ name }) => name === 'animations')?.file
  if (!file) throw new Error('No file of the viewer is called "animations" any more: see the groups in build.mjs.')
  return { file, size: brotliCompressSync(readFileSync(join(folder, file))).length }
}

/** How many compressed bytes of it a page with a single text loads. */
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
  const { file, size } = await fileOfMotion()
  await host.close()
  return host.received(file).length ? size : 0
}

// Builds the viewer: two small scripts that stand in every page, and the modules that the page loads.
import { existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from 'vite'
import { root } from './prepare.mjs'

const pageScripts = ['head', 'body']
const mainEntry = 'src/fesk-main/app/main.ts'

/**
 * @param {string} folder where the files go, "manifest.json" with them
 * @param {boolean} isFinal small, and without the checks that only help us
 */
export async function buildViewer(folder, isFinal) {
  const shared = {
    root,
    logLevel: /** @type {const} */ ('warn'),
    base: './',
    define: { 'import.meta.env.DEV': String(!isFinal), 'import.meta.env.PROD': String(isFinal) },
  }
  if (existsSync(join(root, mainEntry))) {
    await build({
      ...shared,
      build: {
        outDir: folder,
        emptyOutDir: false,
        minify: isFinal,
        sourcemap: !isFinal,
        manifest: 'manifest.json',
        modulePreload: { polyfill: false },
        rollupOptions: { input: mainEntry },
      },
    })
  }
  for (const name of pageScripts) {
    const result = await build({
      ...shared,
      build: { write: false, rollupOptions: { input: `src/page/${name}.ts`, output: { format: 'iife' } } },
    })
    const [output] = [result].flat()
    if (!('output' in output)) throw new Error('The build watches files and gives no result.')
    writeFileSync(join(folder, `${name}.js`), output.output[0].code)
  }
}

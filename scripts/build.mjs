// Builds the viewer: two small scripts that stand in every page, the script of its elements, and the modules that it loads.
import { existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from 'vite'
import { buildServer } from './buildServer.mjs'
import { root } from './prepare.mjs'

/** Each is one file, ready to run without any other. */
const scripts = { head: 'src/page/head.ts', body: 'src/page/body.ts', elements: 'src/fesk-custom-elements/main.ts' }
const mainEntry = 'src/fesk-main/app/main.ts'

/** The bundler puts a helper into the main entry that loads neighbours and styles of lazy chunks. Ours have none. */
const plainImports = {
  name: 'plain-imports',
  enforce: /** @type {const} */ ('pre'),
  load: id => (id.includes('vite/preload-helper') ? 'export const __vitePreload = load => load()' : undefined),
}

/**
 * What every build of ours says alike.
 * @param {boolean} isFinal small, and without the checks that only help us
 */
export const settingsFor = isFinal => ({
  root,
  logLevel: /** @type {const} */ ('warn'),
  base: './',
  define: { 'import.meta.env.DEV': String(!isFinal), 'import.meta.env.PROD': String(isFinal) },
  plugins: [plainImports],
})

/**
 * @param {string} folder where the files go, "manifest.json" with them
 * @param {boolean} isFinal
 */
export async function buildViewer(folder, isFinal) {
  if (existsSync(join(root, mainEntry))) {
    await build({
      ...settingsFor(isFinal),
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
  await buildServer(folder)
  for (const [name, input] of Object.entries(scripts)) {
    const result = await build({
      ...settingsFor(isFinal),
      build: { write: false, rollupOptions: { input, output: { format: 'iife' } } },
    })
    const [output] = [result].flat()
    if (!('output' in output)) throw new Error('The build watches files and gives no result.')
    writeFileSync(join(folder, `${name}.js`), output.output[0].code)
  }
}

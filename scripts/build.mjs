// Builds the viewer: two small scripts that stand in every page, the module of its elements, and the modules that it
// loads.
import { existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { build } from 'vite'
import { buildServer } from './buildServer.mjs'
import { root } from './prepare.mjs'

/** Each is one file, ready to run without any other. They stand in the page itself. */
const scripts = { head: 'src/page/head.ts', body: 'src/page/body.ts' }
const elements = 'src/fesk-custom-elements/main.ts'
const mainEntry = 'src/fesk-main/app/main.ts'

/**
 * A lazy chunk names the neighbours that it needs. They are asked for together with it, not when it has come. The
 * bundler's own helper does the same, but looks after styles too, and ours have none.
 */
const neighbours = `
const asked = new Set()
export function __vitePreload(load, files = [], importer) {
  for (const file of files) {
    const { href } = new URL(file, importer)
    if (asked.has(href)) continue
    asked.add(href)
    document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }))
  }
  return load()
}`
const lazyImports = (name, code) => ({
  name, enforce: /** @type {const} */ ('pre'), load: id => (id.includes('vite/preload-helper') ? code : undefined),
})
const loadNeighbours = lazyImports('load-neighbours', neighbours)
/** For code whose lazy parts need nothing but itself. */
const loadAlone = lazyImports('load-alone', 'export const __vitePreload = load => load()')

/** The elements have all about pictures with them, and the viewer takes it from there: no visitor loads it twice. */
const picturesFromElements = {
  name: 'pictures-from-elements',
  enforce: /** @type {const} */ ('pre'),
  resolveId: id => (id.endsWith('/helpers/pictures') ? { id: '../elements.js', external: true } : undefined),
}

/**
 * Code that is asked for together is one piece, or the page waits for several answers. An earlier group keeps what a
 * later one needs as well. All other lazy files are pieces of their own.
 */
export const groups = [
  // With what lays out the server's markup before the viewer is there.
  { name: 'main', test: /fesk-main\/app\/main\.ts$|pageLayout\/warmup\.ts$|rolldown\/runtime/ },
  { name: 'viewer', test: /fesk-main\/app\/viewer\.ts$|pageLayout\/late\.ts$/ },
  // Comes right after the first render, and must not wait for what few pages have.
  { name: 'answers', test: /features\/\w+\/answers\.ts$/ },
  // All that this menu needs, in one answer.
  { name: 'anchorsMenu', test: /features\/anchors\/(?:props|late|menu\/late)\.ts$/ },
  // Phones ask for menu and quick actions without the rest.
  {
    name: 'otherProps',
    test: /features\/(?!inlinePopups|quickActions)\w+\/props\.ts$|view-model\/props\/other\/index\.ts$/,
  },
].map((group, index, { length }) => ({ ...group, priority: length - index }))

/**
 * Most of this code runs before the first render. So the browser compiles it while it loads, beside the page's thread.
 */
const compiledOnLoad = {
  name: 'compiled-on-load',
  generateBundle: {
    order: /** @type {const} */ ('post'),
    handler({ format }, bundle) {
      if (format === 'iife') return
      for (const chunk of Object.values(bundle)) {
        if (!chunk.isEntry && chunk.name !== 'viewer') continue
        chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
        // The new line comes from no source.
        const map = bundle[chunk.sourcemapFileName ?? '']
        if (map) map.source = map.source.replace('"mappings":"', '"mappings":";')
      }
    },
  },
}

/**
 * What every build of ours says alike.
 * @param {boolean} isFinal small, and without the checks that only help us
 */
export const settingsFor = (isFinal, plugins = [], imports = loadNeighbours) => ({
  root,
  logLevel: /** @type {const} */ ('warn'),
  base: './',
  define: { 'import.meta.env.DEV': String(!isFinal), 'import.meta.env.PROD': String(isFinal) },
  plugins: [imports, ...(isFinal ? [compiledOnLoad] : []), ...plugins],
})

/**
 * @param {string} folder where the files go, "manifest.json" with them
 * @param {boolean} isFinal
 */
export async function buildViewer(folder, isFinal) {
  if (existsSync(join(root, mainEntry))) {
    await build({
      ...settingsFor(isFinal, [picturesFromElements]),
      build: {
        outDir: folder,
        emptyOutDir: false,
        minify: isFinal,
        // The error service, and "/reports", read with them where an error happened. No file tells visitors of its map.
        sourcemap: isFinal ? 'hidden' : true,
        manifest: 'manifest.json',
        modulePreload: { polyfill: false },
        rollupOptions: { input: mainEntry, output: { codeSplitting: { groups } } },
      },
    })
  }
  await buildServer(folder)
  await build({
    ...settingsFor(isFinal, [], loadAlone),
    build: {
      outDir: folder,
      emptyOutDir: false,
      modulePreload: false,
      rollupOptions: {
        input: { elements },
        preserveEntrySignatures: 'allow-extension',
        output: {
          entryFileNames: '[name].js',
          codeSplitting: { groups: [{ name: 'elements', test: /elements\/main\.ts$/ }] },
        },
      },
    },
  })
  for (const [name, input] of Object.entries(scripts)) {
    const result = await build({
      ...settingsFor(isFinal),
      build: { write: false, rollupOptions: { input, preserveEntrySignatures: 'strict', output: { format: 'iife' } } },
    })
    const [output] = [result].flat()
    if (!('output' in output)) throw new Error('The build watches files and gives no result.')
    writeFileSync(join(folder, `${name}.js`), output.output[0].code)
  }
}

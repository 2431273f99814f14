// Builds the viewer: two small scripts for the page itself, the module of custom elements, and the viewer's modules.
import { cpSync, existsSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { minify } from 'terser'
import { build, runnerImport } from 'vite'
import { buildServer } from './buildServer.mjs'
import { root } from './prepare.mjs'

/** The scripts that are written into the page itself. Each is a single file. */
const scripts = {
  head: 'src/page/head.ts',
  consent: 'src/page/consent.ts',
  body: 'src/page/body.ts',
  siteCode: 'src/page/siteCode.ts',
  menus: 'src/fesk-custom-elements/firstFit.ts',
  pictures: 'src/fesk-custom-elements/firstPicture.ts',
  entrances: 'src/features/animations/early.ts',
}
const elements = 'src/fesk-custom-elements/main.ts'
const mainEntry = 'src/fesk-main/app/main.ts'
const chat = 'src/site-widget/main.tsx'
/** Pages that the viewer shows in windows. They are served as they stand. */
const pages = 'fesk-main/static'

/**
 * Loads a lazy file together with the files that it needs, instead of one after the other. The bundler's own helper
 * does the same, but it also handles style sheets, which we don't have. The page hears which file didn't come: see
 * `fesk-main/app/releases.ts`.
 *
 * Once Firefox has failed to load a module, neither that module nor those that import it can be loaded until the
 * visitor leaves the page. So there we fetch the files first: that may fail and succeed later.
 *
 * Once WebKit has failed to load a preloaded module, it can't be imported on any page of the site, not even after a
 * reload, until somebody fetches it. So we do, whether that succeeds or not. The server preloads the viewer, too.
 *
 * Many parts of a page may need the same file. One that didn't come rests for half a second, and nothing is fetched anew
 * more often than that. Otherwise each visitor would ask a server in trouble a hundred times a second.
 */
const neighbours = `
const asked = new Map()
const resting = new Map()
const keepsFailures = 'mozInnerScreenX' in globalThis
function preload(href) {
  document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }))
}
async function fetchFile(href) {
  try {
    const answer = await fetch(href)
    // The login page of a hotel's network answers, too.
    if (!answer.ok || !/script/.test(answer.headers.get('content-type')))
      throw new Error(href + ' could not be loaded. Status: ' + answer.status)
    await answer.arrayBuffer()
  } catch (error) {
    asked.delete(href)
    throw error
  }
}
function unlessResting(name, act) {
  if (resting.has(name)) return
  resting.set(name, new Promise(rested => setTimeout(() => rested(resting.delete(name)), 500)))
  act()
}
export async function __vitePreload(load, files = [], importer) {
  const [, own = ''] = /import\\(\\s*["'\`]([^"'\`]+)/.exec(load) ?? []
  const needed = (keepsFailures ? files.concat(own) : files).map(file => new URL(file, importer).href)
  await resting.get(own)
  for (const href of needed) if (!asked.has(href)) asked.set(href, keepsFailures ? fetchFile(href) : preload(href))
  try {
    if (keepsFailures) await Promise.all(needed.map(href => asked.get(href)))
    return await load()
  } catch (error) {
    const detail = new URL(own, importer).href
    unlessResting(own, () => dispatchEvent(new CustomEvent('quv-code-missing', { detail })))
    for (const href of [...needed, detail]) unlessResting(href, () => fetch(href, { cache: 'reload' }).catch(() => {}))
    throw error
  }
}`
const lazyImports = (name, code) => ({
  name,
  enforce: /** @type {const} */ ('pre'),
  load: id => (id.includes('vite/preload-helper') ? code : undefined),
})
const loadNeighbours = lazyImports('load-neighbours', neighbours)
/** For builds whose lazy files need no others. */
const loadAlone = lazyImports('load-alone', 'export const __vitePreload = load => load()')

/** How many milliseconds the viewer waits for the file of custom elements. */
const PATIENCE = 5000
/**
 * The viewer gets the functions for pictures from the module of custom elements, so that visitors load them only once.
 * Where that module doesn't come, the viewer's own copy takes its place, and defines the elements too.
 */
const picturesFromElements = () => {
  const [id, shared] = ['\0pictures', '../elements.js']
  return {
    name: 'pictures-from-elements',
    enforce: /** @type {const} */ ('pre'),
    resolveId(name, importer = '') {
      if (name === shared) return { id: shared, external: true }
      return name.endsWith('/helpers/pictures') && !importer.includes('/fesk-custom-elements/') ? id : undefined
    },
    async load(name) {
      if (name !== id) return undefined
      const { module } = await runnerImport(join(root, 'src/helpers/pictures/index.ts'), { root, logLevel: 'error' })
      const names = Object.keys(module).filter(key => key !== 'picturesReady')
      return `
export let ${names}
const tooLate = new Promise((_, fail) => setTimeout(fail, ${PATIENCE}))
export const picturesReady = Promise.race([import('${shared}'), tooLate])
  .catch(() => import('${join(root, elements)}'))
  .then(all => void ({ ${names} } = all))`
    },
  }
}

/**
 * Groups of code that is needed together. Each becomes one file, so that the page doesn't wait for several. Code that
 * two groups need belongs to the earlier one. All other lazy modules are files of their own.
 */
const groups = [
  // The start, the code that lays out the server's markup before the viewer has loaded, and what site code needs then.
  {
    name: 'main',
    files: [
      'fesk-main/app/main.ts',
      'features/pageLayout/warmup.ts',
      /rolldown\/runtime/,
      'host-model/viewer/languages.ts',
      'host-model/viewer/viewerRecord.ts',
      'helpers/markup/trustedMarkup.ts',
    ],
  },
  // All that draws the first page, and the few lines that most lazy files share: one of those may not come.
  {
    name: 'viewer',
    files: [
      'fesk-main/app/viewer.ts',
      'features/pageLayout/late.ts',
      'helpers/look/addSheet.ts',
      'helpers/look/layers.ts',
      'view-model/site/applicationData.ts',
      'view-model/structure/places.ts',
      'helpers/markup/escape.ts',
    ],
  },
  // What several small parts share, such as the host's half of site code and the dialogs of members, so that they wait
  // for none of the others' files.
  {
    name: 'shared',
    files: [
      'helpers/visitor/instance.ts',
      'helpers/addresses/resetToken.ts',
      'helpers/rareSettings.ts',
      'helpers/markup/shapeMarkup.ts',
      'helpers/addresses/mediaItems.ts',
      'model-runtime/kernel/groups.ts',
      'view-model/site/publicData.ts',
      'view-model/site/siteAssets.ts',
      'view-model/site/siteMap.ts',
      'view-model/structure/anchors.ts',
      /string\/upperFirst\.mjs$/,
    ],
  },
  {
    name: 'siteCode',
    files: [
      'features/siteWorker/backEnd.ts',
      'features/siteWorker/reports.ts',
      'features/siteWorker/siteMember.ts',
      'features/siteWorker/storage.ts',
      'features/siteWorker/unpublished.ts',
    ],
  },
  // Every page loads this first after the first render: what keeps the reader's place, and what the files below share. The
  // notice must also tell that one of them is missing.
  {
    name: 'notices',
    files: [
      'helpers/visitor/notice.ts',
      'helpers/visitor/giveFocus.ts',
      'componentsCore/lateClicks.ts',
      'model-runtime/binding/translatedTexts.ts',
      'model-runtime/binding/wrappedElements.ts',
      'place/reader.ts',
      'features/pageLayout/textSizes.ts',
    ],
  },
  // Loads right after the first render, without code that few pages need.
  {
    name: 'answers',
    files: [
      /\/answers\.ts$/,
      'features/pictures/late.ts',
      'features/printing/late.ts',
      'fesk-main/app/afterFirstRender.ts',
      'fesk-main/app/historyTable.ts',
      'fesk-main/app/lastRelease.ts',
      'host-model/viewer/errorPages.ts',
      'features/reports/logger/errorInShort.ts',
    ],
  },
  // Everything that this menu needs.
  {
    name: 'anchorsMenu',
    files: ['features/anchors/props.ts', 'features/anchors/late.ts', 'features/anchors/menu/late.ts'],
  },
  { name: 'languageMenu', files: [/features\/languageMenu\//] },
  // The props of most features. Phones need those of the menu and the quick actions alone.
  {
    name: 'otherProps',
    files: [/features\/(?!inlinePopups|quickActions)\w+\/props\.ts$/, 'view-model/props/other/index.ts'],
  },
  { name: 'elementsCopy', files: ['fesk-custom-elements/main.ts'] },
  // Each file that a page asks for costs it time, however small, so what comes together is one file.
  { name: 'common', files: [/./], minShareCount: 4, maxModuleSize: 6000 },
  { name: 'drawings', files: ['components/media/drawings.ts', 'helpers/markup/svgMask.ts'] },
  { name: 'phoneProps', files: ['features/inlinePopups/props.ts', 'features/quickActions/props.ts'] },
  {
    name: 'phoneMenus',
    files: ['features/inlinePopups/late.ts', 'features/quickActions/late.ts', 'features/listMenus/late.ts'],
  },
  { name: 'lists', files: ['features/fields/lists.ts', 'features/fields/phones.ts'] },
  { name: 'linkBar', files: [/features\/linkBar\//] },
  { name: 'references', files: ['features/references/late.ts', 'features/references/RemoteRefDeadComp.ts'] },
  { name: 'frames', files: ['features/applicationFrames/late.ts', 'features/applicationFrames/renewal.ts'] },
  { name: 'services', files: ['features/analytics/late.ts', 'features/embeds/late.ts'] },
  { name: 'animations', files: [/features\/animations\//] },
  { name: 'hoverBoxes', files: [/features\/hoverBoxes\//] },
  { name: 'dataApps', files: [/features\/dataApps\/(?!blog|lists)/] },
  { name: 'searchTags', files: ['features/searchTags/late.ts', 'features/searchTags/debug.ts'] },
  { name: 'firstReports', files: ['features/reports/late.ts'] },
  { name: 'laterReports', files: [/reports\/performance\//, /reports\/biLogger\//, /reports\/logger\/operations\//] },
]
const patternOf = file => (typeof file === 'string' ? `/src/${file.replaceAll('.', '\\.')}$` : file.source)
const codeSplitting = {
  groups: groups.map(({ files, ...group }, index) => ({
    ...group,
    test: new RegExp(files.map(patternOf).join('|')),
    priority: groups.length - index,
  })),
}
/** A file that has moved would silently leave its group, and pages would wait for one file more. */
const groupsAreFull = {
  name: 'groups-are-full',
  generateBundle() {
    const ids = [...this.getModuleIds()]
    for (const { name, files } of groups) {
      const lost = files.find(file => !ids.some(id => new RegExp(patternOf(file)).test(id)))
      if (lost)
        throw new Error(`The group "${name}" in scripts/build.mjs names ${lost}, which is no module. Has it moved?`)
    }
  },
}

/** The files that every page loads before its first render. */
const firstFiles = bundle =>
  Object.values(bundle).filter(chunk => chunk.type === 'chunk' && (chunk.isEntry || chunk.name === 'viewer'))

/** A second tool finds what the bundler's own leaves, about one byte in 140. The names stay as they are. */
const shorter = { mangle: false, compress: { ecma: /** @type {const} */ (2020), passes: 3 } }
const shortened = {
  name: 'shortened',
  generateBundle: {
    order: /** @type {const} */ ('post'),
    async handler(_, bundle) {
      for (const chunk of firstFiles(bundle)) {
        const map = bundle[chunk.sourcemapFileName ?? '']
        const sourceMap = map && { content: map.source, includeSources: true }
        const result = await minify(chunk.code, { ...shorter, module: true, sourceMap })
        chunk.code = result.code
        if (map) map.source = result.map
      }
    },
  },
}

/**
 * Most of this code runs before the first render. This mark lets the browser compile all of it on another thread while
 * it loads.
 */
const compiledOnLoad = {
  name: 'compiled-on-load',
  generateBundle: {
    order: /** @type {const} */ ('post'),
    handler({ format }, bundle) {
      if (format === 'iife') return
      for (const chunk of firstFiles(bundle)) {
        chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
        // The added line has no source.
        const map = bundle[chunk.sourcemapFileName ?? '']
        if (map) map.source = map.source.replace('"mappings":"', '"mappings":";')
      }
    },
  },
}

/** The chat's styles are texts in its modules. Their comments needn't travel. Lines keep their numbers. */
const styleComments = {
  name: 'style-comments',
  enforce: /** @type {const} */ ('pre'),
  transform: (code, id) =>
    id.includes('/src/site-widget/') ? { code: code.replace(/^ *\/\* .* \*\/$/gm, ''), map: null } : undefined,
}

/** What the browsers below lack, and the bundler can't rewrite: one lookbehind, and Safari runs nothing of a file. */
const tooNew =
  /\(\?<[!=]|\.(?:to(?:Sorted|Reversed|Spliced)|withResolvers|fromAsync)\(|AbortSignal\.\w+\(|(?:Object|Map)\.groupBy\(|new CSSStyleSheet/
/**
 * The oldest browsers that must show a live page: those of older phones and Windows, and a long-lived Firefox. For that
 * Safari, class fields are set in constructors, which `useDefineForClassFields` in tsconfig.json keeps short.
 * Most others from 2020 on get a live page too, by `page/missingFunctions.ts`.
 */
const oldBrowsers = {
  name: 'old-browsers',
  config: () => ({ build: { target: ['safari15.6', 'chrome109', 'firefox115'] } }),
  generateBundle(_, bundle) {
    for (const { fileName, code = '' } of Object.values(bundle)) {
      const found = tooNew.exec(code)
      if (found) throw new Error(`Older browsers can't run ${fileName}: ${code.substr(found.index - 40, 100)}`)
    }
  },
}

/**
 * The settings that all builds share.
 * @param {boolean} isFinal minified, and without the checks for developers
 */
export const settingsFor = (isFinal, plugins = [], imports = loadNeighbours) => ({
  root,
  logLevel: /** @type {const} */ ('warn'),
  base: './',
  define: { 'import.meta.env.DEV': String(!isFinal), 'import.meta.env.PROD': String(isFinal) },
  plugins: [oldBrowsers, imports, ...plugins, ...(isFinal ? [compiledOnLoad] : [])],
})

/**
 * The viewer's files carry the mark of their build. One for each file would come with every page, as the first files
 * name all others. It would save nothing, since each release has an address of its own.
 * @param {string} folder for the files and their "manifest.json"
 * @param {boolean} isFinal
 * @param {string} mark differs for each build
 */
export async function buildViewer(folder, isFinal, mark) {
  // Whoever has let Vite run a module before has the mode for developers in his process, and packages ask for it.
  process.env.NODE_ENV = isFinal ? 'production' : 'development'
  const fileNames = `assets/${mark}-[name].js`
  if (existsSync(join(root, mainEntry))) {
    await build({
      ...settingsFor(isFinal, [picturesFromElements(), groupsAreFull, ...(isFinal ? [shortened] : [])]),
      build: {
        outDir: folder,
        emptyOutDir: false,
        minify: isFinal,
        // The error service and "/reports" use the maps to find where an error happened. The files don't refer to them,
        // so visitors don't load them.
        sourcemap: isFinal ? 'hidden' : true,
        manifest: 'manifest.json',
        modulePreload: {
          polyfill: false,
          // Who asks for a lazy file has the first ones, and names the file itself.
          resolveDependencies: (own, files) =>
            files.filter(file => file !== own && !/-(?:main|viewer)\.js$/.test(file)),
        },
        rollupOptions: {
          input: mainEntry,
          output: { entryFileNames: fileNames, chunkFileNames: fileNames, codeSplitting },
        },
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
  // The chat's own page names its main file and the texts, so their names stay the same.
  await build({
    ...settingsFor(isFinal, [styleComments]),
    build: {
      outDir: folder,
      emptyOutDir: false,
      minify: isFinal,
      sourcemap: isFinal ? 'hidden' : true,
      modulePreload: { polyfill: false },
      rollupOptions: {
        input: { chat },
        output: {
          entryFileNames: 'chat/[name].js',
          chunkFileNames: ({ name }) =>
            name.startsWith('messages_') ? 'chat/[name].js' : 'assets/chat-[name]-[hash].js',
        },
      },
    },
  })
  await build({
    ...settingsFor(isFinal),
    build: {
      outDir: folder,
      emptyOutDir: false,
      minify: isFinal,
      rollupOptions: {
        input: { operations: 'src/outside/logging/operationsScript.ts' },
        preserveEntrySignatures: 'strict',
        output: { format: 'iife', name: 'suvaroLogger', entryFileNames: 'chat/[name].js' },
      },
    },
  })
  cpSync(join(root, 'src', pages), join(folder, 'node_modules', pages), { recursive: true })
  for (const [name, input] of Object.entries(scripts)) {
    const result = await build({
      ...settingsFor(isFinal),
      build: { write: false, rollupOptions: { input, preserveEntrySignatures: 'strict', output: { format: 'iife' } } },
    })
    const [output] = [result].flat()
    if (!('output' in output)) throw new Error('The build watches files and gives no result.')
    const { code } = output.output[0]
    writeFileSync(join(folder, `${name}.js`), isFinal ? (await minify(code, shorter)).code : code)
  }
}

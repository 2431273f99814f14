// Runs in the page of `modules.browser.test.ts`.
import { createModel } from '../../model-runtime'
import { createModuleLoader } from './modules'

const logger = { captureError: console.error }

export async function loadOutsideModule() {
  const page = Object.assign(window, { serviceTopology: { scriptsLocationMap: {} }, feskBase: '' }) as unknown as Window
  const loader = createModuleLoader(page, { own: async () => 'own' }, { logger })
  const module = (await loader.load(`${location.origin}/node_modules/dompurify/dist/purify.js`)) as object
  // The address is on our own origin but has no file, so the load rejects; the catch turns the
  // error into text that can be searched for the file name.
  const failure = await loader.load(`${location.origin}/missing.js`).catch((error: unknown) => String(error))
  // This must follow the first outside load, which brings `requirejs` and defines our packages
  // under their names.
  const utilities = await new Promise<object>(resolve => window.requirejs!(['warmupUtils'], resolve))
  const site = createModel({ model: {}, setters: {}, published: {} })
  const has = ['sanitize' in module, 'SiteData' in utilities, site.$offers('parseJSON')]
  const crossOrigin = [...document.scripts].find(({ src }) => src.endsWith('/purify.js'))?.crossOrigin
  // The entries are evaluated in order: `loaded` gives undefined for a name until its `load` has
  // finished.
  return { has, failure, crossOrigin, own: [await loader.load('own'), loader.loaded('own')] }
}

export async function loadUnknownPackage() {
  const page = Object.assign(window, { serviceTopology: { scriptsLocationMap: {} } }) as unknown as Window
  const loader = createModuleLoader(page, {}, { logger })
  // Plain objects inherit this name, so a lookup that isn't limited to own keys would find a
  // function. The second call gets the pending promise of the first, hence one warning.
  return Promise.all([loader.load('constructor'), loader.load('constructor')])
}

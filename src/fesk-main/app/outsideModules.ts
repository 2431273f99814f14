// Loads external modules: those of the hosting service and of applications. They are written for an AMD loader, which
// is loaded together with the first of them.
import { addScript } from '../../helpers/markup/scripts'
import { own } from '../../helpers/records'
import type { ExperimentReader } from '../../helpers/visitor/experiments'
import { SERVED } from '../../host-model/viewer/componentPackages'
import { createRequestLibrary } from '../../host-model/viewer/requestMethod'
import { addLayouters } from '../../layout/added'
import { shareFunctions, type ViewerLogger } from '../../model-runtime'
import type { OutsideTable } from '../../outside/skinFormat'
import { addProps } from '../../view-model/props'
import { browserServices } from './browser'
import { moduleAddresses, servedAddress, sourcesOfPackages } from './servedModules'

interface LoadError extends Error {
  requireModules?: string[]
  requireType?: string
}
interface AmdRequire {
  (names: string[], onLoad?: (...modules: any[]) => void, onError?: (error: LoadError) => void): void
  specified(name: string): boolean
  undef(name: string): void
}
interface AmdLoader extends AmdRequire {
  /** Gets the failures that the caller of the loader doesn't handle. */
  onError: (error: LoadError) => void
  /** Returns the function that loads modules with these settings. */
  config(settings: object): AmdRequire
  /** Fetches a module that isn't there yet. */
  load(context: LoaderContext, name: string, address: string): void
}
interface LoaderContext {
  contextName: string
  completeLoad(name: string): void
  onError(error: LoadError): void
}
declare global {
  interface Window {
    requirejs?: AmdLoader
    define?: { (name: string, make: () => unknown): void; amd?: object | undefined }
  }
}

export interface OutsideOptions {
  isOnServer?: boolean
  experiments?: ExperimentReader
  logger: Pick<ViewerLogger, 'captureError'>
}

/** The servers of these hosts refuse anonymous requests from other origins. */
const closedHosts = [
  'googletagmanager.com',
  'google-analytics.com',
  'googleadservices.com',
  'doubleclick.net',
  'connect.facebook.net',
  'player.twitch.tv',
]
/** Sets `crossorigin`. Without it the browser hides the errors of scripts from other servers. */
function askAnonymously(script: HTMLScriptElement): void {
  const address = script.getAttribute('src')
  if (address && !closedHosts.some(host => address.includes(host))) script.setAttribute('crossorigin', 'anonymous')
}

/** A component that the hosting service serves in a file of its own can bring its skins. */
type ServedPackage = { default?: { skin?: OutsideTable } } | undefined

/** Our modules under the names that external packages use. This also adds the library functions that those call. */
export async function loadOutsidePackages(window: Window) {
  const { packages, outsideLibrary, connectReports, props, ...outside } = await import('../../outside')
  outside.acceptOlderMarkup()
  outside.registerCommonComponents()
  addProps(props)
  addLayouters(...outside.componentLayouts)
  const { ajax } = createRequestLibrary(browserServices(window).fetch)
  shareFunctions({ ...outsideLibrary, ajax })
  packages.warmupUtils.ajaxLibrary.register(ajax)
  connectReports(window)
  return { packages, registerPackage: outside.registerPackage }
}

/** Starts the loader, and returns the function that loads one module by its name or address. */
export async function openOutside(
  window: Window,
  options: OutsideOptions,
): Promise<(name: string) => Promise<unknown>> {
  const paths = moduleAddresses(window)
  const { load, skinsMap, registerPackage } = await startLoader(window, options, paths)
  return async asked => {
    const name = asked.startsWith(SERVED) ? asked.slice(SERVED.length) : asked
    if (/^(https?:)?\/\//.test(name)) return loadOutside(load, name)
    // Packages of the older line name themselves, and the loader knows where they are.
    if (own(paths, name) || load.specified(name)) {
      const module = await loadOutside(load, name)
      registerPackage(name, module)
      return module
    }
    const address = servedAddress(name, window)
    if (address) {
      const module = await loadOutside(load, `${address}.js`)
      for (const served of [module].flat() as ServedPackage[]) skinsMap.addBatch(served?.default?.skin)
      return module
    }
    console.warn(`The package "${name}" doesn't exist, so the page goes on without it. Check its name.`)
    return {}
  }
}

async function startLoader(window: Window, { experiments, logger }: OutsideOptions, paths: object) {
  // All are asked for at once. On a slow line, visitors would wait for one after the other.
  const [{ default: address }, componentLibrary] = await Promise.all([
    import('requirejs/require.js?url'),
    import('preact/compat'),
    import('../../outside'),
  ])
  // The owner's code may have brought this loader. Then his settings stay as they are, and our modules are apart from his:
  // many have the same names.
  const isOwners = typeof window.requirejs === 'function'
  if (!isOwners) await addScript(window.document, new URL(address, import.meta.url).href)
  const requirejs = window.requirejs!
  const define = window.define!
  hideFromOthers(window.document, define)
  if (!isOwners)
    requirejs.onError = error => {
      const { requireModules, requireType } = error
      logger.captureError(error, { tags: { requireModules, requireType } })
    }
  const { packages, registerPackage } = await loadOutsidePackages(window)
  // What waits to be defined goes to whoever asks next. So far, it is the owner's.
  requirejs([])
  define('experiment', () => experiments)
  // Widgets are written for another component library and request it by name. They get ours, because two libraries
  // could not render each other's elements.
  for (const name of ['react', 'react-dom']) define(name, () => componentLibrary)
  // Some modules register their components when they are read, so we read each one when a package asks for it.
  for (const name of Object.keys(packages)) define(name, () => packages[name as keyof typeof packages])
  const sources = sourcesOfPackages(window).filter(({ name }) => !own(packages, name))
  // "_" is the one for whoever names none.
  const context = isOwners ? 'viewer' : '_'
  shareUtilities(requirejs, define, context)
  const settings = { baseUrl: window.feskBase, paths, packages: sources, waitSeconds: 0 }
  const load = requirejs.config({ ...settings, context, onNodeCreated: askAnonymously })
  return { load, skinsMap: packages.skins.skinsMap, registerPackage }
}

/**
 * Packages and applications name a public library of utilities that they don't bring. It loads with the first of them.
 * Our own files import single functions of it, or all of it would be part of the page's first code.
 */
function shareUtilities(requirejs: AmdLoader, define: NonNullable<Window['define']>, ours: string): void {
  const { load } = requirejs
  requirejs.load = (context, name, address) => {
    if (name !== 'lodash' || context.contextName !== ours) return load(context, name, address)
    import('es-toolkit/compat').then(
      utilities => {
        define(name, () => utilities)
        context.completeLoad(name)
      },
      error => context.onError(Object.assign(error, { requireModules: [name] })),
    )
  }
}

/**
 * Many libraries give themselves to such a loader if they see one, and else to the page. Those in the owner's codes would
 * be missing there, and the loader would take them for the module that it waits for.
 */
function hideFromOthers(document: Document, define: NonNullable<Window['define']>): void {
  const { amd } = define
  const isFromOthers = (): boolean => document.currentScript?.hasAttribute('data-requiremodule') === false
  // Some set it to nothing while they load a library, and then back to what they have seen.
  const seen = { get: () => (isFromOthers() ? undefined : amd), set: () => {} }
  // The loader can be started once more, after a failure.
  Object.defineProperty(define, 'amd', { ...seen, configurable: true })
}

const loadOutside = (load: AmdRequire, address: string): Promise<unknown> =>
  new Promise((resolve, reject) =>
    load([address], resolve, error => {
      // Without this, the next request for the module would get the same failure, also that of a module which it names.
      for (const name of new Set([address, ...(error.requireModules ?? [])])) load.undef(name)
      reject(error)
    }),
  )

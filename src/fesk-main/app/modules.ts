// Code that comes when it is needed: families of our own by name, modules of the hosting service from the place that
// the site names, and modules of applications by address.
import { joinURL } from '../../coreUtils/address'
import { own } from '../../coreUtils/records'
import type { ModuleLoader } from '../../host-model'
import type { PageWindow } from '../../page/globals'

export type OwnPackages = Readonly<Record<string, () => Promise<unknown>>>

/** Modules of the hosting service: whose place the site names, and the file there. */
const serviceModules: Record<string, readonly [place: string, file: string]> = {
  'lumbra-analytics-adapter': ['lumbra-analytics-adapter', 'analytics-event-adapter.bundle.min.js'],
  'dorvo-site-auth-module': ['dorvo-site-auth-module', 'dorvo-site-auth-module.bundle.min.js'],
  'vornash-browser-support': ['quv-code-platform', 'vornash-browser-support.min.js'],
  'quv-data-schemas-creator': ['quv-code-platform', 'quv-data-schemas-creator.min.js'],
}

interface AmdLoader {
  (names: string[], onLoad: (...modules: unknown[]) => void, onError: (error: unknown) => void): void
  config(settings: object): void
  undef(name: string): void
}
type LoaderWindow = PageWindow & { requirejs?: AmdLoader; define?(name: string, make: () => unknown): void }

/** `definitions` are modules of our own under the names by which code from outside asks for them. */
export function createModuleLoader(window: PageWindow, ownPackages: OwnPackages, definitions: OwnPackages = {}) {
  const { serviceTopology, feskBase } = window
  const loaded = new Map<string, unknown>()
  const asked = new Map<string, Promise<unknown>>()
  let loader: Promise<AmdLoader> | undefined

  const placeOf = (name: string): string | undefined => own(serviceTopology.scriptsLocationMap, name)
  function outsideAddress(name: string): string | undefined {
    if (/^(https?:)?\/\//.test(name)) return name
    const [place, file] = own(serviceModules, name) ?? []
    const base = placeOf(place ?? '')
    return base && joinURL(base, file!)
  }

  async function startLoader(): Promise<AmdLoader> {
    const { default: address } = await import('requirejs/require.js?url')
    await addScript(window, new URL(address, import.meta.url).href)
    const { requirejs, define } = window as LoaderWindow
    for (const [name, get] of Object.entries(definitions)) {
      const module = await get()
      define!(name, () => module)
    }
    requirejs!.config({ baseUrl: feskBase, waitSeconds: 0 })
    return requirejs!
  }

  async function loadOutside(address: string): Promise<unknown> {
    loader ??= startLoader()
    // A failure is not for good.
    loader.catch(() => (loader = undefined))
    const requirejs = await loader
    return new Promise((resolve, reject) =>
      requirejs([address], resolve, error => {
        // Or the next request for it would get the same failure.
        requirejs.undef(address)
        reject(error)
      }),
    )
  }

  async function find(name: string): Promise<unknown> {
    const get = own(ownPackages, name)
    if (get) return get()
    const address = outsideAddress(name)
    if (address) return loadOutside(address)
    console.warn(`Nobody provides the package "${name}". The page goes on without it.`)
    return {}
  }

  async function load(name: string): Promise<unknown> {
    const module = await find(name)
    loaded.set(name, module)
    return module
  }

  const moduleLoader: ModuleLoader = {
    addressOf: placeOf,
    loaded: name => loaded.get(name),
    load(name) {
      const module = asked.get(name) ?? load(name)
      asked.set(name, module)
      module.catch(() => asked.delete(name))
      return module
    },
  }
  return moduleLoader
}

const addScript = ({ document }: Window, src: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const onerror = () => reject(new Error(`${src} didn't load.`))
    document.head.append(Object.assign(document.createElement('script'), { src, onload: () => resolve(), onerror }))
  })

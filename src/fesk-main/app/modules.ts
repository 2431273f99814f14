// Loads code when it is needed: our own packages by name, modules of the hosting service from the address in the
// site's record, and modules of applications by their address.
import { joinURL } from '../../helpers/addresses/address'
import { own } from '../../helpers/records'
import type { ModuleLoader } from '../../host-model'
import type { PageWindow } from '../../page/globals'
import type { OutsideOptions } from './outsideModules'

export type OwnPackages = Readonly<Record<string, () => Promise<unknown>>>

/** For each module of the hosting service, its key in the site's `scriptsLocationMap` and its file. */
const serviceModules: Record<string, readonly [place: string, file: string]> = {
  'dorvo-site-auth-module': ['dorvo-site-auth-module', 'dorvo-site-auth-module.bundle.min.js'],
  'vornash-browser-support': ['quv-code-platform', 'vornash-browser-support.min.js'],
  'quv-data-schemas-creator': ['quv-code-platform', 'quv-data-schemas-creator.min.js'],
}

/** Each component that the service serves by itself is a file of its own. */
const servedComponent = (name: string): readonly [place?: string, file?: string] =>
  name.startsWith('quvui.') ? ['quv-ui-dorvo', `${name.slice('quvui.'.length)}.bundle.min.js`] : []

export function createModuleLoader(window: PageWindow, ownPackages: OwnPackages, options: OutsideOptions) {
  const places = window.serviceTopology.scriptsLocationMap
  const loaded = new Map<string, unknown>()
  const asked = new Map<string, Promise<unknown>>()
  let outside: Promise<(address: string) => Promise<unknown>> | undefined

  const placeOf = (name: string): string | undefined => own(places, name)
  function outsideAddress(name: string): string | undefined {
    if (/^(https?:)?\/\//.test(name)) return name
    const [place, file] = own(serviceModules, name) ?? servedComponent(name)
    const base = placeOf(place ?? '')
    return base && joinURL(base, file!)
  }

  async function openOutside(): Promise<(address: string) => Promise<unknown>> {
    const { startLoader, loadOutside } = await import('./outsideModules')
    const requirejs = await startLoader(window, options)
    return address => loadOutside(requirejs, address)
  }

  async function find(name: string): Promise<unknown> {
    const get = own(ownPackages, name)
    if (get) return get()
    const address = outsideAddress(name)
    if (address) {
      outside ??= openOutside()
      // After a failure the next request tries again.
      outside.catch(() => (outside = undefined))
      return (await outside)(address)
    }
    console.warn(`The package "${name}" doesn't exist, so the page goes on without it. Check its name.`)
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

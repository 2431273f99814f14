// Loads code when it is needed: our own packages and modules of the hosting service by name, and modules of
// applications by their address.
import { own } from '../../helpers/records'
import type { ModuleLoader } from '../../host-model'
import type { OutsideOptions } from './outsideModules'

export type OwnPackages = Readonly<Record<string, () => Promise<unknown>>>

export function createModuleLoader(window: Window, ownPackages: OwnPackages, options: OutsideOptions) {
  const places = window.serviceTopology.scriptsLocationMap
  const loaded = new Map<string, unknown>()
  const asked = new Map<string, Promise<unknown>>()
  let outside: Promise<(name: string) => Promise<unknown>> | undefined

  async function find(name: string): Promise<unknown> {
    const get = own(ownPackages, name)
    if (get) return get()
    // Modules from outside are written for browsers.
    if (options.isOnServer) return {}
    outside ??= import('./outsideModules').then(({ openOutside }) => openOutside(window, options))
    // After a failure the next request tries again.
    outside.catch(() => (outside = undefined))
    return (await outside)(name)
  }

  async function load(name: string): Promise<unknown> {
    const module = await find(name)
    loaded.set(name, module)
    return module
  }

  const moduleLoader: ModuleLoader = {
    addressOf: name => own(places, name),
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

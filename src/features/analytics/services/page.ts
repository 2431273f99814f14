// Loads the scripts of outside services, and types what they put on the window.
import { address } from '../../../helpers/addresses/address'
import { addScript } from '../../../helpers/markup/scripts'
import { type OutsideScript, outsideScripts } from '../../../helpers/outsideServices'

type Command = (...command: unknown[]) => void
/** A queue of commands. The pixel's script takes it over and adds `callMethod` for later ones. */
export interface Pixel extends Command {
  callMethod?: Command
  queue?: unknown[]
}
export interface ServiceWindow extends Window {
  ga?: Command & { q?: unknown[]; l?: number }
  _gaq?: { push(...commands: unknown[]): unknown }
  dataLayer?: unknown[]
  fbq?: Pixel
  _fbq?: Pixel | (unknown[] & { loaded?: boolean })
  google_conversion_id?: string
  google_trackConversion?(parameters: object): void
  yandex_metrika_callbacks?: (() => void)[]
  ym?: { hit?(address: string): void }
  Ya?: { Metrika: new (options: object) => Counter }
}
export interface Counter {
  hit?(address: string): void
}

interface Loading {
  query?: Record<string, string>
  /** Called once, before the first waiting function. */
  prepare?(): void
}
export interface ServicePage {
  window: ServiceWindow
  /** Whether pages have plain paths. Older sites name their pages behind "#!". */
  hasPlainPaths: boolean
  /** Calls `act` once the script has loaded, and never if it fails to load. Each script is requested once. */
  after(script: OutsideScript, act: () => void, loading?: Loading): void
}

export function servicePage(window: ServiceWindow, hasPlainPaths: boolean): ServicePage {
  const places = { ...outsideScripts, ...window.serviceTopology.outsideScripts }
  const loads = new Map<OutsideScript, Promise<void>>()
  return {
    window,
    hasPlainPaths,
    after(script, act, { query = {}, prepare } = {}) {
      const load = loads.get(script) ?? addScript(window.document, address(places[script], [], query)).then(prepare)
      loads.set(script, load)
      load.then(act).catch(() => {})
    },
  }
}

/** Sets a name on the window that turns a service off. Services check it before each report. */
export const setSwitch = (window: Window, name: string, isOff: boolean): void =>
  void Object.assign(window, { [name]: isOff })

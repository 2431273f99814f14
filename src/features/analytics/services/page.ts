// The page as outside services find it: their scripts, and what these put on its window.
import { address } from '../../../helpers/addresses/address'
import { addScript } from '../../../helpers/markup/scripts'
import { outsideScripts, type OutsideScript } from '../../../helpers/outsideServices'
import type { PageWindow } from '../../../page/globals'

type Command = (...command: unknown[]) => void
/** Its script takes the queue over, and brings a method for all that comes later. */
export interface Pixel extends Command {
  callMethod?: Command
  queue?: unknown[]
}
export interface ServiceWindow extends PageWindow {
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
  /** Once, before the first who waits. */
  prepare?(): void
}
export interface ServicePage {
  window: ServiceWindow
  /** Plain paths. Older sites name their pages behind "#!". */
  hasPlainPaths: boolean
  /** Each script is asked for once. Where it doesn't come, what waits for it stays undone, without a word. */
  after(script: OutsideScript, act: () => void, loading?: Loading): void
}

export function servicePage(window: ServiceWindow, hasPlainPaths: boolean): ServicePage {
  const places = { ...outsideScripts, ...window.serviceTopology.outsideScripts }
  const loads = new Map<OutsideScript, Promise<void>>()
  return {
    window, hasPlainPaths,
    after(script, act, { query = {}, prepare } = {}) {
      const load = loads.get(script) ?? addScript(window.document, address(places[script], [], query)).then(prepare)
      loads.set(script, load)
      load.then(act).catch(() => {})
    },
  }
}

/** Services look for such a name on the window before each report. */
export const setSwitch = (window: Window, name: string, isOff: boolean): void =>
  void Object.assign(window, { [name]: isOff })

// Storage for applications in frames. Browsers keep little for frames of other sites, so the page stores it for them.
//
// A frame hands over one end of a message channel, and sends its commands there as lines of text: an id, the frame's
// component, the command, and its arguments. Each application has a store of its own on each site.
import { fromFrame, listen, tell } from '../../frames/door'
import { isRecord, own, parseJson } from '../../helpers/records'
import { currentPolicy, mayReport } from '../../helpers/visitor/consent'
import { windowObject } from '../../view-model/input/browser'
import { effect, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { type Frame, type FrameComponent, frameOf } from './frame'

const REQUEST = 'req_con|storage-bridge'
/** Frames know these texts. */
const refusals = {
  missing: 'Key was not found in storage',
  failed: 'Failed to perform operarion on server',
  unsupported: 'LocalStorage is not supported',
  unwanted: 'The item cannot be set because the user has not approved the category it belongs to',
}

/** The entries of one application. */
interface Store {
  get(key: string): string | null
  set(key: string, text: string): void
  remove(key: string): void
  keys(): string[]
}
function storeAt(window: Window, place: string): Store {
  const storage = window.localStorage
  return {
    get: key => storage.getItem(place + key),
    set: (key, text) => storage.setItem(place + key, text),
    remove: key => storage.removeItem(place + key),
    keys: () => Object.keys(storage).flatMap(key => (key.startsWith(place) ? [key.slice(place.length)] : [])),
  }
}

/** What a command gives, or the text with which it is refused. */
const commands: Readonly<Record<string, (store: Store, given: readonly unknown[], window: Window) => unknown>> = {
  getItem(store, [key]) {
    const text = store.get(String(key))
    if (text === null) throw refusals.missing
    return parseJson(text)
  },
  setItem(store, [key, item, options], window) {
    const category = isRecord(options) ? options['category'] : undefined
    if (category !== undefined && !mayReport(currentPolicy(window), category as 'functional')) throw refusals.unwanted
    store.set(String(key), JSON.stringify(item ?? null))
    return undefined
  },
  removeItem(store, [key]) {
    store.remove(String(key))
  },
  getAllItems: store => Object.fromEntries(store.keys().map(key => [key, parseJson(store.get(key))])),
}

function answer(window: Window, place: string, line: string): string {
  // The port belongs to one frame, so it doesn't matter which component the line names.
  const [, id = '', command = '', rest = ''] = /^([^|]*)\|[^|]*\|([^|]*)\|(.*)$/s.exec(line) ?? []
  const run = own(commands, command)
  const given = own(parseJson(rest) as Record<string, unknown> | undefined, 'data')
  try {
    if (!run || !Array.isArray(given)) throw refusals.failed
    return `${id}|success|${JSON.stringify({ data: run(storeAt(window, place), given, window) })}`
  } catch (reason) {
    // The browser itself refuses where the visitor allows no storage, or where it is full.
    return `${id}|reject|${typeof reason === 'string' ? reason : refusals.unsupported}`
  }
}

function frameBehind(site: ViewerSite, event: MessageEvent): Frame | undefined {
  const components = Object.entries(site.$model.ComponentsRenderAspect.compRefs) as unknown as [
    string,
    FrameComponent,
  ][]
  const [id, component] = components.find(([, one]) => fromFrame(event, one?.getIframe?.())) ?? []
  return id && component ? frameOf(id, component, site.$read) : undefined
}

export const storage = effect(openStorage, () => [])
function openStorage(this: ViewerSite): void {
  const window = this.$read(windowObject)
  if (!window) return
  const hear = (event: MessageEvent): boolean => {
    const [port] = event.ports
    const frame = event.data === REQUEST && port ? frameBehind(this, event) : undefined
    const application = frame?.application?.appDefinitionId
    if (!application) return false
    const place = `storage|${this.$read(rendererModel).metaSiteId}#${application}#`
    const end = listen(port!, ({ data }) => {
      tell(port!, answer(window, place, String(data)))
      return true
    })
    frame.component.startListen('storage', () => {
      end()
      port!.close()
    })
    tell(port!, 'connection_success')
    return true
  }
  listen(window, hear, 'early')
}

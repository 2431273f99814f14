// The first layer of the function library: what every instance can call by name. Aspects and the host lay theirs over it.
import { debounce, groupBy, isEqual } from 'es-toolkit'
import { getUploadedFontFaceStyles, isUploadedFontFamily } from '../helpers/look/fonts'
import { shortenStyleId } from '../helpers/look/styleId'
import type { DataItem, StructureNode } from '../page/records'
import { copyDeep } from './dictionary'
import type { EventsManager } from './events'
import * as runtimeIds from './runtimeIds'

type Text = string
type AnyFunction = (...args: unknown[]) => unknown
type AnyRecord = Record<string, unknown>
interface Behavior {
  params?: AnyRecord
}

/** Fonts come in bursts: one event when the last of them has arrived. */
const FONT_BURST = 32

export function createBaseLibrary(events: EventsManager) {
  const fontLoad = debounce(() => events.emit('fontLoad'), FONT_BURST)
  return {
    ...texts,
    ...values,
    ...calls,
    ...styles,
    ...runtimeIds,
    emitEvent: events.emit,
    onEvent: events.on,
    onEventOnce: events.once,
    objectDiff,
    generateActionBehaviorsEvents,
    getMainRootIdFromContextId: (id: Text) => id.split('$$')[0],
    getDateISOString: () => new Date().toISOString(),
    promiseResolve: () => Promise.resolve(),
    consoleError: (...parts: unknown[]) => console.error(...parts),
    /** Until the host brings its logger. */
    captureError: (error: unknown) => console.error(error),
    /** Tells whether it listens. The editor's preview measures fonts itself. */
    initFontLoadingApiRegistration(window: Window | undefined, isPreview: boolean): boolean {
      if (!window?.document.fonts?.addEventListener || isPreview) return false
      window.document.fonts.addEventListener('loadingdone', () => fontLoad())
      return true
    },
    onFontLoad(this: { markFontAsLoaded(family: Text, isLoaded: boolean): void }, family: Text): void {
      this.markFontAsLoaded(family, true)
      fontLoad()
    },
  }
}

const texts = {
  substr: (text: Text, start: number, length?: number) => text.substr(start, length),
  indexOf: (from: Text | unknown[], item: never, start?: number) => from.indexOf(item, start),
  lastIndexOf: (from: Text | unknown[], item: never, start = Infinity) => from.lastIndexOf(item, start),
  split: (text: Text, separator: Text) => text.split(separator),
  trim: (text: Text) => text.trim(),
  toLowerCase: (text: Text) => text.toLowerCase(),
  startsWith: (text: Text, prefix: Text, position?: number) => text.startsWith(prefix, position),
  join: (list: unknown[], separator: Text) => list.join(separator),
  match: (text: Text, pattern: Text, flags?: Text) => text.match(new RegExp(pattern, flags)),
  testRegex: (pattern: Text, flags: Text, text: Text) => new RegExp(pattern, flags).test(text),
  createRegex: (pattern: Text, flags?: Text) => new RegExp(pattern, flags),
  replace: (text: Text, pattern: Text | RegExp, replacement: Text) => text.replace(pattern, replacement),
  removeHash: (text: Text) => text && text.replace('#', ''),
  includes: (from: Text | unknown[], item: never) => from.includes(item),
  cssArrayToString: (list: Text[]) => list.join('\n'),
  parseJSON(text: Text): unknown {
    try {
      return text && JSON.parse(text)
    } catch {
      return null
    }
  },
  stringifyJSON: (value: unknown) => JSON.stringify(value),
}

const values = {
  identity: (value: unknown) => value,
  getIdOfFixedPositionWrapper: (value: unknown) => value,
  wrapWithHostHOC: (value: unknown) => value,
  get: (object: AnyRecord | undefined, key: Text) => object?.[key],
  propertyOf: (object: AnyRecord | undefined, key: Text) => object?.[key],
  isEqual,
  isPlainObject: (value: unknown) => Object.prototype.toString.call(value) === '[object Object]',
  isArray: Array.isArray,
  isObject: (value: unknown) => (typeof value === 'object' && value !== null) || typeof value === 'function',
  isUndefined: (value: unknown) => value === undefined,
  isFinite: Number.isFinite,
  isNaN: (value: unknown) => Number.isNaN(Number(value)),
  ceil: Math.ceil,
  parseInt: (text: Text) => Number.parseInt(text, 10),
  parseFloat: Number.parseFloat,
  cloneDeep: copyDeep,
  sort: (list: unknown[]) => [...list].sort(),
  getSortedValues: (object: AnyRecord) => Object.keys(object).sort().map(key => object[key]),
  groupByCompId: (list: { compId: Text }[]) => groupBy(list, item => item.compId),
}

const calls = {
  noop: () => undefined,
  runIfConditionApplied: (condition: unknown, act: AnyFunction, argument: unknown) => (condition ? act(argument) : undefined),
  resolve(condition: unknown, effect: AnyFunction, ...more: unknown[]): unknown {
    if (more.length) throw new Error('do not pass arguments directly to resolve, bind with extra params')
    return condition ? effect() : null
  },
  invoke: (act: AnyFunction | undefined, ...args: unknown[]) => act && act(...args),
  invokeOnInstance: (object: AnyRecord | undefined, method: Text, ...args: unknown[]) =>
    object?.[method] ? (object[method] as AnyFunction)(...args) : undefined,
  invokeObjectMethod: (object: AnyRecord | undefined, method: Text, ...args: unknown[]) =>
    typeof object?.[method] === 'function' ? (object[method] as AnyFunction)(...args) : undefined,
  /** An argument given as null is filled in by the later call. */
  partial:
    (act: AnyFunction, ...bound: unknown[]) =>
    (...late: unknown[]) =>
      act(...bound.map(argument => (argument === null ? late.shift() : argument)), ...late),
  throwException(error: unknown): never {
    throw error
  },
  getComponentCssData: (css: AnyFunction, ...args: unknown[]) => attempt(css, args, null),
  getComponentFontsData: (fonts: AnyFunction, ...args: unknown[]) => attempt(fonts, args, []),
  getComponentPublicState: (state: AnyFunction, ...args: unknown[]) => attempt(state, args, null),
  compactOverridesArray(list: unknown[], setter: AnyFunction, ...args: unknown[]): unknown[] {
    setter(...args, [list])
    return list
  },
}

const styles = {
  shortenStyleId,
  isUploadedFontFamily,
  getUploadedFontFaceStyles,
  /** A copy of the style record that certainly names a skin. */
  getStyleData(themeData: Record<string, DataItem>, componentSkin: Text, styleId: Text, skin: Text): object {
    const style = Object.hasOwn(themeData, styleId) ? themeData[styleId] : undefined
    return { ...style, skin: style?.['skin'] || skin || componentSkin }
  },
  isComponentPinned(structure: Record<string, StructureNode & { isPinned?: boolean }>, id: Text): boolean {
    for (let node = structure[id]; node; node = structure[node.parent ?? '']) if (node.isPinned) return true
    return false
  },
}

function attempt(act: AnyFunction, args: unknown[], fallback: unknown): unknown {
  try {
    return act(...args)
  } catch {
    return fallback
  }
}

const snapshots = new WeakMap<object, AnyRecord>()

/** What changed in this object since it was last asked about: the new values, and the ones that they replaced. */
export function objectDiff(object: AnyRecord): { next: AnyRecord; previous: AnyRecord } {
  const known = snapshots.get(object)
  if (!known) {
    snapshots.set(object, { ...object })
    return { next: { ...object }, previous: {} }
  }
  const [next, previous]: AnyRecord[] = [{}, {}] as [AnyRecord, AnyRecord]
  for (const key of new Set([...Object.keys(known), ...Object.keys(object)])) {
    if (Object.is(known[key], object[key])) continue
    if (Object.hasOwn(known, key)) previous![key] = known[key]
    if (Object.hasOwn(object, key)) known[key] = next![key] = object[key]
    else delete known[key]
  }
  return { next: next!, previous: previous! }
}

/** Behaviours by component and event type, twice, as one list for each component. */
export function generateActionBehaviorsEvents(
  maps: Record<string, Record<string, Behavior[]>>[],
): Record<string, AnyRecord[]> {
  const eventsOf = (compId: Text, byType: Record<string, Behavior[]>): (AnyRecord & { compId: Text })[] =>
    Object.entries(byType).flatMap(([eventType, behaviors]) =>
      behaviors.map(({ params }) => ({ compId, eventType, ...params })),
    )
  const events = maps.flatMap(map => Object.entries(map).flatMap(([compId, byType]) => eventsOf(compId, byType)))
  return groupBy(events, event => event.compId)
}

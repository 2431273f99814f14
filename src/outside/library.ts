// The functions that external packages can call by name on every site. Our own code doesn't use these names, it
// imports the functions directly.
import { groupBy, isEqual } from 'es-toolkit'
import { encoded } from '../helpers/addresses/address'
import { getUploadedFontFaceStyles, isUploadedFontFamily } from '../helpers/look/fonts'
import { shortenStyleId } from '../helpers/look/styleId'
import { own } from '../helpers/records'
import { copyDeep, getCompIdFromRuntimeId, getQueryIdFromRuntimeId, getRuntimeId, isRuntimeId } from '../model-runtime'
import type { DataItem, StructureNode } from '../page/records'
import { generateActionBehaviorsEvents } from '../view-model/structure/actionEvents'
import { objectDiff } from './objectDiff'

type Text = string
type AnyFunction = (...args: unknown[]) => unknown
type AnyRecord = Record<string, unknown>

const texts = {
  // The third argument is a length and not an end: 'abcdef' from 2 with 3 gives 'cde'. Without it,
  // the text runs to its end.
  substr: (text: Text, start: number, length?: number) => text.substr(start, length),
  indexOf: (from: Text | unknown[], item: never, start?: number) => from.indexOf(item, start),
  // The default matters for lists: an explicit undefined would count as index 0 there, so the
  // search for 1 in [1, 2, 1] would give 0 instead of 2.
  lastIndexOf: (from: Text | unknown[], item: never, start = Infinity) => from.lastIndexOf(item, start),
  split: (text: Text, separator: Text) => text.split(separator),
  trim: (text: Text) => text.trim(),
  toLowerCase: (text: Text) => text.toLowerCase(),
  startsWith: (text: Text, prefix: Text, position?: number) => text.startsWith(prefix, position),
  join: (list: unknown[], separator: Text) => list.join(separator),
  match: (text: Text, pattern: Text, flags?: Text) => text.match(new RegExp(pattern, flags)),
  // The text comes last here, unlike in `match`. The expression is new on each call, so the flag
  // 'g' carries no position over to the next one.
  testRegex: (pattern: Text, flags: Text, text: Text) => new RegExp(pattern, flags).test(text),
  createRegex: (pattern: Text, flags?: Text) => new RegExp(pattern, flags),
  // A pattern given as text replaces the first match only: 'a-b-c' with '-' and '+' gives 'a+b-c'.
  // For all matches, pass an expression with the flag 'g', as `createRegex` can make.
  replace: (text: Text, pattern: Text | RegExp, replacement: Text) => text.replace(pattern, replacement),
  // Takes away the first '#' wherever it stands, and only that one. An empty or missing text comes
  // back unchanged.
  removeHash: (text: Text) => text && text.replace('#', ''),
  includes: (from: Text | unknown[], item: never) => from.includes(item),
  cssArrayToString: (list: Text[]) => list.join('\n'),
  // An empty text is returned before it gets to the parser, which would throw on it. Null can thus
  // mean broken JSON or the valid text 'null'.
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
  // Instances of most classes pass as well, since the tag is compared and not the prototype.
  // Arrays, null and functions don't.
  isPlainObject: (value: unknown) => Object.prototype.toString.call(value) === '[object Object]',
  isArray: Array.isArray,
  isObject: (value: unknown) => (typeof value === 'object' && value !== null) || typeof value === 'function',
  isUndefined: (value: unknown) => value === undefined,
  isFinite: Number.isFinite,
  // Converts the value first, unlike `isFinite` above: 'abc' and undefined give true, while null
  // and an empty text count as 0 and give false.
  isNaN: (value: unknown) => Number.isNaN(Number(value)),
  ceil: Math.ceil,
  // Takes one argument and fixes the base at 10, so an index that a list passes along can't be
  // taken for the base.
  parseInt: (text: Text) => Number.parseInt(text, 10),
  parseFloat: Number.parseFloat,
  cloneDeep: copyDeep,
  // Sorts a copy, so the caller's list keeps its order. The comparison is by text, which puts 10
  // before 9.
  sort: (list: unknown[]) => [...list].sort(),
  getSortedValues: (object: AnyRecord) =>
    Object.keys(object)
      .sort()
      .map(key => object[key]),
  groupByCompId: (list: { compId: Text }[]) => groupBy(list, item => item.compId),
}

const calls = {
  noop: () => undefined,
  // Gives undefined when the condition fails, where `resolve` gives null.
  runIfConditionApplied: (condition: unknown, act: AnyFunction, argument: unknown) =>
    condition ? act(argument) : undefined,
  resolve(condition: unknown, effect: AnyFunction, ...more: unknown[]): unknown {
    // Checked before the condition, so a wrong call shows up at once and not only when the effect
    // is due.
    if (more.length) throw new Error('do not pass arguments directly to resolve, bind with extra params')
    return condition ? effect() : null
  },
  invoke: (act: AnyFunction | undefined, ...args: unknown[]) => act && act(...args),
  // The method is called on its object and keeps its `this`. A value that is there but is no
  // function throws here, while `invokeObjectMethod` gives undefined for it.
  invokeOnInstance: (object: AnyRecord | undefined, method: Text, ...args: unknown[]) =>
    object?.[method] ? (object[method] as AnyFunction)(...args) : undefined,
  invokeObjectMethod: (object: AnyRecord | undefined, method: Text, ...args: unknown[]) =>
    typeof object?.[method] === 'function' ? (object[method] as AnyFunction)(...args) : undefined,
  /** Binds arguments. Each `null` is replaced by the next argument of the later call. */
  partial:
    (act: AnyFunction, ...bound: unknown[]) =>
    (...late: unknown[]) =>
      act(...bound.map(argument => (argument === null ? late.shift() : argument)), ...late),
  throwException(error: unknown): never {
    throw error
  },
  getComponentCssData: (css: AnyFunction, ...args: unknown[]) => attempt(css, args, null),
  // The fallback is a new list on each call, so a caller that adds to it doesn't affect the next
  // one.
  getComponentFontsData: (fonts: AnyFunction, ...args: unknown[]) => attempt(fonts, args, []),
  getComponentPublicState: (state: AnyFunction, ...args: unknown[]) => attempt(state, args, null),
  // The setter gets the list wrapped in another list, after the other arguments: [1, 2] with 'x'
  // leads to `setter('x', [[1, 2]])`. The list itself is returned.
  compactOverridesArray(list: unknown[], setter: AnyFunction, ...args: unknown[]): unknown[] {
    setter(...args, [list])
    return list
  },
}

const addresses = {
  isHttps: (address: Text) => /^https:/i.test(address),
  // Only the values are encoded, so names must already be fit for an address. Null and undefined
  // are written as the words 'null' and 'undefined'.
  stringifyQuery: (query: AnyRecord) =>
    Object.entries(query)
      .map(([name, value]) => `${name}=${encoded(String(value))}`)
      .join('&'),
  /** Parses a query into a record. The values stay encoded. */
  parseQueryParams: (query: Text): Record<Text, Text | undefined> =>
    Object.fromEntries(query.split('&').map(pair => pair.split('=') as [Text, Text?])),
}

const styles = {
  shortenStyleId,
  isUploadedFontFamily,
  getUploadedFontFaceStyles,
  /** Returns a copy of the style. If the style has no skin, the copy gets one of the given skins. */
  getStyleData(themeData: Record<string, DataItem>, componentSkin: Text, styleId: Text, skin: Text): object {
    // Looks only at the record's own entries, so a style id such as 'constructor' finds nothing
    // instead of a built-in function.
    const style = own(themeData, styleId)
    // The skin of the style wins, then `skin`, then `componentSkin`. An empty one is passed over
    // like a missing one.
    return { ...style, skin: style?.['skin'] || skin || componentSkin }
  },
  isComponentPinned(structure: Record<string, StructureNode & { isPinned?: boolean }>, id: Text): boolean {
    // Climbs from the component through its parents, so a component in a pinned container counts
    // as pinned too. The climb ends at the first id without a record.
    for (let node = structure[id]; node; node = structure[node.parent ?? '']) if (node.isPinned) return true
    return false
  },
}

/**
 * Catches only what is thrown during the call. If `act` returns a promise that fails later, the
 * caller gets that promise and not the fallback.
 */
function attempt(act: AnyFunction, args: unknown[], fallback: unknown): unknown {
  try {
    return act(...args)
  } catch {
    return fallback
  }
}

/**
 * The later entries win where names are the same, so a new function can replace one from a group
 * above it.
 */
export const outsideLibrary = {
  ...texts,
  ...values,
  ...calls,
  ...addresses,
  ...styles,
  ...{ isRuntimeId, getRuntimeId },
  // A missing or empty id is returned as it is and never gets to the imported function.
  getCompIdFromRuntimeId: (id?: Text) => id && getCompIdFromRuntimeId(id),
  getQueryIdFromRuntimeId: (id?: Text) => id && getQueryIdFromRuntimeId(id),
  ...{ objectDiff, generateActionBehaviorsEvents },
  // Keeps what stands before the first '$$': 'a$$b' gives 'a'. An id without it is returned whole.
  getMainRootIdFromContextId: (id: Text) => id.split('$$')[0],
  getDateISOString: () => new Date().toISOString(),
  promiseResolve: () => Promise.resolve(),
  // Looks up `console.error` on each call, so a replacement that is set later is used too.
  consoleError: (...parts: unknown[]) => console.error(...parts),
}

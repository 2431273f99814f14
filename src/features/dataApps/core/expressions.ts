// The functions that the views of older applications call by name, such as "String.toUpperCase" or "Theme.getColor".
import { joinURL } from '../../../helpers/addresses/address'
import { own, parseJson } from '../../../helpers/records'

/** The facts about the page that some functions need. */
export interface Settings {
  isMobile: boolean
  zoom: number
  serviceTopology: object
  getColor(reference: string): string
  isExperimentOpen(name: string): unknown
  baseMediaUrl: string
  /** The texts of the blog, or null. */
  blogTranslations: object | null
}
type Values = any[]
/**
 * The settings arrive as "this". Functions that need them are written as methods, since an arrow
 * function would not see the instance they are called on.
 */
type Functions = Readonly<Record<string, (this: Settings, ...values: Values) => unknown>>

/** The classes of the theme's fonts, by the names that owners know. */
export const fontStyleNames: Readonly<Record<string, string>> = {
  Title: 'font_0',
  Menu: 'font_1',
  'Page title': 'font_2',
  'Heading XL': 'font_3',
  'Heading L': 'font_4',
  'Heading M': 'font_5',
  'Heading S': 'font_6',
  'Body L': 'font_7',
  'Body M': 'font_8',
  'Body S': 'font_9',
  'Body XS': 'font_10',
}
/**
 * Searches the table backwards: "font_2" gives "Page title", and a class that isn't listed gives
 * undefined.
 */
const fontClassToStyle = (fontClass: string): string | undefined =>
  Object.keys(fontStyleNames).find(name => fontStyleNames[name] === fontClass)

/**
 * A path given as a list is used as it is, so its keys may contain dots. The text "a.b" becomes
 * the keys "a" and "b".
 */
const keysIn = (path: string | readonly string[]): readonly string[] =>
  typeof path === 'string' ? path.split('.') : path
/**
 * Goes one key deeper at each step. With { a: { b: 1 } } the path "a.b" gives 1, while "a.b.c"
 * gives undefined because 1 is not an object. An empty list of keys gives the record itself.
 */
export const valueIn = (record: unknown, path: string | readonly string[]): unknown =>
  keysIn(path).reduce<unknown>(
    (found, key) => (typeof found === 'object' ? own(found as Record<string, unknown>, key) : undefined),
    record,
  )

/** The cases are pairs of a value and a result. A last one without a pair is the result for all other values. */
function map(value: unknown, ...cases: Values): unknown {
  // Values stand at the even places, each followed by its result. For map("b", "a", 1, "b", 2, 9)
  // the match is at 2, so the result is cases[3], which is 2. The check of the length keeps the
  // lone 9 from being taken for a value to compare.
  const at = cases.findIndex((wanted, index) => index % 2 === 0 && index + 1 < cases.length && wanted === value)
  if (at >= 0) return cases[at + 1]
  // An odd count means that there is a last case without a pair: "c" in the same example gives 9.
  // With an even count the value itself comes back.
  return cases.length % 2 ? cases.at(-1) : value
}

/** Browsers refuse the storage to some pages. */
function stored(key: string): string | undefined {
  // Reading the localStorage property can itself throw, so it has to be inside the try. A missing
  // key gives null, which becomes undefined here so that "else" can supply another value.
  try {
    return globalThis.localStorage?.getItem(key) ?? undefined
  } catch {
    return undefined
  }
}

const plain: Functions = {
  get: valueIn,
  // Only null and undefined turn into false. A stored 0 or an empty text is returned as it is.
  getObjectMember: (record, path) => valueIn(record, path) ?? false,
  getFromLocalStorage: key => stored(key),
  // Text that parses to 0, false or null also gives the empty object, so callers can read keys
  // from the result.
  parseFromJSON: text => parseJson(text) || {},
  toJson: value => JSON.stringify(value),
  // Every falsy value gives undefined, so 0 does not become "0".
  toString: (value: unknown) => (value ? String(value) : undefined),
  // Only the value false itself counts against the result: a 0 or undefined among the values still
  // gives true. In the same way, "or" looks for true itself and ignores other truthy values.
  and: (...values) => !values.includes(false),
  or: (...values) => values.includes(true),
  // Both results are ordinary arguments, so both have been worked out before the condition is
  // looked at.
  if: (condition, one, other) => (condition ? one : other),
  eq: (one, other) => one === other,
  ne: (one, other) => one !== other,
  not: value => !value,
  '!': value => !value,
  gt: (one, other) => one > other,
  gte: (one, other) => one >= other,
  lt: (one, other) => one < other,
  lte: (one, other) => one <= other,
  // Starts from 0, and "mult" from 1, so a call without numbers has a result instead of throwing.
  add: (...numbers) => numbers.reduce((total, number) => total + number, 0),
  mult: (...numbers) => numbers.reduce((total, number) => total * number, 1),
  sub: (one, other) => one - other,
  div: (one, other) => one / other,
  // The sign follows the first number: -1 and 3 give -1, not 2.
  mod: (one, other) => one % other,
  negate: number => -number,
  match: (value, wanted, result) => (value === wanted ? result : undefined),
  'true?': (value, result) => (value ? result : undefined),
  'false?': (value, result) => (value ? undefined : result),
  // Completes "match", "true?" and "false?", which give undefined when they don't apply. Other
  // falsy results, such as null or 0, are kept.
  else: (value, otherwise) => (value === undefined ? otherwise : value),
  map,
  experiment(name) {
    return this.isExperimentOpen(name)
  },
  newBlogSocialIconSourceFor(name) {
    return joinURL(this.baseMediaUrl, `new-blog-social-icons/${name}.svg`)
  },
  translateToBlogLocale(key) {
    return valueIn(this.blogTranslations, key)
  },
  // Swaps left and right. Any other alignment, such as "center", is returned unchanged.
  invertAlignment: alignment => own({ left: 'right', right: 'left' }, alignment) ?? alignment,
}

const text = (value: unknown): string => String(value)
/** A broken pattern finds nothing. */
function patternIn(pattern: string): RegExp {
  try {
    return new RegExp(pattern)
  } catch {
    return /$^/
  }
}
/** Moves a date back by days, then months, then years. */
function shifted(date: Date | undefined, [days = 0, months = 0, years = 0]: Values, way: 1 | -1): Date {
  // Works on a copy, so the caller's date stays as it was. Without a date it counts from now.
  const moved = new Date(date ?? Date.now())
  // The order changes the result, because each setter carries an overflow into the next month. One
  // day and one month after 31 January 2023 is 1 March: first 1 February, then a month more.
  // Months first would pass through 3 March and end at 4 March.
  moved.setDate(moved.getDate() + way * days)
  moved.setMonth(moved.getMonth() + way * months)
  moved.setFullYear(moved.getFullYear() + way * years)
  return moved
}

const groups: Readonly<Record<string, Functions>> = {
  Math: { floor: Math.floor, round: Math.round },
  Array: {
    length: list => list.length,
    isEmpty: list => list === null || list.length === 0,
    slice: (list, start, end) => list.slice(start, end),
    join: (list, separator) => list.join(separator),
    // Keeps the entries whose value at the key is among the wanted ones: with the key "a" and the
    // wanted list [2], { a: 2 } stays and { a: 1 } goes.
    filter: (list, key, wanted) => list.filter((entry: object) => wanted.includes(valueIn(entry, key))),
    itemAt: (list, index) => list[index],
    fromArgs: (...values) => values,
    includes: (list, value) => list.includes(value),
  },
  RichText: { isEmpty: richText => richText.text === '<div></div>' },
  String: {
    length: value => text(value).length,
    isEmpty: value => text(value) === '',
    charAt: (value, index) => text(value).charAt(index),
    charCodeAt: (value, index) => text(value).charCodeAt(index),
    concat: (...values) => values.map(text).join(''),
    indexOf: (value, part) => text(value).indexOf(part),
    lastIndexOf: (value, part) => text(value).lastIndexOf(part),
    match: (value, pattern) => text(value).match(patternIn(pattern)),
    search: (value, pattern) => text(value).search(patternIn(pattern)),
    // The part is made a text, so it is no pattern and only its first occurrence is replaced. The
    // function as replacement keeps signs such as "$&" in the new text from being read as
    // commands.
    replace: (value, part, next) => text(value).replace(text(part), () => next),
    slice: (value, start, end) => text(value).slice(start, end),
    substring: (value, start, end) => text(value).substring(start, end),
    // Cuts in two steps: "hello" from 1 with length 3 becomes "ello", then "ell". A negative start
    // counts from the end.
    substr: (value, start, length) => text(value).slice(start).slice(0, length),
    split: (value, separator) => text(value).split(separator),
    toLowerCase: value => text(value).toLowerCase(),
    toUpperCase: value => text(value).toUpperCase(),
    trim: value => text(value).trim(),
    contains: (value, part) => text(value).includes(part),
    // Reads leading digits in base 10, so "12px" gives 12. Text without leading digits gives NaN.
    toInt: value => Number.parseInt(text(value), 10),
    toFloat: value => Number.parseFloat(text(value)),
  },
  Date: {
    createDate: value => (value ? new Date(value) : new Date()),
    // The date comes last, so that views can leave it out to count from now.
    getBefore: (days, months, years, date) => shifted(date, [days, months, years], -1),
    getAfter: (days, months, years, date) => shifted(date, [days, months, years], 1),
  },
  Theme: {
    getColor(reference) {
      // This calls the setting of the instance and not itself, as this function is stored under
      // the full name "Theme.getColor".
      return this.getColor(reference)
    },
  },
  Styles: { fontToTextStyle: number => fontClassToStyle(`font_${number}`), calcFontSize: number => 3 * number + 9 },
  Mobile: {
    zoom() {
      // Undoes the zoom of the mobile view: a zoom of 0.5 gives 2.
      return this.isMobile ? 1 / this.zoom : 1
    },
  },
}
/**
 * Flattens the groups into pairs such as "String.trim" and its function, since views call them by
 * that one name.
 */
const grouped = Object.entries(groups).flatMap(([group, functions]) =>
  Object.entries(functions).map(([name, act]) => [`${group}.${name}`, act] as const),
)

/** The library. Its instances have the functions by name, and the settings. */
export class ViewExpressionLibrary implements Settings {
  readonly isMobile: boolean
  readonly zoom: number
  readonly serviceTopology: object
  readonly getColor: Settings['getColor']
  readonly isExperimentOpen: Settings['isExperimentOpen']
  readonly baseMediaUrl: string
  readonly blogTranslations: object | null
  /**
   * The settings are taken by position, so a change of their order must also be made where
   * props.ts binds them.
   */
  constructor(
    ...settings: [boolean, number, object, Settings['getColor'], Settings['isExperimentOpen'], string, object | null]
  ) {
    ;[
      this.isMobile,
      this.zoom,
      this.serviceTopology,
      this.getColor,
      this.isExperimentOpen,
      this.baseMediaUrl,
      this.blogTranslations,
    ] = settings
  }
}
// On the prototype the functions are shared by all instances, and "this" inside them is the
// instance with its settings.
Object.assign(ViewExpressionLibrary.prototype, plain, Object.fromEntries(grouped))
export type ExpressionLibrary = Settings & Readonly<Record<string, (...values: Values) => unknown>>

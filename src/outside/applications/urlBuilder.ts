// Builds the addresses of applications' frames, step by step: `new TPAUrlBuilder(address).addLang('pt').build()`.
import { routerText } from '../../features/applicationFrames/address'
import { encoded, parseUrl, queryOf } from '../../helpers/addresses/address'
import { isFilled, own } from '../../helpers/records'
import type { ParsedUrl } from '../../page/records'

type Value = string | number | boolean | readonly string[] | object | null | undefined
/**
 * A parsed address whose query may still hold lists and records; they become text in `build`.
 */
export type AddressRecord = Omit<ParsedUrl, 'query'> & { query: Readonly<Record<string, Value>> }

/**
 * Each change puts a new record in `place` and leaves the old one as it was, so a record that was
 * handed to `mutateIframeSrc` doesn't change afterwards. The methods return the builder, for
 * chaining.
 */
export class TPABaseUrlBuilder {
  protected place: AddressRecord
  /**
   * Splits the search part and reads each pair by itself, so '?a=1&a=2' ends as `a: ['1', '2']`.
   * `search` is emptied because `build` writes the parameters from `query`; keeping both would
   * hold them twice.
   */
  constructor(address: string) {
    const place = parseUrl(address)
    this.place = { ...place, search: '', query: {} }
    // An address can have a name more than once.
    for (const pair of place.search.slice(1).split('&'))
      for (const [name, value] of Object.entries(queryOf(pair))) this.join(name, value)
  }
  /** Only texts, lists and records are set, and no empty ones. A second value for a name makes a list of both. */
  addQueryParam(name: string, value: Value): this {
    // Numbers and booleans count as empty here: a height of 300 leaves the address unchanged,
    // while '300' is set.
    const isEmpty = typeof value === 'string' ? !value : typeof value !== 'object' || !isFilled(value)
    return isEmpty ? this : this.join(name, value)
  }
  /** Takes the place of values that are there. */
  addMultipleQueryParams(values: Readonly<Record<string, Value>> | undefined): this {
    // Skips the test for empty values that `addQueryParam` makes, so numbers do get through. An
    // undefined value hides an existing parameter, since `build` leaves it out.
    return values ? this.setQuery(values) : this
  }
  /**
   * Works through the calls that `add` makes on the builder; what it returns is ignored.
   */
  addQueryParamsFromFunc(add?: (builder: this, ...rest: any[]) => void, rest: readonly unknown[] = []): this {
    add?.(this, ...rest)
    return this
  }
  /**
   * Keeps the named parameters and drops the rest. A missing or empty list keeps them all.
   */
  filterQueryParams(names: readonly string[] | undefined): this {
    if (!names?.length) return this
    const entries = Object.entries(this.place.query).filter(([name]) => names.includes(name))
    this.place = { ...this.place, query: Object.fromEntries(entries) }
    return this
  }
  /**
   * Accepts the hash with or without its '#'. An empty one doesn't remove the hash that is there.
   */
  setHash(hash: string | undefined): this {
    if (hash) this.place = { ...this.place, hash: hash.startsWith('#') ? hash : `#${hash}` }
    return this
  }
  /**
   * The result replaces the whole record, so `change` has to return all its fields and not just
   * the changed ones.
   */
  mutateIframeSrc(change: ((place: AddressRecord) => AddressRecord) | undefined): this {
    if (change) this.place = change(this.place)
    return this
  }
  build(): string {
    const { protocol, host, path, query, hash } = this.place
    // A list becomes one pair for each item: `{ a: ['1', '2'] }` gives 'a=1&a=2'. Undefined and
    // null are left out, but 0, false and '' are written.
    const pairs = Object.entries(query).flatMap(([name, value]) =>
      [value].flat().flatMap(one => (one === undefined || one === null ? [] : `${encoded(name)}=${encoded(`${one}`)}`)),
    )
    // Without a protocol the '//' goes too, and without pairs there is no '?'.
    return `${protocol && `${protocol}//`}${host}${path}${pairs.length ? `?${pairs.join('&')}` : ''}${hash}`
  }
  /**
   * Flattening lets a list grow without nesting: '1' and '2' give `['1', '2']`, and a further '3'
   * gives `['1', '2', '3']`.
   */
  private join(name: string, value: Value): this {
    const before = own(this.place.query, name)
    return this.setQuery({ [name]: before === undefined ? value : [before, value].flat() })
  }
  private setQuery(values: AddressRecord['query']): this {
    this.place = { ...this.place, query: { ...this.place.query, ...values } }
    return this
  }
}

/** The functions that set one parameter, by its name. */
const setters = {
  compId: 'addCompId',
  viewerCompId: 'addViewerCompId',
  deviceType: 'addDeviceType',
  instance: 'addInstance',
  locale: 'addLocale',
  lang: 'addLang',
  dateNumberFormat: 'addDateNumberFormat',
  isPrimaryLanguage: 'addIsPrimaryLanguage',
  currency: 'addCurrency',
  currentCurrency: 'addCurrentCurrency',
  tz: 'addTimeZone',
  viewMode: 'addViewMode',
  'consent-policy': 'addConsentPolicy',
  cacheKiller: 'addCacheKiller',
  externalId: 'addExternalId',
  pageId: 'addPageId',
  height: 'addHeight',
  width: 'addWidth',
  vsi: 'addViewerSessionId',
  cbi: 'addCbi',
  standalone: 'addStandalone',
  endpointType: 'addEndpointType',
  origCompId: 'addOrigCompId',
  origin: 'addOrigin',
} as const
/**
 * Turns the table round: its values become method names, so a new row there is typed here without
 * further work.
 */
type Setters = { readonly [Name in keyof typeof setters as (typeof setters)[Name]]: (value: Value) => TPAUrlBuilder }

class NamedUrlBuilder extends TPABaseUrlBuilder {
  /**
   * The setters are made for each instance from the table, after the base class has read the
   * address. They are arrow functions, so they keep their builder when they are passed around.
   */
  constructor(address: string) {
    super(address)
    for (const [name, setter] of Object.entries(setters))
      Object.assign(this, { [setter]: (value: Value) => this.addQueryParam(name, value) })
  }
  /**
   * A missing config stays undefined and is then dropped by `addQueryParam`, so no parameter
   * appears.
   */
  addCommonConfig(config: object | undefined): this {
    return this.addQueryParam('commonConfig', config && JSON.stringify(config))
  }
  /**
   * The number has to become text, or `addQueryParam` would drop it. Revision 0 is kept as '0'; a
   * missing one becomes '' and is left out.
   */
  addSiteRevision(revision: number | undefined): this {
    return this.addQueryParam('siteRevision', revision === undefined || revision === null ? '' : String(revision))
  }
  addRouterData(data: unknown, isOpen: (experiment: string) => boolean): this {
    return this.addQueryParam('routerData', routerText(data, isOpen))
  }
}
export type TPAUrlBuilder = NamedUrlBuilder & Setters
/**
 * The class itself doesn't declare the setters that its constructor assigns. This cast adds them,
 * and the type of the same name lets callers use one name for both.
 */
export const TPAUrlBuilder = NamedUrlBuilder as new (address: string) => TPAUrlBuilder

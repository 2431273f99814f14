// Switches of the chat's features. The page brings them, and the service that gives them out can be asked for others.
import { encoded, toQueryString } from '../../helpers/addresses/address'
import { isRecord, own, parseJson } from '../../helpers/records'

type Values = Readonly<Record<string, string>>
interface RequestContext {
  forSiteOwner?: { siteOwnerId: string; loggedInUserId: string }
  forSiteVisitors?: { visitorId: string; siteOwnerId: string }
  overrideCriteria?: { entityId: string }
}
interface Options {
  experiments?: Values
  /** Asked for at once. */
  scope?: string
  baseUrl?: string
  useNewApi?: boolean
  requestContext?: RequestContext
}
interface ExperimentsWindow {
  fetch: typeof fetch
  /** The answers so far, by address. All clients of a frame share them. */
  experimentsCache?: Map<string, string>
  __QUVEXP_USE_NEW_API?: unknown
  __QUVEXP_CONDUCTION_METHOD_?: unknown
  __QUVEXP_OWNER_ACCOUNT_ID_?: unknown
  __QUVEXP_LOGGED_IN_USER_ID_?: unknown
}

const places = {
  new: '/_api/quv-laboratory-server/v1/laboratory/platform',
  old: '/_api/quv-laboratory-server/laboratory',
}

/** The new form of the service wants to know for whom it answers. */
export function getRequestContextQuery(context: RequestContext = {}): string {
  const { forSiteOwner, forSiteVisitors, overrideCriteria } = context
  if (forSiteOwner && forSiteVisitors) throw new Error('Only one of "forSiteOwner" or "forSiteVisitors" is accepted.')
  const groups = {
    forSiteOwner: forSiteOwner && [
      ['loggedInUserId', forSiteOwner.loggedInUserId],
      ['siteOwnerId', forSiteOwner.siteOwnerId],
    ],
    forSiteVisitors: forSiteVisitors && [
      ['visitorId', forSiteVisitors.visitorId],
      ['siteOwnerId', forSiteVisitors.siteOwnerId],
    ],
    overrideCriteria: overrideCriteria && [['entityId', overrideCriteria.entityId]],
  }
  return Object.entries(groups)
    .filter(([, ids]) => ids?.every(([, id]) => id))
    .flatMap(([group, ids]) => ids!.map(([name, id]) => `&requestContext.${group}.${name}=${encoded(id!)}`))
    .join('')
}

function contextOf(window: ExperimentsWindow): RequestContext {
  const { __QUVEXP_OWNER_ACCOUNT_ID_: siteOwnerId, __QUVEXP_LOGGED_IN_USER_ID_: loggedInUserId } = window
  const isByOwner = window.__QUVEXP_CONDUCTION_METHOD_ === 'owner-account'
  return isByOwner && typeof siteOwnerId === 'string' && typeof loggedInUserId === 'string'
    ? { forSiteOwner: { siteOwnerId, loggedInUserId } }
    : {}
}

export function createExperiments(window: ExperimentsWindow, options: Options = {}) {
  const isNew = options.useNewApi ?? window.__QUVEXP_USE_NEW_API === true
  const place = places[isNew ? 'new' : 'old']
  const context = options.requestContext ?? contextOf(window)
  const { baseUrl = '', scope } = options
  let experiments: Values = options.experiments ?? {}
  const loaders = new Map<string, Promise<unknown>>()
  window.experimentsCache ??= new Map()
  const cache = window.experimentsCache

  const addressOf = (name: string, query: Values): string =>
    `${baseUrl}${place}/${name}?${toQueryString(query)}${isNew ? getRequestContextQuery(context) : ''}`
  const valueIn = (reply: string): unknown => {
    const parsed = isNew ? parseJson(reply) : reply
    return isRecord(parsed) ? parsed['value'] : parsed
  }
  const valuesIn = (reply: string): Values => {
    const parsed = parseJson(reply)
    const values = isNew && isRecord(parsed) ? parsed['values'] : parsed
    return isRecord(values) ? (values as Values) : {}
  }

  /** The reply, or `undefined` if there is none. Who asks the same meanwhile shares it. */
  function ask(address: string): Promise<string | undefined> {
    const known = cache.get(address)
    if (known !== undefined) return Promise.resolve(known)
    const running = loaders.get(address) as Promise<string | undefined> | undefined
    if (running) return running
    const request = window
      .fetch(address, { credentials: 'include' })
      .then(async answer => {
        if (!answer.ok) return undefined
        const reply = await answer.text()
        cache.set(address, reply)
        return reply
      })
      .catch(() => undefined)
      .finally(() => loaders.delete(address))
    loaders.set(address, request)
    return request
  }
  /** What an earlier answer says: about this one, or about all of its scope. */
  function cached(key: string): string | undefined {
    const itself = `${place}/conductExperiment?key=${encoded(key)}&`
    for (const [address, reply] of cache) {
      if (address.includes(itself)) return String(valueIn(reply))
      const value = address.includes(`${place}/conductAllInScope`) ? own(valuesIn(reply), key) : undefined
      if (value !== undefined) return value
    }
    return undefined
  }

  const client = {
    add(more: Values): void {
      experiments = { ...experiments, ...more }
    },
    get: (key: string): string | undefined => own(experiments, key),
    /** Only the text "true" means yes. */
    enabled: (key: string): boolean => own(experiments, key) === 'true',
    all: (): Values => experiments,
    pending: (): boolean => loaders.size > 0,
    ready: async (): Promise<void> => void (await Promise.all(loaders.values())),
    /** Takes in all experiments of a scope. */
    async load(name: string): Promise<void> {
      const reply = await ask(addressOf('conductAllInScope', { scope: name }))
      if (reply !== undefined) client.add(valuesIn(reply))
    },
    /** The value of one experiment. If the service doesn't answer, the fallback counts. */
    async conduct(key: string, fallback = ''): Promise<string> {
      const known = cached(key)
      const query = { key, [isNew ? 'fallbackValue' : 'fallback']: fallback }
      const reply = known === undefined ? await ask(addressOf('conductExperiment', query)) : undefined
      const value = known ?? (reply === undefined ? fallback : String(valueIn(reply)))
      client.add({ [key]: value })
      return value
    },
  }
  if (scope) void client.load(scope)
  return client
}

// Reports the errors of external components, through the old or the new client of the error service. All functions do
// nothing until one of the clients is set.
import type { Scope } from '@sentry/browser'
import { createRaven, type Raven } from '../../features/nativeWidgets/raven'
import type { ErrorClient } from '../../features/reports/logger/errorService'
import type { ErrorContext } from '../../model-runtime'
import type { ParsedUrl, PublicModel, RendererModel } from '../../page/records'
import { complete, type Event, groupByPlace } from './errorEvents'

/**
 * Either client may be missing, and the old one may come without a constructor for further
 * instances. `forceLoad` is optional too, so it is called only where the client has it.
 */
type Clients = { Raven?: Raven & { Client?: new () => Raven }; SentrySDK?: ErrorClient & { forceLoad?(): void } }

export interface ReportedSite extends Clients {
  /** The viewer's version. The last part is the patch number. */
  baseVersion?: string | undefined
  /**
   * Only the new client looks at the query, to recognize pages that are under test.
   */
  currentUrl?: Pick<ParsedUrl, 'query'>
  siteHeader?: { userId?: string }
  publicModel?: Pick<PublicModel, 'externalBaseUrl' | 'siteRevision'> | undefined
  rendererModel?: Pick<RendererModel, 'pageList' | 'geo' | 'metaSiteId' | 'clientSpecMap' | 'premiumFeatures'>
  documentServicesModel?: { editorSessionId?: string; isPublished?: boolean } | undefined
}
type Values = Record<string, any>
type Options = Pick<ErrorContext, 'tags' | 'level' | 'groupErrorsBy'> & { extra?: Values }

/**
 * Missing site data gives tags with the value undefined, except `isFromTobril`, which is then
 * false.
 */
function contextTags({ publicModel, rendererModel }: ReportedSite): Values {
  const applications = Object.values(rendererModel?.clientSpecMap ?? {})
  const onboarding = applications.find(({ type }) => type === 'onboarding') as { inUse?: boolean } | undefined
  return {
    publicUrl: publicModel?.externalBaseUrl,
    numberOfPages: rendererModel?.pageList?.pages.length,
    revision: publicModel?.siteRevision,
    geo: rendererModel?.geo,
    metaSiteId: rendererModel?.metaSiteId,
    isFromTobril: onboarding?.inUse === true,
  }
}

/**
 * Outside the editor there is no `editor`, so its two fields are left out instead of being set to
 * undefined.
 */
const contextExtras = ({ rendererModel, documentServicesModel: editor }: ReportedSite): Values => ({
  premiumFeatures: rendererModel?.premiumFeatures,
  ...(editor && { editorSessionId: editor.editorSessionId, isPublished: editor.isPublished }),
})

/** The release for error reports. Versions without a patch number are never released to visitors, so they have none. */
export function releaseOf({ baseVersion = 'unknown' }: ReportedSite): { release: string; patch: string } | undefined {
  // "1.2345.67" becomes the release "1.2345.x" with the patch "67", so all patches of a version
  // share one release. "1.2.0" and "unknown" give undefined, because 0 and NaN are not above 0.
  const parts = baseVersion.split('.')
  // `split` returns at least one part here, so `pop` finds a value. It also takes the patch out of
  // `parts`, which the release relies on.
  const patch = parts.pop()!
  return Number(patch) > 0 ? { release: [...parts, 'x'].join('.'), patch } : undefined
}

/**
 * The operations before a client is set. Their type is also the contract for both clients, and the
 * new client keeps those that it does not replace.
 */
const idle = {
  start(): void {},
  setGlobalTagForErrors(_tags: Values): void {},
  setGlobalContextForErrors(_extras: Values): void {},
  sendInfoMessage(_message: string, _level?: ErrorContext['level']): void {},
  setTag(_tag: unknown): void {},
  uninstall(): void {},
  captureError(_error: unknown, _options: Options = {}): void {},
  breadcrumb(_message: string, _data?: Values): void {},
}
type Operations = typeof idle

export function createErrorReporting() {
  let site: ReportedSite = {}
  // An init overwrites the operations on this object. Read a method from it after the init, as
  // `connectReports` does with `captureError`: a reference taken earlier keeps doing nothing.
  const adapter = {
    ...idle,
    initRavenUtils(given: ReportedSite): void {
      site = given
      // Without a client, the operations stay as they were. After a second init with a client, the
      // last one wins.
      if (site.Raven) Object.assign(adapter, withLegacyClient(site.Raven, site))
    },
    initSentryUtils(given: ReportedSite): void {
      site = given
      if (site.SentrySDK) Object.assign(adapter, withClient(site.SentrySDK, site))
    },
    createNewInstance: (): Raven => (site.Raven?.Client ? new site.Raven.Client() : createRaven()),
    /** The new client has no separate instances, so everyone gets the client of the page. */
    createNewSentryInstance: (): ErrorClient | Raven => site.SentrySDK ?? createRaven(),
  }
  return adapter
}

/**
 * The old client is set up only by `start`, whereas `withClient` sets up the new one during the
 * init.
 */
function withLegacyClient(client: Raven, site: ReportedSite): Operations {
  // The context is read again on each call, and given tags win over context tags of the same name.
  const setTags = (tags: Values): void => client.setTagsContext({ ...contextTags(site), ...tags })
  const setExtras = (extras: Values): void => client.setExtraContext({ ...contextExtras(site), ...extras })
  return {
    start() {
      const version = releaseOf(site)
      if (version) client.setRelease(version.release)
      else {
        // Versions without a release must send nothing, so sending is refused and the client is
        // uninstalled. The steps below still run.
        client.setShouldSendCallback(() => false)
        client.uninstall()
      }
      client.setUserContext({ id: site.siteHeader?.userId })
      setTags(version ? { patchVersion: version.patch } : {})
      setExtras({})
      // `next` passes the event on to a further callback. If none is given, the event itself is
      // returned.
      client.setDataCallback((event: Event, next: (event: Event) => Event = same => same) => {
        // This must come before the fingerprint is set: `errorType` then replaces the mark of a
        // recording, while `groupByPlace` adds the place after it.
        complete(event)
        if (event.tags && 'errorType' in event.tags) event.fingerprint = ['errorType']
        else groupByPlace(event)
        return next(event)
      })
    },
    // Called without an argument, the client removes all values that were set before.
    setGlobalTagForErrors(tags) {
      client.setTagsContext()
      setTags(tags)
    },
    setGlobalContextForErrors(extras) {
      client.setExtraContext()
      setExtras(extras)
    },
    sendInfoMessage: message => client.captureMessage(message, { level: 'info' }),
    setTag: tag => client.setTagsContext(tag),
    uninstall: () => client.uninstall(),
    captureError: (error, options) => client.captureException(error, options),
    breadcrumb: (message, data) => client.captureBreadcrumb({ message, additionalData: data }),
  }
}

function withClient(client: NonNullable<Clients['SentrySDK']>, site: ReportedSite): Operations {
  // Any value that counts as true is enough, so even the text "false" makes this a page under
  // test.
  const { isqa, debug } = site.currentUrl?.query ?? {}
  const version = isqa || debug ? undefined : releaseOf(site)
  const setAll = (scope: Scope, method: 'setTag' | 'setExtra', values: Values = {}): void => {
    for (const [name, value] of Object.entries(values)) scope[method](name, value)
  }
  client.configureScope(scope => {
    scope.setUser({ id: site.siteHeader?.userId })
    // The order decides which value wins. Tags that the scope already has replace those of the
    // context, and the patch number replaces both.
    setAll(scope, 'setTag', {
      ...contextTags(site),
      ...scope.getScopeData().tags,
      ...(version && { patchVersion: version.patch }),
    })
    // Runs for each event before it is sent. It has to return the event, because the client drops
    // an event when a processor returns null.
    scope.addEventProcessor(event => {
      Object.assign(
        event,
        version ? { environment: 'production', release: version.release } : { environment: 'development' },
      )
      complete(event as Event)
      groupByPlace(event as Event)
      return event
    })
  })
  // `start`, `setTag` and `uninstall` stay without effect here, as the scope has been set up
  // above.
  return {
    ...idle,
    // Adds to the tags of the scope and keeps the others, unlike the old client, which removes
    // them first.
    setGlobalTagForErrors: tags => client.configureScope(scope => setAll(scope, 'setTag', tags)),
    setGlobalContextForErrors: extras => client.configureScope(scope => setAll(scope, 'setExtra', extras)),
    sendInfoMessage(message, level = 'info') {
      client.forceLoad?.()
      client.captureMessage(message, level)
    },
    captureError(error, { tags = {}, extra, level = 'error', groupErrorsBy } = {}) {
      client.forceLoad?.()
      // The tags, extras, level and fingerprint hold for this error alone. The capture must
      // therefore happen inside the callback.
      client.withScope(scope => {
        setAll(scope, 'setTag', tags)
        setAll(scope, 'setExtra', extra)
        scope.setLevel(level)
        if (groupErrorsBy) {
          // With the tags { a: 'x', b: 'y' }, "tags" groups by "a", "b", and the other choice by
          // "x", "y". Values become text, because a fingerprint is a list of strings.
          scope.setFingerprint(groupErrorsBy === 'tags' ? Object.keys(tags) : Object.values(tags).map(String))
        }
        client.captureException(error)
      })
    },
    breadcrumb: (message, data = {}) => client.addBreadcrumb({ message, data }),
  }
}

/**
 * The instance that `connectReports` sets up. Other callers of `createErrorReporting` get their
 * own site and operations.
 */
export const ravenUtils = createErrorReporting()

// Another page may show the site in a frame. It and the site's code can speak with each other directly: each gets one end
// of a channel for each application.
import { answerCalls } from '../../frames/calls'
import { fromParent } from '../../frames/protocol'
import { toUrl } from '../../helpers/addresses/address'
import { rareSettings } from '../../helpers/rareSettings'
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, kept, serviceTopology, type ViewerSite } from '../../view-model/input/inputModel'
import { isPreview, primaryPage } from '../../view-model/site/site'

type End = 'parent' | 'code'
/** The ends that nobody has taken yet, by application. */
const channels = kept(() => new Map<string, Partial<Record<End, MessagePort>>>())

const isFramed = value($ => {
  const window = $(windowObject)
  return window !== undefined && window.parent !== window && !$(isPreview)
})

/** Each end can be taken once. Who asks again begins a new channel, of which the partner takes the other end. */
export function channelFor(site: ViewerSite, application: string, end: End): MessagePort | undefined {
  if (!site.$read(isFramed)) return undefined
  const all = site.$read(channels)
  const known = all.get(application)
  if (known?.[end]) {
    all.delete(application)
    return known[end]
  }
  const { port1, port2 } = new MessageChannel()
  all.set(application, end === 'code' ? { parent: port2 } : { code: port1 })
  return end === 'code' ? port1 : port2
}

/** Any page could show the site and ask, so only those of the hosting service and of the settings are answered. */
function isTrusted(site: ViewerSite, origin: string): boolean {
  const host = toUrl(origin)?.hostname ?? ''
  const { baseDomain = '' } = site.$read(serviceTopology)
  const isOfService = baseDomain !== '' && (host === baseDomain || host.endsWith(`.${baseDomain}`))
  return isOfService || rareSettings.trustedParents.includes(origin)
}

export const parentCalls = effect(answerParent, $ => $(isFramed) && [])
function answerParent(this: ViewerSite): void {
  const window = this.$read(windowObject)!
  answerCalls<typeof fromParent, object>(window, fromParent, {
    from: ({ source, origin }) => (source === window.parent && isTrusted(this, origin) ? {} : undefined),
    handlers: {
      openMessageChannel: ({ appDefinitionId = '', answer }) =>
        answer(undefined, [channelFor(this, appDefinitionId, 'parent')!]),
    },
  })
}

const shownPage = value($ => {
  const { pageId, innerRoute, tpaInnerRoute } = $(primaryPage) ?? {}
  return [pageId, innerRoute, tpaInnerRoute]
})
/** Channels end with their page. */
export const channelEnds = effect(
  function (this: ViewerSite, _page: readonly unknown[]) {
    this.$read(channels).clear()
  },
  $ => [$(shownPage)],
)

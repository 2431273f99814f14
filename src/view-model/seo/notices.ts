// Who hears of the page's tags, and what a server render writes down.
import { call, value } from '../../model-runtime'
import type { ViewerSite } from '../input/inputModel'
import { isPrimaryPageAllowed } from '../site/pages'
import { isInSSR, primaryPageId } from '../site/site'
import { routerHead } from './layers'
import { pageTitle, resolvedSeoTags, seoDescription } from './tags'

interface Frame {
  sendPostMessage(message: object): void
}
/** Applications in frames can't see the page's title. */
export const metadataNotice = call(tellFrames, $ => Boolean($(pageTitle)) && [$(pageTitle), $(seoDescription) ?? ''])
function tellFrames(this: ViewerSite, title: string, description: string): void {
  const frames = Object.values((this.$model['SeoAspect']?.siteMetadataChangedRegisteredComps ?? {}) as Record<string, Frame>)
  for (const frame of frames) {
    try {
      frame.sendPostMessage({ intent: 'addEventListener', eventType: 'SITE_METADATA_CHANGED', params: { title, description } })
    } catch (error) {
      this.$call('captureError', error)
    }
  }
}

export const serverHandOver = call(
  function handOver(this: ViewerSite, tags: object) {
    this.setSeoSsrData(tags)
  },
  $ => $(isInSSR) && [$(resolvedSeoTags)],
)

export const refusal = call(
  function refuse(this: ViewerSite) {
    this.setSeoReturnedStatusCode(403)
  },
  $ => !$(isPrimaryPageAllowed) && [],
)

const headFields = { title: 'TITLE', metaTags: 'META_TAGS', links: 'LINKS', structuredData: 'STRUCTURED_DATA' } as const
/** A router speaks for its page as site code does, until that says something else. */
const fromRouter = value($ =>
  Object.entries(headFields).flatMap(([field, name]) => {
    const said: unknown = $(routerHead)?.[field]
    return (field === 'title' ? typeof said === 'string' : Array.isArray(said)) ? [[name, said] as const] : []
  }),
)
export const routerTags = call(
  function storeRouterTags(this: ViewerSite, pageId: string, _: unknown, said: readonly (readonly [string, unknown])[]) {
    this.$runInBatch(() => said.forEach(([name, value]) => this.setOverride('LANTRY', name, pageId, value)))
  },
  $ => $(fromRouter).length > 0 && [$(primaryPageId), $(routerHead), $(fromRouter)],
)

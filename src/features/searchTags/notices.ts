// Passes the page's tags on to applications, to older code, and to the server's render.
import { value } from '../../model-runtime'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'
import { isInSSR, primaryPageId } from '../../view-model/site/site'
import { tellFrames } from '../frameNotices'
import { routerHead } from './layers'
import { pageTitle, resolvedSeoTags, seoDescription } from './tags'

/** Applications in frames can't see the page's title. */
export const metadataNotice = effect(
  tellMetadata,
  $ => Boolean($(pageTitle)) && [$(pageTitle), $(seoDescription) ?? ''],
)
function tellMetadata(this: ViewerSite, title: string, description: string): void {
  const frames = this.$model.SeoAspect.siteMetadataChangedRegisteredComps
  tellFrames(this, frames, 'SITE_METADATA_CHANGED', { title, description })
}

export const serverHandOver = effect('setSeoSsrData', $ => $(isInSSR) && [$(resolvedSeoTags)])
export const refusal = effect('setSeoReturnedStatusCode', $ => !$(isPrimaryPageAllowed) && [403])

const headFields = { title: 'TITLE', metaTags: 'META_TAGS', links: 'LINKS', structuredData: 'STRUCTURED_DATA' } as const
/** The router's tags, as if site code had set them. Real changes by site code replace them. */
const fromRouter = value($ =>
  Object.entries(headFields).flatMap(([field, name]) => {
    const said: unknown = $(routerHead)?.[field]
    return (field === 'title' ? typeof said === 'string' : Array.isArray(said)) ? [[name, said] as const] : []
  }),
)
export const routerTags = effect(
  storeRouterTags,
  $ => $(fromRouter).length > 0 && [$(primaryPageId), $(fromRouter), $(routerHead)],
)
function storeRouterTags(this: ViewerSite, pageId: string, said: readonly (readonly [string, unknown])[]): void {
  this.$runInBatch(() => said.forEach(([name, value]) => this.setOverride('LANTRY', name, pageId, value)))
}

// The late code: it computes the page's tags when those of the server no longer count.
import { part } from '../../view-model/joints'
import { announcement } from './announcement'
import { seoChanges } from './changes'
import { debugSteps } from './debug'
import { headUpdate } from './head'
import { metadataNotice, refusal, routerTags, serverHandOver } from './notices'
import { currentPageHeadInfo, legacyAppSeoData, pageTitle, seo, seoHeadData } from './tags'

export { canonicalUrl, currentPageHeadInfo, seoDescription, seoHeadData } from './tags'

export default part({
  pageTitle,
  seo,
  effects: [announcement, debugSteps, headUpdate, metadataNotice, refusal, routerTags, serverHandOver],
  shared: { legacyAppSeoData, seoChanges, currentPageHeadInfo, seoHeadData },
})

// The late code: it computes the page's tags when those of the server no longer count.
export { announcement } from './announcement'
export { seoChanges } from './changes'
export { debugSteps } from './debug'
export { headUpdate } from './head'
export { metadataNotice, refusal, routerTags, serverHandOver } from './notices'
export {
  canonicalUrl,
  currentPageHeadInfo,
  legacyAppSeoData,
  pageTitle,
  seo,
  seoDescription,
  seoHeadData,
} from './tags'

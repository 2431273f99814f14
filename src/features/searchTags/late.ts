// What search engines and social services read of the page: computed once the visitor goes on from what the server
// wrote.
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

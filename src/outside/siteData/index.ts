// The site record for external packages, and the functions with which they read it.
export { nativeComponentRegistrarFactory } from './companions'
export { dataRefs } from './dataRefs'
export { dataResolver } from './dataResolver'
export { SiteData } from './siteData'
export { siteDataUtils } from './siteDataUtils'
export { flatStructureUtil, structuresDescription } from './structures'

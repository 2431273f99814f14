// The site as one record, with what packages from outside use to read it.
export { nativeComponentRegistrarFactory } from './companions'
export { dataRefs } from './dataRefs'
export { dataResolver } from './dataResolver'
export { SiteData } from './siteData'
export { siteDataUtils } from './siteDataUtils'
export { flatStructureUtil, structuresDescription } from './structures'

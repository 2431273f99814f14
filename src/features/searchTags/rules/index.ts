// The rules for a page's tags: how layers are merged, filled in, and written as markup.
export { CONTEXT_PROPS } from './context'
export type { SeoPageContext } from './context'
export {
  addMetaTag,
  addSchema,
  filterPageLevelTags,
  getLinks,
  getMetaTags,
  getSchemas,
  removeTagsByType,
  setExternalRouter,
  setLinks,
  setMetaTags,
  setSchemas,
} from './edit'
export { getTags, isOldBlogPost, itemLayers, userPatternOf } from './getTags'
export type { TagSources, UserPattern } from './getTags'
export { fieldsOfItem, getAdapter, getDefaultItemPayload, getPatternBlob, ITEM_TYPES, ORDINARY } from './items'
export type { ItemRecord, SeoItemAdapter, SeoItemPayload } from './items'
export { ampLinkMarkup, getStaticMarkup, renderToStaticMarkup } from './markup'
export { isMediaItem, transformQuvImageToPublicURL } from './mediaItem'
export { resolvePayload } from './merge'
export type { SeoFieldValues } from './placeholders'
export { resolve, resolveWithPatterns } from './resolve'
export { buildOgImageFullUrl, buildOgImagePreview } from './sharingImage'
export { EXTERNAL_IDENTIFIERS, TAG_TYPES } from './tags'
export type { SeoTag, SeoTagPayload, TagIdentifier, Tags } from './tags'
export {
  getCanonical,
  getDescription,
  getTitle,
  getValueByIdentifier,
  setCanonical,
  setDescription,
  setIndexable,
  setTitle,
  updateValueByIdentifier,
} from './values'
export * from './converters'
export { createOverrideSchema, runtimeTags, withoutReplacedTags } from './runtimeValues'
export type { RuntimeTag, RuntimeValues } from './runtimeValues'

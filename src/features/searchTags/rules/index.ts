// The rules for a page's tags: how layers are merged, filled in, and written as markup.
export type { SeoPageContext } from './context'
export { CONTEXT_PROPS } from './context'
export * from './converters'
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
export type { ItemRecord, SeoItemAdapter, SeoItemPayload } from './items'
export { fieldsOfItem, getAdapter, getDefaultItemPayload, getPatternBlob, ITEM_TYPES, ORDINARY } from './items'
export { ampLinkMarkup, getStaticMarkup, renderToStaticMarkup } from './markup'
export { isMediaItem, transformQuvImageToPublicURL } from './mediaItem'
export { resolvePayload } from './merge'
export { isOldBlogPost, itemLayers, userPatternOf } from './patterns'
export type { SeoFieldValues } from './placeholders'
export { resolveWithPatterns } from './resolve'
export type { RuntimeTag, RuntimeValues } from './runtimeValues'
export { createOverrideSchema, runtimeTags, withoutReplacedTags } from './runtimeValues'
export { buildOgImageFullUrl, buildOgImagePreview } from './sharingImage'
export type { SeoTag, SeoTagPayload, Tags } from './tags'
export { EXTERNAL_IDENTIFIERS, TAG_TYPES } from './tags'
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

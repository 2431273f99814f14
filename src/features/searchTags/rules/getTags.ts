// Computes all tags of a page from stored settings and later changes, for servers that write pages without a viewer.
import { parseJson } from '../../../helpers/records'
import type { SeoPageContext } from './context'
import { convertSeoModel, convertSiteLevelMetaTags } from './converters'
import { filterPageLevelTags, setLinks } from './edit'
import {
  fieldsOfItem,
  getAdapter,
  getDefaultItemPayload,
  getPatternBlob,
  ITEM_TYPES,
  ORDINARY,
  type SeoItemPayload,
} from './items'
import { ampAddress } from './markup'
import { resolveWithPatterns } from './resolve'
import type { SeoTagPayload, Tags } from './tags'
import { getValueByIdentifier } from './values'

interface UserPattern {
  patternType: string
  /** Tags, or their JSON. */
  content: SeoTagPayload | string
}

interface TagSources {
  siteLevelSeoData?: {
    metaTags?: unknown
    userPatterns?: readonly UserPattern[]
    context?: SeoPageContext
    hasBlogAmp?: boolean
  }
  pageLevelSeoData?: Partial<Pick<SeoPageContext, (typeof pageFields)[number]>> & { advancedSeoData?: string }
  lantryOverrides?: Tags
  lantryItemPayload?: Partial<SeoItemPayload>
  dynamicPageData?: Tags
  tpaSeoEndpointData?: Tags
  tpaOverrides?: Tags
}
const pageFields = [
  'pageName',
  'title',
  'description',
  'ogImage',
  'ogImageWidth',
  'ogImageHeight',
  'indexPage',
] as const

/** The owner's template for pages of this type. */
export function userPatternOf(
  patterns: readonly UserPattern[] | null | undefined,
  itemType: string | undefined,
): SeoTagPayload {
  const content = patterns?.find(({ patternType }) => patternType === (itemType || ORDINARY))?.content
  return ((typeof content === 'string' ? parseJson(content) : content) as SeoTagPayload | null | undefined) ?? {}
}

/**
 * In the site's main language the item's own tags win. In others they may be in the wrong language, so they come first.
 */
export const itemLayers = (older: Tags, own: Tags, isOriginal: boolean | undefined): readonly Tags[] =>
  isOriginal ? [older, own] : [own, older]

/** `mediaUrl` is the address of the site's media. */
export function getTags(sources: TagSources, mediaUrl: string): SeoTagPayload {
  const { siteLevelSeoData: site = {}, pageLevelSeoData: page = {} } = sources
  const { itemType, itemData = {}, seoData, asNewPage } = sources.lantryItemPayload ?? getDefaultItemPayload()
  const userPattern = userPatternOf(site.userPatterns, itemType)
  const context: SeoPageContext = {
    ...site.context,
    ...Object.fromEntries(pageFields.map(field => [field, page[field]])),
    robotsFromUserPatterns: getValueByIdentifier(userPattern, 'ROBOTS'),
  }
  const adapter = getAdapter(itemType)
  const common = [
    filterPageLevelTags(convertSiteLevelMetaTags(site.metaTags)),
    getPatternBlob(ORDINARY),
    getPatternBlob(itemType),
    userPattern,
  ]
  const ofItem = itemLayers(adapter.getLegacySeoBlob(itemData), seoData, context.currLangIsOriginal)
  const ofPage = [
    getAdapter(ITEM_TYPES.STATIC_PAGE).getLegacySeoBlob({ context }),
    convertSeoModel(page.advancedSeoData),
    sources.dynamicPageData,
    sources.tpaSeoEndpointData,
    sources.tpaOverrides,
  ]
  const layers = asNewPage ? [...common, ...ofItem] : [...common, ...ofPage, ...ofItem, sources.lantryOverrides]
  const tags = resolveWithPatterns(layers, fieldsOfItem(itemType, { ...itemData, context }, mediaUrl), { mediaUrl })

  const address = context.defaultUrl ?? ''
  const hasLightVersion = site.hasBlogAmp && isOldBlogPost(address)
  return hasLightVersion ? setLinks(tags, [{ rel: 'amphtml', href: ampAddress(address) }]) : tags
}

/** Whether the address is that of a post in the first version of the blog. */
export const isOldBlogPost = (address: string | undefined): boolean => Boolean(address?.includes('/single-post/'))
